#include "game/creatures/hero/Wardrobe.h"

#include "engine/assets/FigureReader.h"
#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"
#include "engine/data/Folders.h"
#include "game/model/items/EquipmentInfo.h"

namespace creatures {

using config::GearTypeEnum;
using engine::Figure;

namespace {

constexpr GearTypeEnum seenSlots[] = {GearTypeEnum::BodyArmor, GearTypeEnum::Helmet, GearTypeEnum::Armguard,
                                      GearTypeEnum::Pants,     GearTypeEnum::Weapon, GearTypeEnum::Offhand};

// What covers a part: itself if it is named here, else what covers the part that carries it.
GearTypeEnum SlotOf(const Figure& figure, int part) {
  static const std::map<std::string, GearTypeEnum> slots = {
      {"root", GearTypeEnum::BodyArmor}, {"head", GearTypeEnum::Helmet}, {"armR", GearTypeEnum::Armguard},
      {"armL", GearTypeEnum::Armguard},  {"legR", GearTypeEnum::Pants},  {"legL", GearTypeEnum::Pants},
      {"axe", GearTypeEnum::Weapon},     {"bow", GearTypeEnum::Weapon},  {"shield", GearTypeEnum::Offhand},
      {"quiver", GearTypeEnum::Offhand}};
  for (; part >= 0; part = figure.parts[static_cast<size_t>(part)].parent) {
    const auto found = slots.find(figure.parts[static_cast<size_t>(part)].name);
    if (found != slots.end()) return found->second;
  }
  return GearTypeEnum::BodyArmor;
}

// Parts carry each other by name, so they fit whatever look each comes from.
void AddParts(Figure& hero, const Figure& look, GearTypeEnum slot) {
  for (size_t i = 0; i < look.parts.size(); ++i) {
    if (SlotOf(look, static_cast<int>(i)) != slot) continue;
    Figure::Part part = look.parts[i];
    if (part.parent >= 0) {
      part.parent = engine::FindPart(hero.Skeleton(), look.parts[static_cast<size_t>(part.parent)].name);
    }
    hero.parts.push_back(std::move(part));
  }
}

std::string PathOf(const std::string& hero, const Wardrobe::Worn& worn, GearTypeEnum slot) {
  const auto gear = worn.find(slot);
  if (gear == worn.end() || gear->second.Level == 0) return "heroes/" + hero;
  const std::string letter = engine::Lowered(engine::NameOf(gear->second.SubTier));
  return fmt::format("heroes/{}/{}{}", hero, gear->second.Level, letter);
}

}  // namespace

Wardrobe::Worn Wardrobe::WornOf(const model::EquipmentInfo& equipment) {
  Worn worn;
  for (const auto& [slot, cell] : equipment.Cells()) {
    if (cell.Held()) worn[slot] = cell.Held()->Tier;
  }
  return worn;
}

const engine::Model& Wardrobe::Dressed(config::PlayerClass hero, const Worn& worn) {
  const std::string name = engine::Lowered(engine::NameOf(hero));
  std::string key;
  for (GearTypeEnum slot : seenSlots) key += PathOf(name, worn, slot) + " ";
  if (const auto found = dressed.find(key); found != dressed.end()) return *found->second;

  Figure figure;
  figure.shading = Look("heroes/" + name).shading;
  for (GearTypeEnum slot : seenSlots) AddParts(figure, Look(PathOf(name, worn, slot)), slot);
  return *dressed.emplace(key, std::make_unique<engine::Model>(figure.ToMesh(), figure.Skeleton())).first->second;
}

const Figure& Wardrobe::Look(const std::string& path) {
  const auto found = looks.find(path);
  if (found != looks.end()) return found->second;
  return looks.emplace(path, engine::ReadFigure(engine::ContentFolder() / "models", path)).first->second;
}

}  // namespace creatures
