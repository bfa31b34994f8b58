#pragma once
#include <string>
#include <string_view>

namespace engine {
class Label;
class Object;
}  // namespace engine
namespace model {
class Item;
}
namespace shop {
class Shop;
}

// What the screens of the shop share.
namespace ui {

shop::Shop& TheShop();

std::string NameOf(const model::Item& thing);
std::string KindOf(const model::Item& thing);  // how rare it is, and what more one asks before buying

// Writes the text of a tag or a struck-out price, which shows only while it says something.
void ShowFramed(engine::Label& label, std::string_view text);

// Of the prices in a list, one can be the main button.
void SetMain(engine::Object& button, bool isMain);

}  // namespace ui
