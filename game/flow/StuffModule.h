#pragma once
#include "game/config/StuffStorage.h"
#include "game/loading/Module.h"

namespace flow {

// The startup step that loads the tables
class StuffModule : public loading::DefaultModule {
 public:
  StuffModule(float loadingWeight, config::StuffStorage& storage);

  void LoadModule() override;

 private:
  config::StuffStorage& storage;
  engine::Listener listener;
};

}  // namespace flow
