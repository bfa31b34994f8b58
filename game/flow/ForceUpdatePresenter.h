#pragma once
#include "engine/scene/Component.h"
#include "game/app/AppContext.h"

namespace flow {

// Stands in the scenes of a game that cannot start: nobody says whether it may, or it is too old.
class ForceUpdatePresenter : public engine::Component, public app::NeedsAppContext {
 public:
  static void Describe(engine::Description<ForceUpdatePresenter>& d);
  void Init(app::AppContext& context) override;
  void OnCreate() override;

  void AskAgain();
  void GoToStore();

 private:
  engine::Ref<engine::Object> goToStoreButton;  // only where services.xml names a page to go to
  std::string storePage;
};

}  // namespace flow
