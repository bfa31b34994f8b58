#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/render/device/Texture.h"
#include "engine/ui/Font.h"

namespace engine {

// The icons, and what was needed so far of the letters and of pictures that the build has drawn, in one texture: a
// whole screen is drawn in one go.
class Sheet {
 public:
  static Sheet& Shared();

  // The number of an icon in content/icons, or of such a picture, by its name.
  std::optional<int> FindIcon(std::string_view name) const;
  // Drawn that many pixels wide. Pictures are good for the frame in which they were asked for.
  Picture Icon(int number, float pixels);

  struct Letter {
    Picture picture;
    Vector2 offset;  // from the pen to its bottom left, in pixels
  };
  const Letter& Get(const LetterForm& form);

 private:
  Sheet();
  void Begin();
  const Picture& PictureOf(int number, int size);

  Image icons;
  int iconCount = 0;
  std::vector<std::string> names;  // of the icons, then of the pictures
  std::unordered_map<std::string, int> numbers;

  std::unique_ptr<Atlas> atlas;
  std::unique_ptr<Atlas> full;  // still shown by the frame in which it was replaced
  Picture iconsPlace;
  std::map<std::pair<int, int>, Picture> pictures;  // by number and size
  std::unordered_map<uint64_t, Letter> letters;
};

}  // namespace engine
