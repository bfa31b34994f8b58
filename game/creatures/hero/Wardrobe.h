#pragma once
#include <map>
#include <memory>
#include <string>

#include "engine/render/shapes/Figure.h"
#include "engine/render/shapes/Model.h"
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

// Dresses the heroes. Of each look a hero shows what the slot covers: the helmet with the head, the body armour with
// the cape, and so on. Jewels are not seen.
class Wardrobe {
 public:
  using Worn = std::map<config::GearTypeEnum, model::Tier>;  // a slot left out shows what every hero owns
  static Worn WornOf(const model::EquipmentInfo& equipment);

  // Asked for the same things twice it is the same model; it stays for the run.
  const engine::Model& Dressed(config::PlayerClass hero, const Worn& worn);
  const engine::Model& Lying(const model::Gear& gear);  // a piece by itself

 private:
  const engine::Figure& Look(const std::string& path);

  std::map<std::string, engine::Figure> looks;
  std::map<std::string, std::unique_ptr<engine::Model>> dressed, lying;
};

// Puts the things on a hero's body. Some body armour has an effect about it, which bears the name of its look:
// Prefabs/Players/Shine/dwarf_5c.
void PutOn(engine::ModelView& body, config::PlayerClass hero, const Wardrobe::Worn& worn);

}  // namespace creatures
