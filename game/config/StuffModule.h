#pragma once
#include "game/app/Module.h"
#include "game/config/StuffStorage.h"

namespace config {

// The step of the start that loads the tables. They stay for the whole run.
class StuffModule : public app::DefaultModule {
 public:
  StuffModule(float loadingWeight, StuffStorage& storage);

  void LoadModule() override;
  void UnloadModule() override;

 private:
  StuffStorage& storage;
  engine::Listener listener;
};

}  // namespace config
