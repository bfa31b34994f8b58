/*
 * Keeps a list of every living drawable and lets the running ones add themselves to a frame's draw
 * list. BuildDrawList first sets the camera, focus and light, because components read them while
 * drawing, for example to fade out before the hero. DrawSubtree only adds to a list that its
 * caller has prepared.
 */
#include "engine/render/components/Drawable.h"

#include "engine/core/Log.h"
#include "engine/render/components/CameraView.h"
#include "engine/render/components/FadeWhenOccluding.h"
#include "engine/render/components/FloorMarkView.h"
#include "engine/render/components/FloorWave.h"
#include "engine/render/components/LampFlash.h"
#include "engine/render/components/LampView.h"
#include "engine/render/components/ModelView.h"
#include "engine/render/components/Particles.h"
#include "engine/render/components/PreviewStage.h"
#include "engine/render/components/RoomModelView.h"
#include "engine/render/components/SceneLightView.h"
#include "engine/render/components/SinkWithWall.h"
#include "engine/render/components/SpriteView.h"
#include "engine/render/drawing/DebugLines.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

// In order of creation. Destroyed components leave null pointers, so that removal is cheap.
struct DrawableList {
  std::vector<Drawable*> drawables;
  size_t gaps = 0;
  size_t created = 0;  // how many there have been so far
};
DrawableList& AllDrawables() {
  static auto* list = new DrawableList;  // never destroyed, because templates outlive static variables
  return *list;
}

template <class Predicate>
void DrawWhere(DrawList& list, Predicate isShown) {
  // Draw must not create or destroy drawables: either can change the vector during this loop.
  for (Drawable* drawable : AllDrawables().drawables) {
    if (!drawable || !drawable->Running() || !isShown(drawable->Owner())) continue;
    try {
      drawable->Draw(list);
    } catch (...) {
      // One failing component costs only its own picture; the loop goes on with the next.
      WriteException(std::current_exception(), fmt::format("Can't draw {}", drawable->Owner().Path()));
    }
    list.FinishComponent(drawable->Number());
  }
}

}  // namespace

// The number stays the same for life, while the index is a slot that changes when the list is
// compacted.
Drawable::Drawable() : number(AllDrawables().created++), index(AllDrawables().drawables.size()) {
  AllDrawables().drawables.push_back(this);
}

Drawable::~Drawable() {
  DrawableList& all = AllDrawables();
  all.drawables[index] = nullptr;
  // Compacts once half the slots are empty: of 10, the fifth gap triggers it. The order of
  // creation survives, but each index must be set again, or a later destructor would clear another
  // drawable's slot.
  if (++all.gaps * 2 < all.drawables.size()) return;
  std::erase(all.drawables, nullptr);
  for (size_t i = 0; i < all.drawables.size(); ++i) all.drawables[i]->index = i;
  all.gaps = 0;
}

float Drawable::Transparency(const DrawList& list) {
  // Finding nothing is remembered too, so the ancestors are searched only once. A component added
  // above later goes unnoticed.
  if (!fade) fade = Owner().GetInAncestors<FadeWhenOccluding>();
  FadeWhenOccluding* found = fade->Get();
  return found ? found->Transparency(list) : 0;
}

float Drawable::SinkDepth(const DrawList& list) {
  if (!wall) wall = Owner().GetInAncestors<SinkWithWall>();
  SinkWithWall* found = wall->Get();
  return found ? found->SinkDepth(list) : 0;
}

bool BuildDrawList(DrawList& list) {
  const CameraView* camera = CameraView::Main();
  // Checked before clearing, so without a camera the list keeps its old contents.
  if (!camera) return false;
  list.Clear();
  list.camera = camera->View();
  list.focus = camera->focus;
  list.toSecondFocus = camera->toSecondFocus;
  list.light = SceneLightView::Current();
  DrawWhere(list, [](const Object& object) { return !PreviewStage::Contains(object); });
  DebugLines::Draw(list);
  return true;
}

void DrawSubtree(const Object& root, DrawList& list) {
  DrawWhere(list, [&](const Object& object) { return object.IsWithin(root); });
}

void RegisterRender() {
  Register<PreviewStage, CameraView, FloorWave, LampFlash, LampView, FloorMarkView, ModelView, SinkWithWall, Particles,
           SceneLightView, SpriteView, RoomModelView, FadeWhenOccluding>();
}

}  // namespace engine
