#include "engine/render/Drawn.h"

#include "engine/core/Log.h"
#include "engine/render/CameraView.h"
#include "engine/render/LampView.h"
#include "engine/render/MarkView.h"
#include "engine/render/ModelView.h"
#include "engine/render/Particles.h"
#include "engine/render/SceneLightView.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

// In the order in which they were made; who is gone leaves a gap until the next picture.
std::vector<Drawn*> all;

}  // namespace

Drawn::Drawn() : place(all.size()) {
  all.push_back(this);
}

Drawn::~Drawn() {
  all[place] = nullptr;
}

bool ShowScenes(DrawList& list) {
  const CameraView* camera = CameraView::Main();
  if (!camera) return false;
  list.Clear();
  list.camera = camera->View();
  list.focus = camera->focus;
  list.light = SceneLightView::Now();
  for (Drawn* one : all) {
    if (one && one->Running()) one->Draw(list);
  }
  return true;
}

void RegisterRender() {
  Register<CameraView, LampView, MarkView, ModelView, Particles, SceneLightView, SpriteView>();
}

}  // namespace engine
