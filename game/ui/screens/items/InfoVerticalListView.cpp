/*
 * Shows a Block as a title and a list of stats, leaving the rows to InfoView::ShowAll.
 */
#include "game/ui/screens/items/InfoVerticalListView.h"

#include "engine/scene/Description.h"

namespace ui {

void InfoVerticalListView::Describe(engine::Description<InfoVerticalListView>& d) {
  FIELDS(title, info);
}

void InfoVerticalListView::Show(const Block& block) {
  title->SetText(block.title);
  InfoView::ShowAll(info, block.infos);
}

}  // namespace ui
