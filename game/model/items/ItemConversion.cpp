#include "game/model/items/ItemConversion.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "game/config/ItemRecords.h"
#include "game/config/TableLookups.h"
#include "game/model/Context.h"
#include "game/model/items/Bag.h"
#include "game/model/items/Equipment.h"
#include "game/model/items/ItemFactory.h"

namespace model {

namespace {

// Converts a saved number to an enum, or throws if there is no such value.
template <class E>
E ToEnum(int number) {
  const auto value = static_cast<E>(number);
  if (engine::NameOf(value).empty()) throw std::runtime_error(fmt::format("unknown type {}", number));
  return value;
}

// Gear. Its attributes have a certain number of points together, which follows from the tables. So the save only has
// the share of each attribute. For example, 12 points of strength and 8 of dexterity are saved as 0.6 and 0.4.

save::Gear WriteGear(const Gear& gear) {
  save::Gear saved{.id = gear.id, .rarity = static_cast<int>(gear.Rarity())};
  float sum = 0;
  for (const Attribute& attribute : gear.attributes) sum += attribute.value;
  if (sum <= 0) return saved;
  saved.attributes.resize(engine::Members<config::AttributeEnum>().size());
  for (const Attribute& attribute : gear.attributes)
    saved.attributes.at(static_cast<size_t>(attribute.type)) = attribute.value / sum;
  return saved;
}

// `shares` has an entry for each attribute that there is; 0 for those that the gear doesn't have.
std::vector<Attribute> ReadAttributes(std::vector<float> shares, int pointsPerAttribute) {
  shares.resize(engine::Members<config::AttributeEnum>().size());  // a damaged save may have more
  const auto count = std::ranges::count_if(shares, [](float share) { return share > 0; });
  const double allPoints = static_cast<double>(pointsPerAttribute) * static_cast<double>(count);

  std::vector<Attribute> attributes;
  for (size_t i = 0; i < shares.size(); ++i) {
    if (shares[i] <= 0) continue;
    constexpr double tolerance = 0.01;  // saved shares are rounded, and 7.999 points must become 8
    const double points = std::floor(static_cast<double>(shares[i]) * allPoints + tolerance);
    attributes.push_back({static_cast<config::AttributeEnum>(i), static_cast<float>(points)});
  }
  return attributes;
}

std::shared_ptr<Gear> ReadGear(const save::Gear& saved, Context& context) {
  const config::EquipmentTiersRow& row = context.tables.equipments.At(saved.id);
  const int pointsPerAttribute = config::TableLookups(context.tables).GetAttributeBaseValue(row.Type, row.ItemLvl);
  return ItemFactory(context.tables)
      .GetGear(row, static_cast<config::RarityEnum>(saved.rarity),
               ReadAttributes(saved.attributes, pointsPerAttribute));
}

// Stacks

template <class T>
std::shared_ptr<T> ReadStack(std::shared_ptr<T> stack, int quantity, int rarity = 0) {
  if (quantity < 1) throw std::runtime_error(fmt::format("stack size {}", quantity));
  stack->max = std::numeric_limits<int>::max();  // unlike new stacks, loaded ones have no limit
  stack->SetQuantity(quantity);
  stack->SetRarity(ToEnum<config::RarityEnum>(rarity));
  return stack;
}

save::Gem WriteGem(const Gem& gem) {
  return {.attribute = static_cast<int>(gem.gemType), .level = gem.Level(), .stack = gem.Quantity()};
}
std::shared_ptr<Gem> ReadGem(const save::Gem& saved, Context& context) {
  const auto type = ToEnum<Gem::GemTypeEnum>(saved.attribute);
  return ReadStack(ItemFactory(context.tables).GetGem(type, saved.level), saved.stack);
}

struct Reader {
  Context& context;

