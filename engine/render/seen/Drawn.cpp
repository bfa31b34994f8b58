/*
 * Keeps a list of all Drawn components and fills draw lists from it. Components enter the list
 * when constructed and leave it when destroyed. ShowScenes picks those outside booths for the main
 * camera, and DrawBelow those at or below one object.
 */
#include "engine/render/seen/Drawn.h"

#include "engine/core/Log.h"
#include "engine/render/drawing/DebugLines.h"
#include "engine/render/seen/Booth.h"
#include "engine/render/seen/CameraView.h"
#include "engine/render/seen/FloorWave.h"
#include "engine/render/seen/LampFlash.h"
#include "engine/render/seen/LampView.h"
#include "engine/render/seen/MarkView.h"
#include "engine/render/seen/ModelView.h"
#include "engine/render/seen/OnWall.h"
#include "engine/render/seen/Particles.h"
#include "engine/render/seen/SceneLightView.h"
#include "engine/render/seen/SpriteView.h"
#include "engine/render/seen/StoneView.h"
#include "engine/render/seen/Vanishing.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

// In order of creation. Destroyed components leave null pointers, so that removal is cheap.
struct Everyone {
  std::vector<Drawn*> drawn;
  size_t gaps = 0;
};
Everyone& All() {
  static auto* everyone = new Everyone;  // never destroyed, because templates outlive static variables
  return *everyone;
}

template <class Choice>
void DrawWhere(DrawList& list, Choice isShown) {
  // Draw must neither create nor destroy a Drawn, because that can reallocate or compact the
  // vector during this loop.
  for (Drawn* one : All().drawn) {
    if (!one || !one->Running() || !isShown(one->Owner())) continue;
    // An exception only stops the component that threw it; the others are still drawn.
    try {
      one->Draw(list);
    } catch (...) {
      WriteException(std::current_exception(), fmt::format("Can't draw {}", one->Owner().Path()));
    }
  }
}

}  // namespace

// `place` is the index that push_back is about to fill, so the size has to be read first.
Drawn::Drawn() : place(All().drawn.size()) {
  All().drawn.push_back(this);
}

Drawn::~Drawn() {
  auto& [drawn, gaps] = All();
  drawn[place] = nullptr;
  // Compacts once at least half of the entries are null. Of 10 entries, the first four removals
  // just leave gaps, and the fifth closes them all.
  if (++gaps * 2 < drawn.size()) return;
  std::erase(drawn, nullptr);
  // Erasing moves the entries, so each needs its new index, or a later destructor would clear the
  // wrong one.
  for (size_t i = 0; i < drawn.size(); ++i) drawn[i]->place = i;
  gaps = 0;
}

float Drawn::Gone(const DrawList& list) {
  // The optional tells "not looked up yet" from "looked up, but there is none", so the search
  // upwards happens only once.
  if (!vanishing) vanishing = Owner().GetAbove<Vanishing>();
  Vanishing* thing = vanishing->Get();
  return thing ? thing->Gone(list) : 0;
}

float Drawn::Sunk(const DrawList& list) {
  if (!onWall) onWall = Owner().GetAbove<OnWall>();
  OnWall* thing = onWall->Get();
  return thing ? thing->Sunk(list) : 0;
}

bool ShowScenes(DrawList& list) {
  const CameraView* camera = CameraView::Main();
  if (!camera) return false;
  list.Clear();
  list.camera = camera->View();
  list.focus = camera->focus;
  list.toSecondFocus = camera->toSecondFocus;
  list.light = SceneLightView::Now();
  DrawWhere(list, [](const Object& object) { return !Booth::Holds(object); });
  DebugLines::Draw(list);
  return true;
}

void DrawBelow(const Object& root, DrawList& list) {
  DrawWhere(list, [&](const Object& object) { return object.IsWithin(root); });
}

void RegisterRender() {
  Register<Booth, CameraView, FloorWave, LampFlash, LampView, MarkView, ModelView, OnWall, Particles, SceneLightView,
           SpriteView, StoneView, Vanishing>();
}

}  // namespace engine
