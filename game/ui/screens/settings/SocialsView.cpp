/*
 * Lists the community pages from the service settings as links and opens a page when its link is
 * clicked. HasPages and Refresh both ask Pages, which reads the settings anew at each call, so
 * they go by the same source.
 */
#include "game/ui/screens/settings/SocialsView.h"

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

// The link has to sit somewhere below a GuiManager, which is looked up among the ancestors at each
// click.
void CommunityLink::OnPointerClick(const engine::PointerEvent&) {
  ShowPage(*Owner().GetInAncestors<GuiManager>(), address);
}

bool SocialsView::HasPages() {
  return !Pages().empty();
}

void SocialsView::Describe(engine::Description<SocialsView>& d) {
  FIELDS(page);
}

void SocialsView::Refresh() {
  ShowEach(page, Pages(),
           [](CommunityLink& link, Page attributes) { link.Show(attributes["name"], attributes["address"]); });
}

}  // namespace ui
