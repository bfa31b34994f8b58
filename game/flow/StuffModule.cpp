/*
 * Runs the loading of the tables as a loading step: the storage's signals become the module's
 * progress and its completion or failure.
 */
#include "game/flow/StuffModule.h"

#include "engine/data/Localisation.h"

namespace flow {

StuffModule::StuffModule(float loadingWeight, config::StuffStorage& storage)
    : DefaultModule(loadingWeight, engine::Translate("loading_messages_stuff")), storage(storage) {}

void StuffModule::LoadModule() {
  DefaultModule::LoadModule();
  listener.Listen(storage.OnLoadingFailed, [this](const std::string& error) {
    listener.StopListening();
    Fail(error);
  });
  listener.Listen(storage.OnLoaded, [this] {
    listener.StopListening();
    Complete();
  });
  listener.Listen(storage.OnProgressChanged, [this](float progress, int, int) { SetLoadingProgress(progress); });
  // Comes after the listeners, so that an outcome reported during this call isn't missed.
  storage.Load();
}

}  // namespace flow
