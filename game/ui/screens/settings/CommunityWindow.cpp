/*
 * Turns the "CommunityPage" entries of the service settings into a row of links. HasPages and
 * Refresh both read the entries anew through Pages, so neither relies on a stored list. Each link
 * keeps the address that Show gave it and passes it to ShowPage on a click.
 */
#include "game/ui/screens/settings/CommunityWindow.h"

#include "engine/data/ServiceSettings.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/ui/controls/BrowserLink.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

using Page = engine::ServiceSettings::Attributes;

static std::vector<Page> Pages() {
  return app::App::Service<engine::ServiceSettings>().All("CommunityPage");
}

void CommunityLink::Describe(engine::Description<CommunityLink>& d) {
  FIELDS(text);
}

void CommunityLink::Show(const std::string& name, std::string newAddress) {
  text->SetText(name);
  address = std::move(newAddress);
}

void CommunityLink::OnPointerClick(const engine::PointerEvent&) {
  // The link has to sit somewhere below a GuiManager, because the result is dereferenced at once.
  ShowPage(*Owner().GetInAncestors<GuiManager>(), address);
}

bool CommunityWindow::HasPages() {
  return !Pages().empty();
}

void CommunityWindow::Describe(engine::Description<CommunityWindow>& d) {
  FIELDS(page);
}

void CommunityWindow::Refresh() {
  ShowEach(page, Pages(),
           [](CommunityLink& link, Page attributes) { link.Show(attributes["name"], attributes["address"]); });
}

}  // namespace ui
