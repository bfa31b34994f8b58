#pragma once
#include "game/config/StuffStorage.h"
#include "game/loading/Module.h"

namespace config {

// The startup step that loads the tables. They are never unloaded.
class StuffModule : public loading::DefaultModule {
 public:
  StuffModule(float loadingWeight, StuffStorage& storage);

  void LoadModule() override;
  void UnloadModule() override;

 private:
  StuffStorage& storage;
  engine::Listener listener;
};

}  // namespace config
