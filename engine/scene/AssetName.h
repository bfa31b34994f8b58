#pragma once
#include <fmt/format.h>

#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

class Component;
template <class Value>
struct FieldForm;

// The name of an asset: a text, an icon, a sound. As a field of a component, it must exist or be empty. Each kind of
// asset defines what it is called in errors, and whether a name exists:
//   struct IconKind {
//     static constexpr const char* what = "icon";
//     static bool Exists(const std::string& name);
//   };
template <class Kind>
struct AssetName : std::string {
  using std::string::string;
  using std::string::operator=;
};

template <class Kind>
struct FieldForm<AssetName<Kind>> {
  using Name = AssetName<Kind>;
  static Name Read(const Component&, std::string_view text) {
    const Name name(text);
    if (!name.empty() && !Kind::Exists(name))
      throw std::invalid_argument(fmt::format("there is no {} \"{}\"", Kind::what, text));
    return name;
  }
  static Name Copy(const Name& name) { return name; }
};

}  // namespace engine
