/*
 * Lets the player try to start again or open the store page. `Init` has to run before `OnCreate`,
 * which needs the address to decide whether the button is shown.
 */
#include "game/flow/ForceUpdatePresenter.h"

#include "engine/data/Localisation.h"
#include "engine/input/Application.h"
#include "engine/scene/Description.h"
#include "engine/scene/World.h"

namespace flow {

void ForceUpdatePresenter::Describe(engine::Description<ForceUpdatePresenter>& d) {
  OPTIONAL_FIELDS(goToStoreButton);
  FUNCTIONS(AskAgain, GoToStore);
}

void ForceUpdatePresenter::Init(AppContext& context) {
  storePage = context.services.Get("StorePage", "address");
}

void ForceUpdatePresenter::OnCreate() {
  // The button is an optional field, so a scene may lack it.
  if (goToStoreButton) goToStoreButton->SetActive(!storePage.empty());
}

void ForceUpdatePresenter::AskAgain() {
  engine::World::Current().ReplaceScenes("_LoaderScene");
}

void ForceUpdatePresenter::GoToStore() {
  // If no page can be opened, the message contains the address, so that the player can still use
  // it.
  if (!engine::Application::OpenWebPage(storePage))
    engine::Application::ShowErrorMessage(engine::Translate("uilabel_no_browser", storePage));
}

}  // namespace flow
