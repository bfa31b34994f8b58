#pragma once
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
// be drawn in one call. When it is full, a new one replaces it, which then fills up with what is still being shown.
class UiAtlas {
 public:
  static UiAtlas& Shared();
  void StartNewAtlas();  // call this for each new window: the texture was lost along with the previous one

  // The number of an icon by its name: one from content/icons, or a prerendered image of a model.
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
  TextureRegion Add(const Image& image);  // if the atlas is full, starts a new one

  // The build renders each icon in three sizes, to built/icons/64/NAME.png for example.
  struct IconFile {
    std::string folder, name;
  };
  std::vector<IconFile> icons;
  std::unordered_map<std::string, int> numbers;

  std::unique_ptr<Atlas> atlas;
  std::unique_ptr<Atlas> previousAtlas;                 // still in use during the frame in which it was replaced
  std::map<std::pair<int, int>, TextureRegion> images;  // by number and size
  std::unordered_map<uint64_t, Letter> letters;
};

}  // namespace engine
