#pragma once
#include "engine/scene/Instantiate.h"

namespace ui {

// Shows each thing in a row of its own. The pattern is the last child of its list and serves as the first row; copies
// follow it, and those left over from a longer list are hidden.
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
