#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

struct ContentOperation;
template <class Value>
struct FieldForm;

// What content binds to a control: operations of components, called one after the other.
//   onClick="Path:Class.Operation(text); Class.Operation"
// The path starts at the control's own object. Without one the nearest component of the class at or above it is meant.
class Action {
 public:
  void Run() const;  // an error is logged, and the next operation is called all the same
  bool Empty() const { return calls.empty(); }

 private:
  friend struct FieldForm<Action>;

  struct Call {
    Ref<Component> target;
    const ContentOperation* operation;
    std::string text;
  };
  std::vector<Call> calls;
};

template <>
struct FieldForm<Action> {
  static constexpr bool isReference = false;
  static Action Read(const Component& from, std::string_view text);
  static std::string Write(const Action& action);
  static Action Copy(const Action& action);  // what points into a copied tree is turned to the copy
};

}  // namespace engine
