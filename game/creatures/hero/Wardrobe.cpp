#include "game/creatures/hero/Wardrobe.h"

#include "engine/assets/ModelReader.h"
#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"
#include "engine/data/Folders.h"
#include "engine/render/components/ModelView.h"
#include "engine/scene/Instantiate.h"
#include "game/app/App.h"
#include "game/assets/Templates.h"
#include "game/creatures/hero/GearLook.h"
#include "game/model/items/Equipment.h"

namespace creatures {

using config::GearTypeEnum;
using engine::ModelSource;

namespace {

// Each part must come after the one that it is attached to: the axe after the arm, and the arm after the body.
constexpr GearTypeEnum visibleSlots[] = {GearTypeEnum::BodyArmor, GearTypeEnum::Helmet, GearTypeEnum::Armguard,
                                         GearTypeEnum::Pants,     GearTypeEnum::Weapon, GearTypeEnum::Offhand};

// Adds those parts of a look that belong to the slot. Their parents may be from another look, so they are found by
// name.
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

// Returns the path of the look that supplies the parts of this slot.
std::string LookFor(GearTypeEnum slot, const std::string& hero, const Wardrobe::Worn& worn) {
  const auto tier = worn.find(slot);
  const bool hasDefaultClothes = tier == worn.end() || tier->second.level == 0;
  return hasDefaultClothes ? "heroes/" + hero : fmt::format("heroes/{}/{}", hero, tier->second.Look());
}

}  // namespace

Wardrobe::Worn Wardrobe::WornOf(const model::Equipment& equipment) {
  Worn worn;
  for (const auto& [slot, cell] : equipment.Cells()) {
    if (cell.Held()) worn[slot] = cell.Held()->tier;
  }
  return worn;
}

const engine::Model& Wardrobe::HeroModel(config::PlayerClass hero, const Worn& worn) {
  const std::string name = engine::Lowered(engine::NameOf(hero));
  std::string key;
  for (GearTypeEnum slot : visibleSlots) key += LookFor(slot, name, worn) + " ";
  if (const auto found = heroModels.find(key); found != heroModels.end()) return *found->second;

  ModelSource source;
  source.shading = LoadLook("heroes/" + name).shading;
  for (GearTypeEnum slot : visibleSlots) AddParts(source, LoadLook(LookFor(slot, name, worn)), slot);
  return *heroModels.emplace(key, std::make_unique<engine::Model>(source.ToMesh(), source.Skeleton())).first->second;
}

const engine::Model& Wardrobe::GearModel(const model::Gear& gear) {
  const std::string& wearerAndSlot = gear.tier.resourceID;  // dwarf_helmet or, if every hero can wear it, any_ring
  std::unique_ptr<engine::Model>& model = gearModels[wearerAndSlot + gear.tier.Look()];
  if (!model) {
    const std::string wearer = wearerAndSlot.substr(0, wearerAndSlot.find('_'));
    const ModelSource& look = LoadLook(fmt::format("heroes/{}/{}", wearer, gear.tier.Look()));
    const ModelSource piece = ExtractGear(look, gear.slot);
    model = std::make_unique<engine::Model>(piece.ToMesh(), piece.Skeleton());
  }
  return *model;
}

const ModelSource& Wardrobe::LoadLook(const std::string& path) {
  const auto found = looks.find(path);
  if (found != looks.end()) return found->second;
  return looks.emplace(path, engine::ReadModel(engine::ContentFolder() / "models", path)).first->second;
}

namespace {

// Replaces the glow effect of the body. Most armour has none: then there is no template of that name, and the body only
// loses its previous effect.
void ShowGlow(engine::Object& body, const std::string& name) {
  engine::Object* glow = body.Find("Shine");
  if (!glow) glow = &body.AddChild("Shine");
  const bool isAlreadyShown = glow->Find(name) != nullptr;
  if (isAlreadyShown) return;
  glow->DestroyChildren();
  auto& templates = app::App::Service<assets::Templates>();
  for (const std::string& path : templates.TemplatesIn("Prefabs/Players/Shine/" + name))
    engine::Instantiate(templates.Load(path), glow).SetName(name);
}

}  // namespace

void DressHero(engine::ModelView& body, config::PlayerClass hero, const Wardrobe::Worn& worn) {
  body.SetModel(app::App::Service<Wardrobe>().HeroModel(hero, worn));
  const auto armour = worn.find(GearTypeEnum::BodyArmor);
  const std::string tier = armour == worn.end() ? "none" : armour->second.Look();
  ShowGlow(body.Owner(), engine::Lowered(engine::NameOf(hero)) + "_" + tier);
}

}  // namespace creatures
