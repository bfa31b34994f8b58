#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/World.h"

namespace engine {

// Finds what the game ships with by its path below a content folder, without ending, upper and lower case alike:
// content/templates/Prefabs/Level/Portal.xml is the template "prefabs/level/portal".
class Assets {
 public:
  // A later folder adds to the earlier ones; it may not hold the same path again.
  explicit Assets(std::vector<std::filesystem::path> contentFolders);
  ~Assets();

  // Asked for twice it is the same object, never active, and stays for the run. None if there is no such template;
  // an error if it cannot be read.
  Object* Template(std::string_view path);
  std::vector<std::string> TemplatesBelow(std::string_view folder) const;  // sorted

  bool HasScene(std::string_view name) const;
  void BuildScene(std::string_view name, Scene& scene);
  std::vector<std::string> SceneNames() const;

  void Serve(World& world);  // the world's scenes come from here

 private:
  using Files = std::map<std::string, std::filesystem::path, std::less<>>;

  Files templates, scenes;
  Scene made{"Templates", false};
  std::map<std::string, Object*, std::less<>> known;
};

}  // namespace engine
