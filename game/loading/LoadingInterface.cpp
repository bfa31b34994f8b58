/*
 * Follows one module at a time through its start, complete and failed events, which switch
 * `isEnabled`. While that is set, `OnUpdate` copies the module's progress and message to the bar
 * and the label. Otherwise, it disables the canvas.
 */
#include "game/loading/LoadingInterface.h"

#include "engine/core/PerWorld.h"
#include "engine/scene/Description.h"

namespace loading {

namespace {

engine::PerWorld<engine::Ref<LoadingInterface>> lastShown;

}

// False until an interface has been shown in this world.
bool LoadingInterface::IsShown() {
  return *lastShown && (*lastShown)->isEnabled;
}

void LoadingInterface::Describe(engine::Description<LoadingInterface>& d) {
  OPTIONAL_FIELDS(progressBar, messageLabel);
}

void LoadingInterface::OnCreate() {
  canvas = Owner().Get<engine::Canvas>();
  // If `Show` has run before this, the canvas catches up here.
  if (canvas) canvas->SetEnabled(isEnabled);
}

void LoadingInterface::AttachModule(std::shared_ptr<ILoadableGameModule> newModule) {
  if (!newModule) throw engine::MissingObject("Can't attach a null module to the loading interface");
  if (newModule == module) return;
  DetachModule();
  module = std::move(newModule);
  start = module->OnLoadingStart.Connect([this] { Show(); });
  complete = module->OnLoadingComplete.Connect([this] { Hide(); });
  failed = module->OnLoadingFailed.Connect([this] { Hide(); });
  // A module that is already loading has raised its start event before the connection was made.
  if (module->IsLoading()) Show();
}

void LoadingInterface::DetachModule() {
  if (!module) return;
  start.Disconnect();
  complete.Disconnect();
  failed.Disconnect();
  module = nullptr;
  if (isEnabled) Hide();
}

void LoadingInterface::Show() {
  isEnabled = true;
  *lastShown = *this;
  if (canvas) canvas->SetEnabled(true);
  OnUpdate();  // otherwise, it would show the end of the last load for a frame
}

// The next update hides the canvas: in this frame, what it covers may not be complete yet.
void LoadingInterface::Hide() {
  isEnabled = false;
}

void LoadingInterface::OnUpdate() {
  // This check must come first: after `DetachModule`, there is no module to ask for its progress.
  if (!isEnabled) {
    if (canvas) canvas->SetEnabled(false);
    return;
  }
  if (progressBar) progressBar->SetAmount(module->LoadingProgress());
  if (messageLabel) messageLabel->SetText(module->LoadingMessage());
}

}  // namespace loading
