/*
 * Builds the texts of the loading exceptions, and keeps names from them in fields, so that a
 * handler needn't parse `what()`. In each constructor the base class comes first, so the text is
 * formatted before the parameters are moved into the fields.
 */
#include "game/loading/Exceptions.h"

#include <fmt/format.h>

#include "engine/core/TypeName.h"

namespace loading {

LoadingPipelineException::LoadingPipelineException(const std::type_info& module, std::string status)
    : std::runtime_error(fmt::format("The module of type \"{}\" {}", engine::FullTypeName(module), status)),
      Module(engine::FullTypeName(module)),
      Status(std::move(status)) {}

LoadingPipelineException::LoadingPipelineException(std::string module, std::string status)
    : std::runtime_error(fmt::format("The module \"{}\" {}", module, status)),
      Module(std::move(module)),
      Status(std::move(status)) {}

// The text names the required module first, although it is the second argument: ("A", "B") gives
// `Module "B" must be loaded before "A"`.
LoadingOrderException::LoadingOrderException(std::string targetModule, std::string requiredModule)
    : std::runtime_error(fmt::format("Module \"{}\" must be loaded before \"{}\"", requiredModule, targetModule)),
      TargetModule(std::move(targetModule)),
      RequiredModule(std::move(requiredModule)) {}

SceneNotFoundException::SceneNotFoundException(std::string sceneName)
    : std::invalid_argument(fmt::format("Scene with name \"{}\" not found", sceneName)),
      SceneName(std::move(sceneName)) {}

// `parentName` appears only in the text; no field keeps it.
PrefabNotFoundException::PrefabNotFoundException(std::string prefabName, const std::string& parentName)
    : std::invalid_argument(fmt::format("Prefab with name \"{}\" not found in \"{}\"", prefabName, parentName)),
      PrefabName(std::move(prefabName)) {}

// The type is copied into a string, so the exception may outlive the view.
ComponentNotFoundException::ComponentNotFoundException(std::string prefabName, std::string_view componentType)
    : std::runtime_error(fmt::format("Component of type \"{}\" not found in \"{}\"", componentType, prefabName)),
      PrefabName(std::move(prefabName)),
      ComponentType(componentType) {}

}  // namespace loading
