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
//       <change name="Smoke" active="false"/>                   changes an object of the copy
//       <object name="Ash"/>                                    adds an object to it
//     </object>
//   </object>
// Inside a copy, <change> fails if there is no object of that name, and <object> fails if there is one. A component
// changes the existing component of its class, or is added if there is none.
//
// A field that refers to another object or its component contains the path to it: title="Content/Title". If it is left
// out, `title` refers to the nearest object below that is called "Title".
//
// A scene file contains any number of objects in <scene>. Errors include the file name and line number. The scene must
// not be awake yet, so that no component runs before the whole file has been read.
void ReadObjects(const std::filesystem::path& file, Scene& scene, const FindTemplate& findTemplate);

}  // namespace engine
