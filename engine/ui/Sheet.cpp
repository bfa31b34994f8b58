/*
 * Collects icons, letters and pictures in one atlas. Get and PictureOf look into their maps first,
 * and draw or load only what is missing. If that no longer fits, Begin starts a new atlas with
 * just the icons, and the rest is added again when asked for. Numbers count the icons first, then
 * the pictures, so comparing one with iconCount tells which it is.
 */
#include "engine/ui/Sheet.h"

#include <fstream>

#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "engine/ui/IconName.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// A unique key for each way to draw a letter. Lengths are rounded to quarters of a pixel.
uint64_t KeyOf(const LetterForm& form) {
  // 12.3 becomes 49, the same as 12.25, so both share one drawing.
  const auto quarters = [](float value) { return static_cast<uint64_t>(value * 4 + 0.5f); };
  // Each part has the bits up to the next shift: 21 for the letter, 3 for the font, 14 for the
  // size. A larger value would run into its neighbour and mix up keys.
  return static_cast<uint64_t>(form.letter) | static_cast<uint64_t>(form.font) << 21 | quarters(form.size) << 24 |
         quarters(form.outline) << 38 | quarters(form.blur) << 48 | quarters(form.shift) << 60;
}

}  // namespace

bool IconKind::Knows(const std::string& name) {
  return Sheet::Shared().FindIcon(name).has_value();
}

Sheet& Sheet::Shared() {
  static Sheet sheet;
  return sheet;
}

Sheet::Sheet() : icons(Image::ReadPng(ContentFile(BuiltContentFolder() / "icons.png"))) {
  icons.Premultiply();
  std::ifstream list(ContentFile(BuiltContentFolder() / "icons.txt"));
  for (std::string name; std::getline(list, name);) names.push_back(name);
  iconCount = static_cast<int>(names.size());
  for (const fs::path& drawn : ContentFiles(BuiltContentFolder() / "pictures/128")) names.push_back(drawn.stem());
  // emplace keeps the first number of a name, so an icon wins over a picture with the same name.
  for (size_t i = 0; i < names.size(); ++i) numbers.emplace(names[i], static_cast<int>(i));
  Begin();
}

// The maps hold places in the old atlas, so they must be emptied with it. This ends the references
// that Get and PictureOf have returned.
void Sheet::Begin() {
  full = std::move(atlas);
  letters.clear();
  pictures.clear();
  atlas = std::make_unique<Atlas>(2048, 3072);  // a third of it is left for letters
  iconsPlace = atlas->Add(icons);
}

std::optional<int> Sheet::FindIcon(std::string_view name) const {
  const auto found = numbers.find(std::string(name));
  return found == numbers.end() ? std::nullopt : std::optional(found->second);
}

// Players see few of these images, so each is loaded when it is first shown, and only in the size needed.
const Picture& Sheet::PictureOf(int number, int size) {
  const auto known = pictures.find({number, size});
  if (known != pictures.end()) return known->second;

  const std::string& name = names[static_cast<size_t>(number)];
  const fs::path file = BuiltContentFolder() / "pictures" / std::to_string(size) / (name + ".png");
  Image image = Image::ReadPng(ContentFile(file));
  image.Premultiply();
  if (!atlas->Fits(image)) Begin();
  return pictures.emplace(std::pair(number, size), atlas->Add(image)).first->second;
}

// The positions must match those in cmake/icons.cmake.
Picture Sheet::Icon(int number, float pixels) {
  // Images are enlarged a little before the next size is taken: 34 pixels still use 32, and 68 use
  // 64.
  const int size = pixels > 68 ? 128 : pixels > 34 ? 64 : 32;
  if (number >= iconCount) return PictureOf(number, size);

  // Ten icons in a row, with 128 on the left, 64 to its right and 32 below that. Number 23 has
  // left 589 and top 265, so its 32 is at (719, 331).
  const int left = number % 10 * 196 + 1, top = number / 10 * 132 + 1;
  const int x = size == 128 ? left : left + 130, y = size == 32 ? top + 66 : top;
  const Vector2 extent{static_cast<float>(size), static_cast<float>(size)};
  // Rows are counted from the top, but the corner is the bottom left, so y is turned over.
  const Vector2 corner{static_cast<float>(x), static_cast<float>(icons.height - y - size)};
  const Rect& area = iconsPlace.area;
  const Vector2 texel{area.width / iconsPlace.size.x, area.height / iconsPlace.size.y};
  const Vector2 from = area.Min() + corner * texel, share = extent * texel;
  return {iconsPlace.texture, {from.x, from.y, share.x, share.y}, extent};
}

const Sheet::Letter& Sheet::Get(const LetterForm& form) {
  const uint64_t key = KeyOf(form);
  const auto known = letters.find(key);
  if (known != letters.end()) return known->second;

  const DrawnLetter drawn = DrawLetter(form);
  if (!atlas->Fits(drawn.image)) Begin();
  return letters.emplace(key, Letter{atlas->Add(drawn.image), drawn.offset}).first->second;
}

}  // namespace engine
