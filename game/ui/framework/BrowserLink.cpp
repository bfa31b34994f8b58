/*
 * Opens `url` on each click, with whatever value the description or the last SetUrl() gave it.
 */
#include "game/ui/framework/BrowserLink.h"

#include "engine/input/Application.h"
#include "engine/scene/Description.h"

namespace ui {

void BrowserLink::Describe(engine::Description<BrowserLink>& d) {
  d.Field("url", &BrowserLink::url);
}

void BrowserLink::OnPointerClick(const engine::PointerEvent&) {
  engine::Application::ShowPage(url);
}

}  // namespace ui
