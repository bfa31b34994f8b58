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

// Finds scenes and templates by their path in a content folder. Paths are case-insensitive and have no extension:
// content/templates/Prefabs/Level/Portal.xml is the template "prefabs/level/portal".
class Assets {
 public:
  // Later folders add to earlier ones, but must not contain the same paths.
  explicit Assets(std::vector<std::filesystem::path> contentFolders);
  ~Assets();

  // Returns the same object each time, which is never active and stays valid until UnloadTemplates. Null if there is no
  // such template; throws if it can't be read.
  Object* Template(std::string_view path);
  // Both concern all templates whose path starts like this. So "props/lamp" also means "props/lamp_2", and "props/" is
  // a whole folder.
  void UnloadTemplates(std::string_view prefix);                        // they are read again when next requested
  std::vector<std::string> TemplatesIn(std::string_view prefix) const;  // sorted

  // Templates can also be loaded by their address (see Addresses). Load completes in a later frame: any number of loads
  // can be pending, of which a few are processed per frame. Locate finds the addresses of all templates with a label.
  // It also accepts an address, and then returns just that. The result is empty if it is neither.
  Operation<std::vector<std::string>> Locate(std::string labelOrAddress) const;
  Operation<Ref<Object>> Load(std::string address);

  // Adds a file format for templates: `reader` reads all files in this content folder with this extension. Unlike those
  // in "templates", their paths start with the name of the folder.
  using Reader = std::function<void(const std::filesystem::path& file, Scene& scene, const FindTemplate& findTemplate)>;
  void AddFormat(const std::string& folder, const std::string& extension, Reader reader);

  void BuildScene(std::string_view name, Scene& scene);
  std::vector<std::string> SceneNames() const;

  void ProvideScenesTo(World& world);  // makes the world load its scenes from here

  // Searches for files again after the content has changed. If the new content is inconsistent, this throws and changes
  // nothing. Templates that are already loaded stay as they are.
  void Rescan();

 private:
  using Files = std::map<std::string, std::filesystem::path, std::less<>>;
  struct PendingLoad {
    std::string address;
    Operation<Ref<Object>> operation;
  };

  void ReadPending();

  const std::vector<std::filesystem::path> contentFolders;
  // By path. These are the files that were installed with the game. An update may have been downloaded since then, so
  // pass them to ContentFile before reading them.
  Files templates, scenes;
  std::vector<std::pair<std::string, std::string>> formats;  // folder and extension
  std::map<std::string, Reader, std::less<>> readers;        // by file extension
  const FindTemplate findTemplate = [this](std::string_view path) { return Template(path); };
  Addresses addresses;
  std::deque<PendingLoad> pendingLoads;
  Scene templateScene{"Templates"};                    // never awake, so that templates aren't active
  std::map<std::string, Object*, std::less<>> loaded;  // templates by path; null while one is being read
};

}  // namespace engine
