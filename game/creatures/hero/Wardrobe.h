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
class EquipmentInfo;
}

namespace creatures {

// Creates the models of dressed heroes. Each slot supplies the parts that its gear covers: the helmet includes the
// head, the body armour includes the cape, and so on. Jewellery isn't shown.
class Wardrobe {
 public:
  using Worn = std::map<config::GearTypeEnum, model::Tier>;  // the look of each slot; default clothes if it is missing
  static Worn WornOf(const model::EquipmentInfo& equipment);

  // Cached for the whole session: the same gear always returns the same model.
  const engine::Model& HeroModel(config::PlayerClass hero, const Worn& worn);
  const engine::Model& GearModel(const model::Gear& gear);  // a single piece, without a hero

 private:
  const engine::ModelSource& Look(const std::string& path);

  std::map<std::string, engine::ModelSource> looks;
  std::map<std::string, std::unique_ptr<engine::Model>> heroModels, gearModels;
};

// Dresses a hero's body. Some body armour has a glow effect, named after its look: Prefabs/Players/Shine/dwarf_5c.
void DressHero(engine::ModelView& body, config::PlayerClass hero, const Wardrobe::Worn& worn);

}  // namespace creatures
