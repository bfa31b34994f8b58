#include "game/ui/controls/BrowserLink.h"

#include <fmt/format.h>

#include "engine/core/Enumeration.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Content.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Localisation.h"
#include "engine/data/ServiceSettings.h"
#include "engine/input/Application.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/config/StuffTables.h"
#include "game/model/account/Data.h"
#include "game/presentation/texts/LocalizationModel.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

static void SayWhere(GuiManager& gui, const std::string& page) {
  gui.ShowNotice(engine::Translate("uilabel_no_browser", page), "uilabel_no_browser_title");
}

void ShowPage(GuiManager& gui, const std::string& address) {
  if (!engine::Application::ShowPage(address)) SayWhere(gui, address);
}

static void ShowFile(GuiManager& gui, const std::filesystem::path& file) {
  if (!engine::Application::ShowFile(file)) SayWhere(gui, absolute(file).string());
}

void BrowserLink::Describe(engine::Description<BrowserLink>& d) {
  FIELDS(paper);
}

// The documents in the player's language.
static std::filesystem::path PaperFolder() {
  return engine::ContentFolder() / "papers" / app::App::Service<presentation::LocalizationModel>().CurrentLanguage();
}

std::filesystem::path BrowserLink::Questions() {
  constexpr const char* name = "questions.html";
  const std::filesystem::path folder = PaperFolder();
  const std::string support = app::App::Service<engine::ServiceSettings>().Get("Support", "address");
  if (support.empty()) return engine::ContentFile(folder / name);

  const std::string papers = "file://" + absolute(folder.parent_path()).string();
  const std::string page = engine::Replaced(engine::ReadContent(folder / name), "../", papers + "/");
  const std::string link = engine::Translate("uilabel_support_write");
  const engine::Files own(app::App::Data().Folder());
  own.Replace(name, fmt::format("{}<p><a href=\"{}\">{}</a></p>\n", page, support, link));
  return own.Folder() / name;
}

void BrowserLink::OnPointerClick(const engine::PointerEvent&) {
  auto& gui = *Owner().GetAbove<GuiManager>();
  if (paper == Paper::Questions) return ShowFile(gui, Questions());
  const config::PrivacyPolicyMap& papers = app::App::Service<config::StuffTables>().GetLatestPrivacyPolicy();
  const std::string& link = paper == Paper::Terms ? papers.TermsLink : papers.PolicyLink;
  if (link.empty())
    return engine::WriteLog(engine::LogKind::Error, fmt::format("The link to {} is empty", engine::NameOf(paper)));
  const auto ours = engine::ContentFile(PaperFolder() / link);
  const bool ships = link.find('/') == std::string::npos && exists(ours);
  ships ? ShowFile(gui, ours) : ShowPage(gui, link);
}

}  // namespace ui
