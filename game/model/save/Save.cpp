#include "game/model/save/Save.h"

namespace engine {

using model::save::Item;

namespace {

template <class Kind>
void ReadAs(const JsonValue& json, Item& item) {
  Read(json, item.emplace<Kind>());
}

}  // namespace

void JsonForm<Item>::Read(const JsonValue& json, Item& item) {
  item = {};
  if (json.IsNull()) return;
  const auto kind = json.Member("itp");
  if (!kind) throw JsonError("an item needs its kind, \"itp\"");
  switch (kind->Integer()) {
    case 0:
      return ReadAs<model::save::Gear>(json, item);
    case 1:
      return ReadAs<model::save::Resource>(json, item);
    case 2:
      return ReadAs<model::save::Frame>(json, item);
    case 3:
      return ReadAs<model::save::Gem>(json, item);
    case 4:
      return ReadAs<model::save::Token>(json, item);
    case 9:
      return ReadAs<model::save::Gold>(json, item);
    case 10:
      return ReadAs<model::save::Crystals>(json, item);
  }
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
