/*
 * Writes an entry's texts and icon into a view, singly or for a whole list through `ShowEach`. A
 * template may leave out everything but the name.
 */
#include "game/ui/controls/InfoView.h"

#include "engine/scene/Description.h"
#include "game/ui/controls/ShowEach.h"

namespace ui {

void InfoView::Describe(engine::Description<InfoView>& d) {
  FIELDS(name);
  OPTIONAL_FIELDS(icon, value, description);
}

void InfoView::Show(const Info& info) {
  if (icon) icon->SetIcon(info.icon);
  name->SetText(info.name);
  if (value) value->SetText(info.value);
  if (!description) return;
  // The label's whole object is switched off for an empty description, and on again for the next
  // one that has text.
  description->Owner().SetActive(!info.description.empty());
  description->SetText(info.description);
}

void InfoView::ShowAll(const engine::Ref<InfoView>& rowTemplate, const std::vector<Info>& infos) {
  ShowEach(rowTemplate, infos, [](InfoView& row, const Info& info) { row.Show(info); });
}

}  // namespace ui
