#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/config/Rarity.h"

namespace ui {

// A row for all gear of one rarity, in the colour of that rarity.
class RarityRow : public engine::Component {
 public:
  static void Describe(engine::Description<RarityRow>& d);

 protected:
  void ShowRarity(config::RarityEnum newRarity);
  config::RarityEnum Rarity() const { return rarity; }

 private:
  config::RarityEnum rarity{};
  engine::Ref<engine::Panel> stripe;
  engine::Ref<engine::Label> description;
};

}  // namespace ui
