/*
 * Loads the templates that share a label: it looks up their paths, loads each one and collects
 * them in `loaded`. `ValueOf` turns a failed step into an exception and is called once the
 * operation has been awaited. Each call clears `loaded`, so the caller must take the templates out
 * before the next one.
 */
#include "game/run/pools/LocationPool.h"

#include <fmt/format.h>

#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/assets/Templates.h"

namespace run {

namespace {

template <class T>
const T& ValueOf(const engine::Operation<T>& operation, std::string_view what) {
  if (operation.Failed())
    throw std::runtime_error(fmt::format("Could not load {}. \nMsg: {}", what, operation.Error()));
  return operation.Value();
}

}  // namespace

engine::Random& LocationPool::Random() {
  return app::App::Game().gameRnd;
}

engine::Routine LocationPool::LoadTemplates(std::string label, std::string kind, std::string description) {
  loaded.clear();
  auto& templates = app::App::Service<assets::Templates>();
  const auto lookup = templates.Locate(label);
  co_await lookup;
  const std::vector<std::string> paths = ValueOf(lookup, kind);
  if (paths.empty()) throw std::runtime_error("The location lookup returned invalid locations for " + description);

  std::vector<engine::Operation<engine::Ref<engine::Object>>> loads;
  // All loads are requested before the first is awaited, so none has to wait for its turn.
  // `loaded` still follows the order of the paths.
  for (const std::string& path : paths) loads.push_back(templates.LoadAt(path));
  for (size_t i = 0; i < paths.size(); ++i) {
    co_await loads[i];
    auto& loadedTemplate = ValueOf(loads[i], "asset")->Need<assets::PoolableBehaviour>();
    loadedTemplate.resourcePath = paths[i];
    loaded.push_back(loadedTemplate);
  }
}

}  // namespace run