  std::shared_ptr<Item> operator()(const save::Gear& saved) const { return ReadGear(saved, context); }
  std::shared_ptr<Item> operator()(const save::Gem& saved) const { return ReadGem(saved, context); }
  std::shared_ptr<Item> operator()(const save::Resource& saved) const {
    return ReadStack(std::make_shared<Resource>(ToEnum<Resource::ResourceEnum>(saved.type)), saved.stack, saved.rarity);
  }
  std::shared_ptr<Item> operator()(const save::Frame& saved) const {
    return ReadStack(std::make_shared<Frame>(ToEnum<config::FrameEnum>(saved.slot)), saved.stack, saved.rarity);
  }
  std::shared_ptr<Item> operator()(const save::Token& saved) const {
    return ReadStack(std::make_shared<Token>(ToEnum<config::TokenTypesEnum>(saved.type)), saved.stack);
  }
  std::shared_ptr<Item> operator()(const std::monostate&) const { throw std::runtime_error("unknown type of item"); }
  template <int kind>
  std::shared_ptr<Item> operator()(const save::Currency<kind>&) const {
    throw std::runtime_error("money isn't an item");
  }
};

// Errors. If an item can't be read, only this item is skipped.

void Report(Context& context, const char* what, const std::exception& error) {
  context.ReportUnreadable(fmt::format("{} ({})", what, error.what()));
}

// Calls `read`, which returns an item. Returns null if it throws.
template <class Read>
auto ReadOrSkip(Context& context, Read read) -> decltype(read()) {
  try {
    auto item = read();
    item->isViewedByPlayer.SetValue(true);
    return item;
  } catch (const std::exception& error) {
    Report(context, "an item", error);
    return nullptr;
  }
}

}  // namespace

save::Item Gear::Write() const {
  return WriteGear(*this);
}
save::Item Gem::Write() const {
  return WriteGem(*this);
}
save::Item Resource::Write() const {
  return save::Resource{
      .type = static_cast<int>(resourceType), .rarity = static_cast<int>(Rarity()), .stack = Quantity()};
}
save::Item Frame::Write() const {
  return save::Frame{.slot = static_cast<int>(frameType), .rarity = static_cast<int>(Rarity()), .stack = Quantity()};
}
save::Item Token::Write() const {
  return save::Token{.type = static_cast<int>(tokenType), .stack = Quantity()};
}

std::shared_ptr<Item> Read(const save::Item& saved, Context& context) {
  return ReadOrSkip(context, [&] { return std::visit(Reader{context}, saved); });
}

// Inventories

std::vector<save::Item> Write(const Bag& bag) {
  std::vector<save::Item> saved;
  for (const auto& cell : bag.Cells()) saved.push_back(cell->Held()->Write());
  return saved;
}

void Read(const std::vector<save::Item>& saved, Bag& bag, Context& context) {
  for (const save::Item& record : saved) {
    const auto item = Read(record, context);
    if (!item) continue;
    try {
      bag.PutSeparately(item);
    } catch (const std::exception& error) {  // this bag is for other types of items
      Report(context, "an item", error);
    }
  }
}

// Equipment

static save::Slot WriteSlot(const GearSlot& slot) {
  save::Slot saved{.type = static_cast<int>(slot.slotType), .quality = slot.sharpness};
  if (slot.Held()) saved.gear = WriteGear(*slot.Held());
  for (const Socket& socket : slot.sockets) {
    if (!socket.wasUnlocked) continue;
    const auto& gem = socket.socketedStone.Value();
    saved.sockets.push_back({gem ? std::optional(WriteGem(*gem)) : std::nullopt});
  }
  return saved;
}

// Throws if the gear doesn't fit the slot. Then the record may belong to another slot, so it is skipped as a whole.
static void ReadSlot(const save::Slot& saved, Equipment& equipment, Context& context) {
  const auto gear = saved.gear ? ReadOrSkip(context, [&] { return ReadGear(*saved.gear, context); }) : nullptr;
  GearSlot& slot = equipment.At(static_cast<config::GearTypeEnum>(saved.type));
  if (gear && gear->slot != slot.slotType) throw std::runtime_error(gear->id + " doesn't fit this slot");
  slot.SetHeld(gear);
  slot.sharpness.SetValue(std::clamp(saved.quality, 0, context.tables.sharpening.MaxSharpness()));
  for (size_t i = 0; i < saved.sockets.size(); ++i) {
    Socket& socket = slot.sockets.at(i);
    socket.Unlock();
    if (const auto& gem = saved.sockets[i].gem)
      socket.socketedStone.SetValue(ReadOrSkip(context, [&] { return ReadGem(*gem, context); }));
  }
}

std::vector<save::Slot> Write(const Equipment& equipment) {
  std::vector<save::Slot> saved;
  for (const auto& [type, slot] : equipment.Cells()) saved.push_back(WriteSlot(slot));
  return saved;
}

void Read(const std::vector<save::Slot>& saved, Equipment& equipment, Context& context) {
  for (const save::Slot& slot : saved) {
    try {
      ReadSlot(slot, equipment, context);
    } catch (const std::exception& error) {
      Report(context, "a slot", error);
    }
  }
}

}  // namespace model
