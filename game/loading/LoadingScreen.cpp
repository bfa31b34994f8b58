#include "game/loading/LoadingScreen.h"

#include "engine/scene/Description.h"

namespace loading {

void LoadingScreen::Describe(engine::Description<LoadingScreen>& d) {
  FIELDS(progressBar, messageLabel);
}

void LoadingScreen::OnCreate() {
  // The screen already covers the frame in which loading starts. But in the frame in which it ends, the screen stays,
  // because what it covers may not be complete before the next one.
  Listen(LoadingQueue::Instance().onStarted, [this] { Refresh(); });
}

void LoadingScreen::Refresh() {
  const LoadingQueue& queue = LoadingQueue::Instance();
  Owner().Need<engine::Canvas>().SetEnabled(queue.IsLoading());
  if (!queue.IsLoading()) return;
  progressBar->SetAmount(queue.Progress());
  messageLabel->SetText(queue.Text());
}

}  // namespace loading
