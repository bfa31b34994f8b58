/*
 * Turns the mark into an entry of the draw list each time it is drawn, with its place, direction
 * and scale taken from its object at that moment.
 */
#include "engine/render/MarkView.h"

#include "engine/scene/Description.h"

namespace engine {

void MarkView::Describe(Description<MarkView>& d) {
  d.Field("angle", &MarkView::angle);
  d.Field("inner", &MarkView::inner);
  d.Field("outer", &MarkView::outer);
  d.Field("filled", &MarkView::filled);
  d.Field("centre", &MarkView::centre);
  d.Field("surface", &MarkView::surface);
  d.Field("edge", &MarkView::edge);
  d.Field("edgeWidth", &MarkView::edgeWidth);
  d.Field("softness", &MarkView::softness);
}

void MarkView::Draw(DrawList& list) {
  const Object& owner = Owner();
  // The x scale serves for all lengths, so a mark stays round on an unevenly scaled object.
  // `angle` and `filled` are no lengths and go into the list unscaled.
  const float scale = owner.WorldScale().x;
  list.marks.push_back({.position = owner.Position(),
                        .facing = Yaw(owner.Forward()),
                        .angle = angle,
                        .inner = inner * scale,
                        .outer = outer * scale,
                        .filled = filled,
                        .centre = Covering(centre, centre.a),
                        .surface = Covering(surface, surface.a),
                        .edge = Covering(edge, edge.a),
                        .edgeWidth = edgeWidth * scale,
                        .softness = softness * scale});
}

}  // namespace engine
