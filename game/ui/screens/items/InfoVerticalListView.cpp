#include "game/ui/screens/items/InfoVerticalListView.h"

#include "engine/scene/Description.h"
#include "game/ui/framework/ShowEach.h"

namespace ui {

void InfoView::Describe(engine::Description<InfoView>& d) {
  d.Field("label", &InfoView::label);
  d.Field("text", &InfoView::text);
  d.Field("description", &InfoView::description);
}

void InfoView::Show(const Info& info) {
  label->SetText(info.label);
  label->SetFontSize(info.fontSize);
  text->SetText(info.text);
  text->SetFontSize(info.fontSize);
  description->Owner().SetActive(!info.description.empty());
  description->SetText(info.description);
}

void InfoVerticalListView::Describe(engine::Description<InfoVerticalListView>& d) {
  d.Field("title", &InfoVerticalListView::title);
  d.Field("info", &InfoVerticalListView::info);
}

void InfoVerticalListView::Show(const Block& block) {
  title->Owner().SetActive(!block.title.empty());
  title->SetText(block.title);
  ShowEach(info, block.infos, [](InfoView& view, const InfoView::Info& each) { view.Show(each); });
}

}  // namespace ui
