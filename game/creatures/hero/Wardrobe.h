#pragma once
#include <map>
#include <memory>
#include <string>

#include "engine/render/shapes/Model.h"
#include "engine/render/shapes/ModelSource.h"
#include "game/config/GearType.h"
#include "game/config/PlayerClass.h"
#include "game/model/items/Gear.h"

namespace engine {
class ModelView;
}
namespace model {
class Equipment;
}

namespace creatures {

// Creates the models of dressed heroes.
//
// A look is the model of a complete hero who wears gear of a single tier, such as content/models/heroes/dwarf/3a.txt. A
// dressed hero is put together from several looks. For example, a dwarf with a helmet of tier 5c and body armour of 3a:
//
//   dwarf/5c   helmet and head
//   dwarf/3a   body armour, body and cape
//   dwarf      everything else, in default clothes
//
// Jewellery isn't shown.
class Wardrobe {
 public:
  // The tier of the gear in each slot. The hero wears default clothes where a slot is missing, or its level is 0.
  using Worn = std::map<config::GearTypeEnum, model::Tier>;
  static Worn WornOf(const model::Equipment& equipment);

  // Cached for the whole session: the same gear always returns the same model.
  const engine::Model& HeroModel(config::PlayerClass hero, const Worn& worn);
  const engine::Model& GearModel(const model::Gear& gear);  // a single piece, without a hero

 private:
  const engine::ModelSource& LoadLook(const std::string& path);

  std::map<std::string, engine::ModelSource> looks;  // by path
  std::map<std::string, std::unique_ptr<engine::Model>> heroModels, gearModels;
};

// Dresses a hero's body. Some body armour also has a glow effect, such as Prefabs/Players/Shine/dwarf_5c.
void DressHero(engine::ModelView& body, config::PlayerClass hero, const Wardrobe::Worn& worn);

}  // namespace creatures
