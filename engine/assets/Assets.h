#pragma once
#include <deque>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Addresses.h"
#include "engine/assets/ObjectReader.h"
#include "engine/scene/World.h"

namespace engine {

// Finds what the game ships with by its path below a content folder, without ending, upper and lower case alike:
// content/templates/Prefabs/Level/Portal.xml is the template "prefabs/level/portal".
class Assets {
 public:
  // A later folder adds to the earlier ones; it may not hold the same path again.
  explicit Assets(std::vector<std::filesystem::path> contentFolders);
  ~Assets();

  // Asked for twice it is the same object, never active, and stays until it is forgotten. None if there is no such
  // template; an error if it cannot be read.
  Object* Template(std::string_view path);
  void Forget(std::string_view folder);  // frees its templates; who asks for one again waits until it is read
  std::vector<std::string> TemplatesBelow(std::string_view folder) const;  // sorted

  // By address, answered in a later frame. First the own addresses of all that a key stands for, none for an unknown
  // one; then the template of each. Many can be asked for at once; a few are read in each frame.
  Operation<std::vector<std::string>> Locate(std::string key) const;
  Operation<Ref<Object>> Load(std::string address);

  // Templates that are written in another way than objects are: those in a folder of the content, by their ending.
  using Reader = std::function<void(const std::filesystem::path& file, Scene& scene, const FindTemplate& findTemplate)>;
  void AddKind(const std::string& folder, const std::string& ending, Reader reader);

  bool HasScene(std::string_view name) const;
  void BuildScene(std::string_view name, Scene& scene);
  std::vector<std::string> SceneNames() const;

  void Serve(World& world);  // the world's scenes come from here

  // Other content counts than before. An error, and nothing changes, if that doesn't go together. What was read already
  // stays as it is.
  void FindAnew();

 private:
  using Files = std::map<std::string, std::filesystem::path, std::less<>>;
  struct Asked {
    std::string address;
    Operation<Ref<Object>> answer;
  };

  void ReadAsked();

  const std::vector<std::filesystem::path> contentFolders;
  Files templates, scenes;                                 // where they were shipped
  std::vector<std::pair<std::string, std::string>> kinds;  // their folders and endings
  std::map<std::string, Reader, std::less<>> readers;      // by the ending of the file
  const FindTemplate findTemplate = [this](std::string_view path) { return Template(path); };
  Addresses addresses;
  std::deque<Asked> asked;
  Scene made{"Templates", false};
  std::map<std::string, Object*, std::less<>> known;
};

}  // namespace engine
