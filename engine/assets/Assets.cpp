/*
 * Indexes the template and scene files of the content folders and builds objects from them on
 * demand. Paths are kept in lower case, so lookups ignore case. Template reads a file when it is
 * first needed and keeps the result in `loaded`. Load only queues an address; ReadPending later
 * resolves it through Addresses and Template, in small batches posted to the main thread.
 */
#include "engine/assets/Assets.h"

#include <fmt/format.h>

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/core/Text.h"
#include "engine/data/Content.h"
#include "engine/scene/Instantiate.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// The most loads that one call of ReadPending handles: ten waiting loads take three calls, with 4,
// 4 and 2.
constexpr int templatesPerFrame = 4;

using Files = std::map<std::string, fs::path, std::less<>>;

// Adds the files of a folder. Their paths in the game are relative to `root`, in lower case and without extension.
void Collect(const fs::path& folder, const fs::path& root, std::string_view extension, Files& files) {
  for (const fs::path& file : ContentFiles(folder)) {
    if (file.extension() != extension) continue;
    const std::string path = Lowered(file.lexically_relative(root).replace_extension().generic_string());
    if (auto [existing, isNew] = files.emplace(path, file); !isNew)
      throw std::runtime_error(fmt::format("{} and {} have the same path", existing->second.string(), file.string()));
  }
}

std::vector<std::string> PathsOf(const auto& files) {
  std::vector<std::string> paths;
  for (auto& [path, file] : files) paths.push_back(path);
  return paths;
}

}  // namespace

// All folders share one index, so two files with the same path throw even if they are in different
// folders.
Assets::Assets(std::vector<fs::path> folders) : contentFolders(std::move(folders)), readers{{".xml", ReadObjects}} {
  for (const fs::path& folder : contentFolders) {
    Collect(folder / "templates", folder / "templates", ".xml", templates);
    Collect(folder / "scenes", folder / "scenes", ".xml", scenes);
    addresses.Read(ContentFile(folder / "addresses.txt"));
  }
}

// Readers are chosen by extension alone, so adding an extension again replaces its reader for all
// folders. `formats` records the call for Rescan.
void Assets::AddFormat(const std::string& folder, const std::string& extension, Reader reader) {
  readers[extension] = std::move(reader);
  formats.emplace_back(folder, extension);
  // The paths are relative to the content folder, so they start with the name of this one.
  for (const fs::path& content : contentFolders) Collect(content / folder, content, extension, templates);
}

Assets::~Assets() = default;

// Returns null if there is no such file, and throws if reading it fails.
Object* Assets::Template(std::string_view anyCasePath) {
  const std::string path = Lowered(anyCasePath);
  if (auto found = loaded.find(path); found != loaded.end()) return found->second;
  auto file = templates.find(path);
  if (file == templates.end()) return nullptr;

  loaded.emplace(path, nullptr);  // a template that contains itself gets null instead of recursing forever
  try {
    // Built in a scene of its own, so that a broken file leaves nothing behind.
    Scene building("Building");
    readers.at(file->second.extension())(ContentFile(file->second), building, findTemplate);
    // The copy in templateScene outlives `building`, which is destroyed on return. Only the first
    // root becomes the template.
    return loaded[path] = &CopyInto(templateScene, *building.Roots().front());
  } catch (...) {
    // Without this, the null entry would stay, and later calls would return null instead of trying
    // the file again.
    loaded.erase(path);
    throw;
  }
}

void Assets::UnloadTemplates(std::string_view prefix) {
  for (const std::string& path : TemplatesIn(prefix)) {
    // A template that was never loaded gives an empty handle and is skipped.
    if (const auto unloaded = loaded.extract(path)) unloaded.mapped()->DestroyNow();
  }
}

std::vector<std::string> Assets::TemplatesIn(std::string_view prefix) const {
  const std::string start = Lowered(prefix);
  std::vector<std::string> paths = PathsOf(templates);
  // Compares text, not folders: "monsters/b" also matches "monsters/boss_brine".
  std::erase_if(paths, [&](const std::string& path) { return !path.starts_with(start); });
  return paths;
}

// Loading by address

Operation<std::vector<std::string>> Assets::Locate(std::string labelOrAddress) const {
  Operation<std::vector<std::string>> operation;
  // The lookup happens when the posted call runs, so this object must still exist then.
  MainThread::Post(
      [this, operation, key = std::move(labelOrAddress)]() mutable { operation.Succeed(addresses.Find(key)); });
  return operation;
}

Operation<Ref<Object>> Assets::Load(std::string address) {
  // Only a load that finds the queue empty posts the call, because ReadPending posts itself again
  // while any are left.
  if (pendingLoads.empty()) MainThread::Post([this] { ReadPending(); });
  return pendingLoads.emplace_back(std::move(address)).operation;
}

void Assets::ReadPending() {
  for (int i = 0; i < templatesPerFrame && !pendingLoads.empty(); ++i) {
    auto [address, operation] = std::move(pendingLoads.front());
    // Removed before anything can throw, so a failed load isn't repeated.
    pendingLoads.pop_front();
    try {
      const std::string& path = addresses.PathOf(address);
      Object* found = Template(path);
      if (!found) throw std::runtime_error(fmt::format("there is no template \"{}\"", path));
      operation.Succeed(found);
    } catch (...) {
      // The failure reaches only its own operation; the loop goes on with the next load.
      operation.Fail(MessageOf(std::current_exception()));
    }
  }
  if (!pendingLoads.empty()) MainThread::Post([this] { ReadPending(); });
}

// Scenes

void Assets::BuildScene(std::string_view name, Scene& scene) {
  auto file = scenes.find(Lowered(name));
  if (file == scenes.end()) throw std::invalid_argument(fmt::format("there is no scene \"{}\"", name));
  ReadObjects(ContentFile(file->second), scene, findTemplate);
}

std::vector<std::string> Assets::SceneNames() const {
  return PathsOf(scenes);
}

// Builds a complete new index before replacing the old one, so an exception while scanning leaves
// this object as it was. `loaded` isn't touched: templates read earlier are still returned with
// their old content.
void Assets::Rescan() {
  Assets rescanned(contentFolders);
  for (const auto& [folder, extension] : formats) rescanned.AddFormat(folder, extension, readers.at(extension));
  templates = std::move(rescanned.templates);
  scenes = std::move(rescanned.scenes);
  addresses = std::move(rescanned.addresses);
}

void Assets::ProvideScenesTo(World& world) {
  // The world keeps a function that uses this object, which must exist for as long as the world
  // may call it.
  world.buildScene = [this](const std::string& name, Scene& scene) { BuildScene(name, scene); };
}

}  // namespace engine
