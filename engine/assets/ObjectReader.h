#pragma once
#include <filesystem>
#include <functional>
#include <string_view>

#include "engine/scene/Scene.h"

namespace engine {

using FindTemplate = std::function<const Object*(std::string_view path)>;

// Creates the objects described in a content file:
//   <object name="Torch" position="0 2.1 0" rotation="0 90 0" scale="1.2" active="false">
//     <LampView colour="#FF9A42" radius="7.5"/>                 a component; its attributes set the fields
//     <object name="Flame" template="Prefabs/Effects/Fire">     a copy of another template
//       <object name="Smoke" active="false"/>                   changes an object of the copy, or adds one
//     </object>
//   </object>
// In a copy, an object with a name that it already has changes that object, and so does a component with a class that
// the object already has. Everything else is added.
//
// A scene file contains any number of objects in <scene>. Errors include the file name and line number. The scene must
// not be awake yet. So all objects are inactive, and none of their components runs before the whole file was read.
void ReadObjects(const std::filesystem::path& file, Scene& scene, const FindTemplate& findTemplate);

}  // namespace engine
