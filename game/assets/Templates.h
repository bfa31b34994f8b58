#pragma once
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/assets/Assets.h"
#include "engine/scene/Instantiate.h"
#include "game/assets/TemplatePool.h"

namespace assets {

class NullOrEmptyPathException : public std::invalid_argument {
 public:
  explicit NullOrEmptyPathException(std::string_view path);
};

class TemplateNotFoundException : public std::runtime_error {
 public:
  explicit TemplateNotFoundException(const std::string& message) : std::runtime_error(message) {}
  TemplateNotFoundException(std::string_view kind, std::string_view path);
};

// The game's access to templates and to pooled copies of them.
class Templates {
 public:
  explicit Templates(engine::Assets& assets) : assets(assets) {}

  // Returns the template itself, by its path in the content. The second version returns the component of this type,
  // which the template must have.
  engine::Object& Load(std::string_view path);
  template <class T>
  T& Load(std::string_view path);
  // Pooled copies of templates.
  template <class T>
  T* GetFromPool(std::string_view path) {
    return pool.Get<T>(path);
  }
  void PutToPool(PoolableBehaviour& used) { pool.Put(used); }

  // Access by address, a short name such as "Monsters/boss_brine"; these complete in a later frame. `Locate` returns
  // the addresses for a key, which is a label or a single address. `LoadAt` returns the template at an address.
  engine::Operation<std::vector<std::string>> Locate(std::string key) const { return assets.Locate(std::move(key)); }
  engine::Operation<engine::Ref<engine::Object>> LoadAt(std::string address) { return assets.Load(std::move(address)); }

  void UnloadTemplates(std::string_view folder) { assets.UnloadTemplates(folder); }
  void Rescan() { assets.Rescan(); }

  std::vector<std::string> TemplatesIn(std::string_view folder) const { return assets.TemplatesIn(folder); }

  // Creates a copy of the template that is still inactive.
  template <class T>
  T& CreateInactive(std::string_view path);

 private:
  engine::Assets& assets;
  TemplatePool pool{assets};
};

template <class T>
T& Templates::Load(std::string_view path) {
  if (T* found = Load(path).template Get<T>()) return *found;
  throw TemplateNotFoundException(engine::FullTypeName<T>(), path);
}

template <class T>
T& Templates::CreateInactive(std::string_view path) {
  return engine::Instantiate(Load<T>(path).Owner(), nullptr, [](engine::Object& copy) { copy.SetActive(false); })
      .template Need<T>();
}

}  // namespace assets
