#pragma once
#include <vector>

#include "engine/ui/Element.h"
#include "engine/ui/VisualState.h"

namespace engine {

struct VisibleElement {
  Element* element;
  VisualState visual;  // how it is displayed
};

// Fills the list with all visible elements, in the order in which they are painted: each may cover those before it.
//
// This is the order of the hierarchy, except for raised canvases: canvases inside another one that have an order above
// 0. They are painted after everything else in the outer canvas, the lowest order first. For example, the elements of
// this canvas are painted in the order of the numbers:
//   Hall                                1
//   +- Window (a canvas of order 20)    4
//   +- Footer (a canvas of order 10)    3
//   +- Door                             2
void FindVisibleElements(std::vector<VisibleElement>& list);

}  // namespace engine
