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

constexpr int templatesAFrame = 4;

using Files = std::map<std::string, fs::path, std::less<>>;

// Files are named by their path relative to `top`, without extension.
void Collect(const fs::path& folder, const fs::path& top, std::string_view ending, Files& files) {
  for (const fs::path& file : ContentFiles(folder)) {
    if (file.extension() != ending) continue;
    const std::string name = Lowered(file.lexically_relative(top).replace_extension().generic_string());
    if (auto [known, isNew] = files.emplace(name, file); !isNew)
      throw std::runtime_error(fmt::format("{} and {} have the same path", known->second.string(), file.string()));
  }
}

std::vector<std::string> NamesOf(const auto& files) {
  std::vector<std::string> names;
  for (auto& [name, file] : files) names.push_back(name);
  return names;
}

}  // namespace

Assets::Assets(std::vector<fs::path> folders) : contentFolders(std::move(folders)), readers{{".xml", ReadObjects}} {
  for (const fs::path& folder : contentFolders) {
    Collect(folder / "templates", folder / "templates", ".xml", templates);
    Collect(folder / "scenes", folder / "scenes", ".xml", scenes);
    addresses.Read(ContentFile(folder / "addresses.txt"));
  }
}

void Assets::AddKind(const std::string& folder, const std::string& ending, Reader reader) {
  readers[ending] = std::move(reader);
  kinds.emplace_back(folder, ending);
  for (const fs::path& content : contentFolders) Collect(content / folder, content, ending, templates);
}

Assets::~Assets() = default;

Object* Assets::Template(std::string_view path) {
  const std::string name = Lowered(path);
  if (auto found = known.find(name); found != known.end()) return found->second;
  auto file = templates.find(name);
  if (file == templates.end()) return nullptr;

  known.emplace(name, nullptr);  // a template that contains itself gets null instead of recursing forever
  try {
    // Built in a scene of its own, so that a broken file leaves nothing behind.
    Scene building("Building", false);
    readers.at(file->second.extension())(ContentFile(file->second), building, findTemplate);
    return known[name] = &CopyInto(made, *building.Roots().front());
  } catch (...) {
    known.erase(name);
    throw;
  }
}

void Assets::Forget(std::string_view folder) {
  for (const std::string& name : TemplatesBelow(folder)) {
    if (const auto forgotten = known.extract(name)) forgotten.mapped()->DestroyNow();
  }
}

std::vector<std::string> Assets::TemplatesBelow(std::string_view folder) const {
  const std::string prefix = Lowered(folder);
  std::vector<std::string> names = NamesOf(templates);
  std::erase_if(names, [&](const std::string& name) { return !name.starts_with(prefix); });
  return names;
}

// Loading by address

Operation<std::vector<std::string>> Assets::Locate(std::string key) const {
  Operation<std::vector<std::string>> answer;
  MainThread::Post([this, answer, key = std::move(key)]() mutable { answer.Succeed(addresses.Find(key)); });
  return answer;
}

Operation<Ref<Object>> Assets::Load(std::string address) {
  if (asked.empty()) MainThread::Post([this] { ReadAsked(); });
  return asked.emplace_back(std::move(address)).answer;
}

void Assets::ReadAsked() {
  for (int i = 0; i < templatesAFrame && !asked.empty(); ++i) {
    auto [address, answer] = std::move(asked.front());
    asked.pop_front();
    try {
      const std::string& path = addresses.PathOf(address);
      Object* found = Template(path);
      if (!found) throw std::runtime_error(fmt::format("there is no template \"{}\"", path));
      answer.Succeed(found);
    } catch (...) {
      answer.Fail(MessageOf(std::current_exception()));
    }
  }
  if (!asked.empty()) MainThread::Post([this] { ReadAsked(); });
}

// Scenes

bool Assets::HasScene(std::string_view name) const {
  return scenes.contains(Lowered(name));
}

void Assets::BuildScene(std::string_view name, Scene& scene) {
  auto file = scenes.find(Lowered(name));
  if (file == scenes.end()) throw std::invalid_argument(fmt::format("there is no scene \"{}\"", name));
  ReadObjects(ContentFile(file->second), scene, findTemplate);
}

std::vector<std::string> Assets::SceneNames() const {
  return NamesOf(scenes);
}

void Assets::FindAnew() {
  Assets found(contentFolders);
  for (const auto& [folder, ending] : kinds) found.AddKind(folder, ending, readers.at(ending));
  templates = std::move(found.templates);
  scenes = std::move(found.scenes);
  addresses = std::move(found.addresses);
}

void Assets::Serve(World& world) {
  world.HasScene = [this](const std::string& name) { return HasScene(name); };
  world.BuildScene = [this](const std::string& name, Scene& scene) { BuildScene(name, scene); };
}

}  // namespace engine
