#pragma once
#include "engine/scene/Instantiate.h"

namespace ui {

// Shows each item in a row of its own. The template is the last child of its list and doubles as the first row. Copies
// are added after it as needed, and hidden when there are fewer items again.
template <class Row, class Things, class Fill>
void ShowEach(const engine::Ref<Row>& pattern, const Things& things, Fill fill) {
  engine::Object& list = *pattern->Owner().Parent();
  int next = pattern->Owner().SiblingIndex();
  for (const auto& thing : things) {
    if (next == list.ChildCount()) engine::Instantiate(pattern->Owner(), &list);
    engine::Object& row = list.Child(next++);
    row.SetActive(true);
    fill(row.Need<Row>(), thing);
  }
  while (next < list.ChildCount()) list.Child(next++).SetActive(false);
}

}  // namespace ui
