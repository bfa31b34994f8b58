#include "game/ui/controls/BrowserLink.h"

#include "engine/data/Folders.h"
#include "engine/input/Application.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/config/StuffStorage.h"
#include "game/presentation/texts/LocalizationModel.h"

namespace ui {

void BrowserLink::Describe(engine::Description<BrowserLink>& d) {
  d.Field("paper", &BrowserLink::paper);
}

void BrowserLink::OnPointerClick(const engine::PointerEvent&) {
  const config::PrivacyPolicyMap& papers = app::App::Service<config::StuffStorage>().GetLatestPrivacyPolicy();
  const std::string& link = paper == Paper::Terms ? papers.TermsLink : papers.PolicyLink;
  const auto ours = engine::ContentFolder() / "papers" /
                    app::App::Service<presentation::LocalizationModel>().CurrentLanguage() /
                    std::filesystem::path(link).filename();
  exists(ours) ? engine::Application::ShowFile(ours) : engine::Application::ShowPage(link);
}

}  // namespace ui
