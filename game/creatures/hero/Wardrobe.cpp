#include "game/creatures/hero/Wardrobe.h"

#include "engine/assets/ModelReader.h"
#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"
#include "engine/data/Folders.h"
#include "engine/render/components/ModelView.h"
#include "engine/scene/Instantiate.h"
#include "game/app/App.h"
#include "game/assets/ResourceManager.h"
#include "game/creatures/hero/GearLook.h"
#include "game/model/items/EquipmentInfo.h"

namespace creatures {

using config::GearTypeEnum;
using engine::ModelSource;

namespace {

constexpr GearTypeEnum visibleSlots[] = {GearTypeEnum::BodyArmor, GearTypeEnum::Helmet, GearTypeEnum::Armguard,
                                         GearTypeEnum::Pants,     GearTypeEnum::Weapon, GearTypeEnum::Offhand};

// Finds parents by name, so that parts of different looks fit together.
void AddParts(ModelSource& hero, const ModelSource& look, GearTypeEnum slot) {
  for (size_t i = 0; i < look.parts.size(); ++i) {
    if (SlotOf(look, static_cast<int>(i)) != slot) continue;
    ModelSource::Part part = look.parts[i];
    if (part.parent >= 0) {
      part.parent = engine::FindPart(hero.Skeleton(), look.parts[static_cast<size_t>(part.parent)].name);
    }
    hero.parts.push_back(std::move(part));
  }
}

std::string PathOf(const std::string& hero, const Wardrobe::Worn& worn, GearTypeEnum slot) {
  const auto gear = worn.find(slot);
  if (gear == worn.end() || gear->second.Level == 0) return "heroes/" + hero;
  return fmt::format("heroes/{}/{}", hero, gear->second.Look());
}

}  // namespace

Wardrobe::Worn Wardrobe::WornOf(const model::EquipmentInfo& equipment) {
  Worn worn;
  for (const auto& [slot, cell] : equipment.Cells()) {
    if (cell.Held()) worn[slot] = cell.Held()->Tier;
  }
  return worn;
}

const engine::Model& Wardrobe::HeroModel(config::PlayerClass hero, const Worn& worn) {
  const std::string name = engine::Lowered(engine::NameOf(hero));
  std::string key;
  for (GearTypeEnum slot : visibleSlots) key += PathOf(name, worn, slot) + " ";
  if (const auto found = heroModels.find(key); found != heroModels.end()) return *found->second;

  ModelSource source;
  source.shading = Look("heroes/" + name).shading;
  for (GearTypeEnum slot : visibleSlots) AddParts(source, Look(PathOf(name, worn, slot)), slot);
  return *heroModels.emplace(key, std::make_unique<engine::Model>(source.ToMesh(), source.Skeleton())).first->second;
}

const engine::Model& Wardrobe::GearModel(const model::Gear& gear) {
  const std::string& kind = gear.Tier.ResourceID;  // for example dwarf_helmet
  std::unique_ptr<engine::Model>& model = gearModels[kind + gear.Tier.Look()];
  if (!model) {
    const std::string wearer = kind.substr(0, kind.find('_'));
    const ModelSource piece = ExtractGear(Look(fmt::format("heroes/{}/{}", wearer, gear.Tier.Look())), gear.Slot);
    model = std::make_unique<engine::Model>(piece.ToMesh(), piece.Skeleton());
  }
  return *model;
}

const ModelSource& Wardrobe::Look(const std::string& path) {
  const auto found = looks.find(path);
  if (found != looks.end()) return found->second;
  return looks.emplace(path, engine::ReadModel(engine::ContentFolder() / "models", path)).first->second;
}

namespace {

void ShowShine(engine::Object& body, const std::string& look) {
  engine::Object* shine = body.Find("Shine");
  if (!shine) shine = &body.AddChild("Shine");
  if (shine->Find(look)) return;
  shine->DestroyChildren();
  auto& resources = app::App::Service<assets::ResourceManager>();
  for (const std::string& path : resources.TemplatesIn("Prefabs/Players/Shine/" + look))
    engine::Instantiate(resources.Load(path), shine).SetName(look);
}

}  // namespace

void DressHero(engine::ModelView& body, config::PlayerClass hero, const Wardrobe::Worn& worn) {
  body.SetModel(app::App::Service<Wardrobe>().HeroModel(hero, worn));
  const auto armour = worn.find(GearTypeEnum::BodyArmor);
  const std::string look = armour == worn.end() ? "none" : armour->second.Look();
  ShowShine(body.Owner(), engine::Lowered(engine::NameOf(hero)) + "_" + look);
}

}  // namespace creatures
