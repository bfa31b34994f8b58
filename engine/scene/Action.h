#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

struct ContentFunction;
template <class Value>
struct FieldForm;

// A UI callback defined in content: calls functions of components, one after the other.
//   onClick="Path:Class.Function(text); Class.Function"
// The path is relative to the control's object. Without a path, the nearest component of that class is used, searching
// from the control's object up through its parents.
class Action {
 public:
  void Run() const;  // errors are logged and don't stop the remaining functions
  bool Empty() const { return calls.empty(); }

 private:
  friend struct FieldForm<Action>;

  struct Call {
    Ref<Component> target;
    const ContentFunction* function;
    std::string text;
  };
  std::vector<Call> calls;
};

template <>
struct FieldForm<Action> {
  static Action Read(const Component& from, std::string_view text);
  static Action Copy(const Action& action);  // references into a copied tree then point to the copy
};

}  // namespace engine
