#pragma once
#include <filesystem>
#include <functional>
#include <string_view>

#include "engine/scene/Scene.h"

namespace engine {

using FindTemplate = std::function<const Object*(std::string_view path)>;

// Builds the objects that a file of content describes, in a sleeping scene:
//   <object name="Torch" position="0 2.1 0" rotation="0 90 0" scale="1.2" active="false">
//     <Lamp colour="#FF9A42" radius="7.5"/>                  a component: its attributes are its described fields
//     <object name="Flame" template="Prefabs/Effects/Fire"/> a copy of another template; what stands inside it
//   </object>                                                changes the copy's children and components by name
// A file of a scene holds any number of objects in <scene>. What cannot be read is an error with file and line.
void ReadObjects(const std::filesystem::path& file, Scene& scene, const FindTemplate& findTemplate);

}  // namespace engine
