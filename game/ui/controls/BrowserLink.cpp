/*
 * Opens a legal document or the FAQ when its link is clicked. A click picks the target from
 * `document`: the FAQ goes through `Questions`, which may write a copy with a support link, while
 * the other two take their link from the latest privacy policy row. Files and web pages go to the
 * system separately, but both fall back on the same notice with the address.
 */
#include "game/ui/controls/BrowserLink.h"

#include <fmt/format.h>

#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"
#include "engine/data/Content.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Localisation.h"
#include "engine/data/ServiceSettings.h"
#include "engine/input/Application.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/config/Tables.h"
#include "game/config/TaskRecords.h"
#include "game/foundation/Log.h"
#include "game/model/account/SavedGame.h"
#include "game/presentation/texts/Localisation.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

static void ShowAddress(GuiManager& gui, const std::string& page) {
  gui.ShowNotice(engine::Translate("uilabel_no_browser", page), "uilabel_no_browser_title");
}

void ShowPage(GuiManager& gui, const std::string& address) {
  if (!engine::Application::OpenWebPage(address)) ShowAddress(gui, address);
}

static void ShowFile(GuiManager& gui, const std::filesystem::path& file) {
  // The path is made absolute so that the notice, if it comes to that, names a place the player
  // can find.
  if (!engine::Application::OpenFile(file)) ShowAddress(gui, absolute(file).string());
}

void BrowserLink::Describe(engine::Description<BrowserLink>& d) {
  FIELDS(document);
}

// The documents in the player's language.
static std::filesystem::path DocumentFolder() {
  return engine::ContentFolder() / "documents" / app::App::Service<presentation::Localisation>().CurrentLanguage();
}

// Without a support address, the shipped file is opened as it is. Otherwise a copy with the link
// appended is written to the save folder, anew on each call, so it follows the current language
// and address.
std::filesystem::path BrowserLink::Questions() {
  constexpr const char* name = "questions.html";
  const std::filesystem::path folder = DocumentFolder();
  const std::string support = app::App::Service<engine::ServiceSettings>().Get("Support", "address");
  if (support.empty()) return engine::ContentFile(folder / name);

  // The page is saved in another folder, so its relative links must become absolute.
  const std::string documents = "file://" + absolute(folder.parent_path()).string();
  const std::string page = engine::Replaced(engine::ReadContent(folder / name), "../", documents + "/");
  const std::string link = engine::Translate("uilabel_support_write");
  const engine::Files saveFolder(app::App::SavedGame().Folder());
  saveFolder.Replace(name, fmt::format("{}<p><a href=\"{}\">{}</a></p>\n", page, support, link));
  return saveFolder.Folder() / name;
}

void BrowserLink::OnPointerClick(const engine::PointerEvent&) {
  auto& gui = *Owner().GetInAncestors<GuiManager>();
  if (document == Document::Questions) return ShowFile(gui, Questions());
  const config::PrivacyPolicyRow& documents = app::App::Service<config::Tables>().GetLatestPrivacyPolicy();
  // Questions has already returned above, so whatever isn't Terms is Privacy here.
  const std::string& link = document == Document::Terms ? documents.TermsLink : documents.PolicyLink;
  if (link.empty()) return LOG_ERROR("The link to {} is empty", engine::NameOf(document));
  const auto localFile = engine::ContentFile(DocumentFolder() / link);
  // A link with a slash counts as a web address. A bare name such as "terms.html" is opened as a
  // file only if the folder of the current language has it; otherwise it goes to the browser too.
  const bool isLocal = link.find('/') == std::string::npos && exists(localFile);
  if (isLocal)
    ShowFile(gui, localFile);
  else
    ShowPage(gui, link);
}

}  // namespace ui
