#pragma once
#include "game/config/StuffStorage.h"
#include "game/loading/Module.h"

namespace config {

// The step of the start that loads the tables. They stay for the whole run.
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
