/*
 * Fills one row, or a list of rows made from a template, with names and optional details. Only the
 * name label is required; the other parts are skipped if the template lacks them.
 */
#include "game/ui/controls/InfoRow.h"

#include "engine/scene/Description.h"
#include "game/ui/controls/ShowEach.h"

namespace ui {

void InfoRow::Describe(engine::Description<InfoRow>& d) {
  FIELDS(name);
  OPTIONAL_FIELDS(icon, value, description);
}

void InfoRow::Show(const Info& info) {
  if (icon) icon->SetIcon(info.icon);
  name->SetText(info.name);
  if (value) value->SetText(info.value);
  if (!description) return;
  // Set both ways, so that a row hidden for an empty description reappears when it is given a
  // text.
  description->Owner().SetActive(!info.description.empty());
  description->SetText(info.description);
}

void InfoRow::ShowAll(const engine::Ref<InfoRow>& rowTemplate, const std::vector<Info>& infos) {
  ShowEach(rowTemplate, infos, [](InfoRow& row, const Info& info) { row.Show(info); });
}

}  // namespace ui
