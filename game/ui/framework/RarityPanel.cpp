/*
 * Colours a panel by rarity: edge and fill come from the rarity's look, the ground stays the same.
 */
#include "game/ui/framework/RarityPanel.h"

#include "game/presentation/RarityLook.h"

void ui::ShowRarity(engine::Panel& panel, config::RarityEnum rarity) {
  static const engine::Colour ground = engine::Colour::FromHex("#1B1F2A");
  const presentation::RarityLook& look = presentation::LookOf(rarity);
  panel.SetEdge(look.edge);
  panel.SetFill(look.panel, ground);
}
