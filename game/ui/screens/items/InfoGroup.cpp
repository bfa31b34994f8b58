/*
 * Fills a titled group of stats from a Block, with one template row serving for all infos.
 */
#include "game/ui/screens/items/InfoGroup.h"

#include "engine/scene/Description.h"

namespace ui {

void InfoGroup::Describe(engine::Description<InfoGroup>& d) {
  FIELDS(title, info);
}

void InfoGroup::Show(const Block& block) {
  title->SetText(block.title);
  InfoRow::ShowAll(info, block.infos);
}

}  // namespace ui
