#pragma once
#include "engine/scene/Object.h"
#include "engine/ui/Element.h"

namespace engine {

// Arranges the elements of its object's direct children. Inactive children take up no space. While disabled, it leaves
// all of them where they are.
//
// Like text, children are arranged from the top left. So positions in a layout count from the top left corner of its
// element, to the right and down. Elements count upwards instead; Put converts the position of a child.
class Layout : public Component {
 public:
  static void Describe(Description<Layout>& d);

  virtual Vector2 ContentSize() const = 0;  // how large the element must be for its children and the padding
  virtual void Arrange() const = 0;
  bool FitsWidth() const { return fitWidth; }
  bool FitsHeight() const { return fitHeight; }

 protected:
  template <class Visit>
  void ForEach(Visit visit) const {
    for (auto& child : Owner().Children()) {
      Element* element = child->ActiveSelf() ? child->Get<Element>() : nullptr;
      if (element && element->InLayout()) visit(*element);
    }
  }
  static void Put(Element& child, Vector2 topLeft, Vector2 size);

  Vector2 FirstCorner() const;  // the top left of the area for children, inside the padding
  Vector2 Padding() const { return paddingMin + paddingMax; }  // the total of both sides
  // Where the children go if there is room to spare: (0, 0) is the top left, (1, 1) the bottom right.
  Vector2 Alignment() const;

  Vector2 spacing;                           // between children
  bool fitWidth = false, fitHeight = false;  // resize the element to fit its content

 private:
  // As content sets them, which counts upwards, like elements.
  Vector2 paddingMin;         // on the left and at the bottom
  Vector2 paddingMax;         // on the right and at the top
  Vector2 align{0.5f, 0.5f};  // (0, 0) is the bottom left
};

// Cells of the same size, filled row by row from the top.
class Grid : public Layout {
 public:
  static void Describe(Description<Grid>& d);
  int Columns() const;
  Vector2 ContentSize() const override;
  void Arrange() const override;

 private:
  Vector2 cell{76, 76};
  int columns = 0;  // 0 means as many as fit
};

}  // namespace engine
