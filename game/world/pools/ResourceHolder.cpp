/*
 * Turns an address into templates: it looks up the locations, requests them all, then collects
 * them in the order of the lookup. A failed operation or an empty lookup ends the routine with an
 * exception.
 */
#include "game/world/pools/ResourceHolder.h"

#include <fmt/format.h>

#include "game/assets/ResourceManager.h"

namespace world {

namespace {

template <class T>
const T& ValueOf(const engine::Operation<T>& operation, std::string_view what) {
  if (operation.Failed())
    throw std::runtime_error(fmt::format("Could not load {}. \nMsg: {}", what, operation.Error()));
  return operation.Value();
}

}  // namespace

// Needs Init first, as it uses `context`. The strings are taken by value so that they survive each
// co_await.
engine::Routine ResourceHolder::LoadTemplates(std::string address, std::string kind, std::string description) {
  loaded.clear();
  const auto locations = context->resources.Locate(address);
  co_await locations;
  const std::vector<std::string> found = ValueOf(locations, kind);
  if (found.empty()) throw std::runtime_error("The location lookup returned invalid locations for " + description);

  std::vector<engine::Operation<engine::Ref<engine::Object>>> loads;
  // Everything is requested before the first wait, so the loads can overlap.
  for (const std::string& location : found) loads.push_back(context->resources.LoadAt(location));
  for (size_t i = 0; i < found.size(); ++i) {
    co_await loads[i];
    auto& original = ValueOf(loads[i], "asset")->Need<assets::PoolableBehaviour>();
    original.resourcePath = found[i];
    loaded.push_back(original);
  }
}

}  // namespace world
