#pragma once
#include "engine/scene/Component.h"
#include "game/flow/AppContext.h"

namespace flow {

// For the scenes shown when the game can't start, because the server didn't answer or this version is too old.
class ForceUpdatePresenter : public engine::Component, public NeedsAppContext {
 public:
  static void Describe(engine::Description<ForceUpdatePresenter>& d);
  void Init(AppContext& context) override;
  void OnCreate() override;

  void AskAgain();
  void GoToStore();

 private:
  engine::Ref<engine::Object> goToStoreButton;  // hidden unless services.xml has a store page
  std::string storePage;
};

}  // namespace flow
