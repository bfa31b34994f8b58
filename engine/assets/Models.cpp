/*
 * Reads models when they are first requested and keeps their meshes and skeletons by path, so
 * later requests don't touch the file.
 */
#include "engine/assets/Models.h"

#include "engine/assets/ModelReader.h"
#include "engine/data/Content.h"
#include "engine/data/Folders.h"

namespace engine {

namespace fs = std::filesystem;

Models::Models(fs::path folder) : folder(std::move(folder)) {}

Models& Models::Shipped() {
  static Models shipped(ContentFolder() / "models");
  return shipped;
}

const Model& Models::Get(std::string_view path) {
  if (const auto found = loaded.find(path); found != loaded.end()) return *found->second;
  // Read before anything is stored, so a failure leaves no entry. The unique_ptr keeps returned
  // references valid while the map grows.
  const ModelSource source = ReadModel(folder, path);
  return *loaded.emplace(path, std::make_unique<Model>(source.ToMesh(), source.Skeleton())).first->second;
}

std::vector<std::string> Models::Paths() const {
  std::vector<std::string> paths;
  for (const fs::path& file : ContentFiles(folder)) {
    if (file.extension() == ".txt")
      paths.push_back(file.lexically_relative(folder).replace_extension().generic_string());
  }
  std::ranges::sort(paths);
  return paths;
}

}  // namespace engine
