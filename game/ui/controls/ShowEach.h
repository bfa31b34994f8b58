#pragma once
#include "engine/scene/Instantiate.h"

namespace ui {

// Shows each item in a row of its own. The template is the last child of its list and doubles as the first row. Copies
// are added after it as needed, and hidden when there are fewer items again.
template <class Row, class Items, class Fill>
void ShowEach(const engine::Ref<Row>& rowTemplate, const Items& items, Fill fill) {
  engine::Object& list = *rowTemplate->Owner().Parent();
  int next = rowTemplate->Owner().SiblingIndex();
  for (const auto& item : items) {
    if (next == list.ChildCount()) engine::Instantiate(rowTemplate->Owner(), &list);
    engine::Object& row = list.Child(next++);
    row.SetActive(true);
    fill(row.Need<Row>(), item);
  }
  while (next < list.ChildCount()) list.Child(next++).SetActive(false);
}

}  // namespace ui
