#pragma once
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/assets/Assets.h"
#include "game/assets/ResourcePool.h"
#include "game/config/PlayerClass.h"

namespace creatures {
class Companion;
class Player;
class Wardrobe;
}  // namespace creatures
namespace world {
struct PropsThemes;
}

namespace assets {

class LocationLocalPool;
class MonstersLocalPool;

class NullOrEmptyPathException : public std::invalid_argument {
 public:
  explicit NullOrEmptyPathException(std::string_view path);
};

class ResourceNotFoundException : public std::runtime_error {
 public:
  explicit ResourceNotFoundException(const std::string& message) : std::runtime_error(message) {}
  ResourceNotFoundException(std::string_view kind, std::string_view path);
};

// Where the game gets its templates from.
class ResourceManager {
 public:
  explicit ResourceManager(engine::Assets& assets);
  ~ResourceManager();

  // The template itself, by its path in the content; of the kind of component that it must carry.
  engine::Object& Load(std::string_view path);
  template <class T>
  T& Load(std::string_view path);
  // Copies of templates that are used again and again.
  template <class T>
  T* GetFromPool(std::string_view path) {
    return pool.Get<T>(path);
  }
  void PutToPool(world::PoolableBehaviour& used) { pool.Put(used); }
  void Preload(std::string_view path, int number = 0) { pool.Preload(path, number); }

  // By address, answered in a later frame: what a key stands for, and the template of one address.
  engine::Operation<std::vector<std::string>> Locate(std::string key) const { return assets.Locate(std::move(key)); }
  engine::Operation<engine::Ref<engine::Object>> LoadAt(std::string address) { return assets.Load(std::move(address)); }

  std::vector<std::string> PathsBelow(std::string_view folder) const { return assets.TemplatesBelow(folder); }

  static std::shared_ptr<const world::PropsThemes> LoadPropsThemes();
  // New ones, still inactive.
  creatures::Player& GetPlayer(config::PlayerClass playerClass, std::string_view playerId);
  creatures::Companion& GetCompanion(std::string_view companionId);
  creatures::Wardrobe& Wardrobe() { return *wardrobe; }

  // What the loaded location consists of; an error before the first one is loaded.
  assets::LocationLocalPool& LocationLocalPool() const;
  void SetLocationLocalPool(assets::LocationLocalPool* pool);
  assets::MonstersLocalPool* MonstersLocalPool() const;  // none in a location without monsters
  void SetMonstersLocalPool(assets::MonstersLocalPool* pool);

 private:
  template <class T>
  T& Sleeping(const std::string& path);

  engine::Assets& assets;
  ResourcePool pool{assets};
  std::unique_ptr<creatures::Wardrobe> wardrobe;
  engine::Ref<assets::LocationLocalPool> locationLocalPool;
  engine::Ref<assets::MonstersLocalPool> monstersLocalPool;
};

template <class T>
T& ResourceManager::Load(std::string_view path) {
  if (T* found = Load(path).template Get<T>()) return *found;
  throw ResourceNotFoundException(engine::FullTypeName<T>(), path);
}

}  // namespace assets
