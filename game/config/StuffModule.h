#pragma once
#include "game/config/StuffStorage.h"
#include "game/loading/Module.h"

namespace config {

// The startup step that loads the tables
class StuffModule : public loading::DefaultModule {
 public:
  StuffModule(float loadingWeight, StuffStorage& storage);

  void LoadModule() override;

 private:
  StuffStorage& storage;
  engine::Listener listener;
};

}  // namespace config
