/*
 * Finds templates by path and makes sleeping copies of players and companions from them. A failed
 * lookup ends in an exception rather than null, and the typed Load builds on the untyped one here,
 * adding a check for the component. The pools of the current location are only referred to, and
 * have to be set from outside.
 */
#include "game/assets/ResourceManager.h"

#include <fmt/format.h>

#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "engine/scene/Instantiate.h"
#include "game/assets/LocationLocalPool.h"
#include "game/assets/MonstersLocalPool.h"
#include "game/creatures/Companion.h"
#include "game/creatures/Player.h"
#include "game/creatures/Wardrobe.h"
#include "game/world/PropsThemes.h"

namespace assets {

NullOrEmptyPathException::NullOrEmptyPathException(std::string_view path)
    : std::invalid_argument(fmt::format("Path you trying to find is null or empty \"{}\"", path)) {}

ResourceNotFoundException::ResourceNotFoundException(std::string_view kind, std::string_view path)
    : std::runtime_error(fmt::format("Resource of type {} not found in \"{}\"", kind, path)) {}

ResourceManager::ResourceManager(engine::Assets& assets)
    : assets(assets), wardrobe(std::make_unique<creatures::Wardrobe>()) {}
// Defined here because the unique_ptr needs the complete Wardrobe to delete it, and the header
// only declares that class.
ResourceManager::~ResourceManager() = default;

engine::Object& ResourceManager::Load(std::string_view path) {
  // An empty path gets its own exception, so a path that was never filled in can be told from one
  // without a template.
  if (path.empty()) throw NullOrEmptyPathException(path);
  if (engine::Object* found = assets.Template(path)) return *found;
  throw ResourceNotFoundException(engine::FullTypeName<engine::Object>(), path);
}

std::shared_ptr<const world::PropsThemes> ResourceManager::LoadPropsThemes() {
  // The file is read and parsed on each call, so callers should keep the result.
  const std::string text = engine::Files(engine::ContentFolder()).Read("settings/PropsThemes.json");
  return std::make_shared<const world::PropsThemes>(engine::FromJson<world::PropsThemes>(text));
}

template <class T>
T& ResourceManager::Sleeping(const std::string& path) {
  // Load throws if the template lacks the component, before anything is copied. The copy is
  // switched off within Instantiate, so callers must activate it themselves.
  return engine::Instantiate(Load<T>(path).Owner(), nullptr, [](engine::Object& copy) { copy.SetActive(false); })
      .template Need<T>();
}

creatures::Player& ResourceManager::GetPlayer(config::PlayerClass playerClass, std::string_view playerId) {
  return Sleeping<creatures::Player>(fmt::format("Prefabs/Players/Bases/{}/{}", engine::NameOf(playerClass), playerId));
}
creatures::Companion& ResourceManager::GetCompanion(std::string_view companionId) {
  return Sleeping<creatures::Companion>(fmt::format("Prefabs/Companions/{}", companionId));
}

assets::LocationLocalPool& ResourceManager::LocationLocalPool() const {
  return *locationLocalPool;
}

void ResourceManager::SetLocationLocalPool(assets::LocationLocalPool* pool) {
  locationLocalPool = pool;
}

assets::MonstersLocalPool* ResourceManager::MonstersLocalPool() const {
  // May be null, so callers have to check it, unlike the reference that LocationLocalPool returns.
  return monstersLocalPool.Get();
}

void ResourceManager::SetMonstersLocalPool(assets::MonstersLocalPool* pool) {
  monstersLocalPool = pool;
}

}  // namespace assets
