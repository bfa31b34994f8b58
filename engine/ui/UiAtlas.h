#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/render/device/Texture.h"
#include "engine/ui/Font.h"

namespace engine {

// A single texture with the icons, letters and prerendered images that have been needed so far. It lets a whole screen
// be drawn in one call.
class UiAtlas {
 public:
  static UiAtlas& Shared();
  static void Preload();  // reads everything from the disk that the first frame needs; may run in another thread

  // The number of an icon by its name: one from content/icons, or a prerendered image of a model. The build puts these
  // into built/rendered_icons, in three sizes.
  std::optional<int> FindIcon(std::string_view name) const;
  // `pixels` is the width on the screen. The returned region is only valid during the current frame.
  TextureRegion Icon(int number, float pixels);

  struct Letter {
    TextureRegion region;
    Vector2 offset;  // from the pen position to the bottom left, in pixels
  };
  const Letter& Get(const GlyphStyle& style);

 private:
  UiAtlas();
  void StartNewAtlas();
  // All icons in one image, as drawn by cmake/icons.cmake. Decoding it takes a while, so this only happens when the
  // first icon is painted: never, if nothing is drawn.
  const Image& Sheet() const;
  Image ReadIcon(int number, int size) const;

  const std::filesystem::path sheetFile;
  int iconCount = 0;
  std::vector<std::string> names;  // icons first, then prerendered images
  std::unordered_map<std::string, int> numbers;

  std::unique_ptr<Atlas> atlas;
  std::unique_ptr<Atlas> previousAtlas;                 // still in use during the frame in which it was replaced
  std::map<std::pair<int, int>, TextureRegion> images;  // by number and size
  std::unordered_map<uint64_t, Letter> letters;
};

}  // namespace engine
