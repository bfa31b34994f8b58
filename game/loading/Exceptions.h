#pragma once
#include <stdexcept>
#include <string>
#include <typeinfo>

// What can go wrong when modules and scenes are loaded. Most of these are mistakes in the game's code or content.
namespace loading {

// A module was used at the wrong time.
class LoadingPipelineException : public std::runtime_error {
 public:
  LoadingPipelineException(const std::type_info& module, std::string status);
  LoadingPipelineException(std::string module, std::string status);

  std::string Module;
  std::string Status;  // "is already loading", "has no modules"
};

class LoadingOrderException : public std::runtime_error {
 public:
  LoadingOrderException(std::string targetModule, std::string requiredModule);

  std::string TargetModule;
  std::string RequiredModule;
};

class SceneNotFoundException : public std::invalid_argument {
 public:
  explicit SceneNotFoundException(std::string sceneName);
  std::string SceneName;
};

class PrefabNotFoundException : public std::invalid_argument {
 public:
  PrefabNotFoundException(std::string prefabName, const std::string& parentName);
  std::string PrefabName;
};

class ComponentNotFoundException : public std::runtime_error {
 public:
  ComponentNotFoundException(std::string prefabName, std::string_view componentType);
  std::string PrefabName;
  std::string ComponentType;
};

}  // namespace loading
