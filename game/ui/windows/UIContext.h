#pragma once
#include <string>
#include <typeinfo>

namespace ui {

class UIView;

// The views that exist at the moment. Two of the same kind and name are an error.
class UIContext {
 public:
  static void Register(UIView& view);
  static void Unregister(UIView& view);
  static bool Exists(const std::type_info& type, const std::string& name);
};

}  // namespace ui
