#include "engine/assets/Assets.h"

#include <fmt/format.h>

#include "engine/assets/ObjectReader.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

void Collect(const fs::path& folder, std::map<std::string, fs::path, std::less<>>& files) {
  if (!fs::exists(folder)) return;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".xml") continue;
    fs::path path = entry.path().lexically_relative(folder);
    const std::string name = Lowered(path.replace_extension().generic_string());
    if (auto [known, isNew] = files.emplace(name, entry.path()); !isNew) {
      throw std::runtime_error(
          fmt::format("{} and {} have the same path", known->second.string(), entry.path().string()));
    }
  }
}

std::vector<std::string> NamesOf(const auto& files) {
  std::vector<std::string> names;
  for (auto& [name, file] : files) names.push_back(name);
  return names;
}

}  // namespace

Assets::Assets(std::vector<fs::path> contentFolders) {
  for (const fs::path& folder : contentFolders) {
    Collect(folder / "templates", templates);
    Collect(folder / "scenes", scenes);
  }
}

Assets::~Assets() = default;

Object* Assets::Template(std::string_view path) {
  const std::string name = Lowered(path);
  if (auto found = known.find(name); found != known.end()) return found->second;
  auto file = templates.find(name);
  if (file == templates.end()) return nullptr;

  known.emplace(name, nullptr);  // a template that holds itself finds none instead of going round for ever
  try {
    // Built apart, so that a file that fails leaves nothing behind.
    Scene building("Building", false);
    ReadObjects(file->second, building, [this](std::string_view other) { return Template(other); });
    return known[name] = &CopyInto(made, *building.Roots().front());
  } catch (...) {
    known.erase(name);
    throw;
  }
}

std::vector<std::string> Assets::TemplatesBelow(std::string_view folder) const {
  const std::string prefix = Lowered(folder);
  std::vector<std::string> names = NamesOf(templates);
  std::erase_if(names, [&](const std::string& name) { return !name.starts_with(prefix); });
  return names;
}

bool Assets::HasScene(std::string_view name) const {
  return scenes.contains(Lowered(name));
}

void Assets::BuildScene(std::string_view name, Scene& scene) {
  auto file = scenes.find(Lowered(name));
  if (file == scenes.end()) throw std::invalid_argument(fmt::format("there is no scene \"{}\"", name));
  ReadObjects(file->second, scene, [this](std::string_view path) { return Template(path); });
}

std::vector<std::string> Assets::SceneNames() const {
  return NamesOf(scenes);
}

void Assets::Serve(World& world) {
  world.HasScene = [this](const std::string& name) { return HasScene(name); };
  world.BuildScene = [this](const std::string& name, Scene& scene) { BuildScene(name, scene); };
}

}  // namespace engine
