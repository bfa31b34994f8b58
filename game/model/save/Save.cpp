/*
 * Converts between JSON and the variant `Item`, whose alternative is chosen by the number under
 * "itp".
 */
#include "game/model/save/Save.h"

namespace engine {

using model::save::Item;

namespace {

// Reads the type of item that has this number.
template <size_t index = 1>
void ReadAs(int64_t number, const JsonValue& json, Item& item) {
  // The search starts at index 1, because std::monostate has no `kind`. Number 9 doesn't match
  // Gear to Token (0 to 4) and ends at Gold. Number 5 matches nothing, so the item stays
  // std::monostate and is written back as null.
  if constexpr (index < std::variant_size_v<Item>) {
    using Kind = decltype(std::variant_alternative_t<index, Item>::kind);
    if (Kind::number != number) return ReadAs<index + 1>(number, json, item);
    Read(json, item.emplace<index>());
  }
}

}  // namespace

void JsonForm<Item>::Read(const JsonValue& json, Item& item) {
  item = {};
  if (json.IsNull()) return;
  const auto kind = json.Member("itp");
  if (!kind) throw JsonError("an item has no type (\"itp\")");
  ReadAs(kind->Integer(), json, item);
}

void JsonForm<Item>::Write(JsonWriter& json, const Item& item) {
  const auto write = [&](const auto& kind) {
    if constexpr (std::is_same_v<decltype(kind), const std::monostate&>)
      json.Null();
    else
      engine::Write(json, kind);
  };
  std::visit(write, item);
}

}  // namespace engine
