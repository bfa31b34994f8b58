#pragma once
#include <variant>

namespace model::save {

struct Gear;
struct Resource;
struct Frame;
struct Gem;
struct Token;
template <int kind>
struct Currency;
using Gold = Currency<9>;
using Crystals = Currency<10>;

// Any item in a save. `std::monostate` is an item of unknown kind. `Save.h` defines the others.
using Item = std::variant<std::monostate, Gear, Resource, Frame, Gem, Token, Gold, Crystals>;

}  // namespace model::save
