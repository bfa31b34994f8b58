#include "engine/ui/UiAtlas.h"

#include <fstream>

#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "engine/ui/IconName.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// A unique key for each way to draw a letter. Lengths are rounded to quarters of a pixel.
uint64_t KeyOf(const GlyphStyle& style) {
  const auto quarters = [](float value) { return static_cast<uint64_t>(value * 4 + 0.5f); };
  return static_cast<uint64_t>(style.letter) | static_cast<uint64_t>(style.font) << 21 | quarters(style.size) << 24 |
         quarters(style.outline) << 38 | quarters(style.blur) << 48 | quarters(style.shift) << 60;
}

}  // namespace

bool IconKind::Exists(const std::string& name) {
  return UiAtlas::Shared().FindIcon(name).has_value();
}

UiAtlas& UiAtlas::Shared() {
  static UiAtlas shared;
  return shared;
}

UiAtlas::UiAtlas() : icons(Image::ReadPng(ContentFile(BuiltContentFolder() / "icons.png"))) {
  icons.Premultiply();
  std::ifstream list(ContentFile(BuiltContentFolder() / "icons.txt"));
  for (std::string name; std::getline(list, name);) names.push_back(name);
  iconCount = static_cast<int>(names.size());
  for (const fs::path& file : ContentFiles(BuiltContentFolder() / "rendered_icons/128")) names.push_back(file.stem());
  for (size_t i = 0; i < names.size(); ++i) numbers.emplace(names[i], static_cast<int>(i));
  StartNewAtlas();
}

void UiAtlas::StartNewAtlas() {
  previousAtlas = std::move(atlas);
  letters.clear();
  prerendered.clear();
  atlas = std::make_unique<Atlas>(2048, 3072);  // a third of it is left for letters
  iconsRegion = atlas->Add(icons);
}

std::optional<int> UiAtlas::FindIcon(std::string_view name) const {
  const auto found = numbers.find(std::string(name));
  return found == numbers.end() ? std::nullopt : std::optional(found->second);
}

// Players see few of these images, so each is loaded when it is first shown, and only in the size needed.
const TextureRegion& UiAtlas::PrerenderedImage(int number, int size) {
  const auto found = prerendered.find({number, size});
  if (found != prerendered.end()) return found->second;

  const std::string& name = names[static_cast<size_t>(number)];
  const fs::path file = BuiltContentFolder() / "rendered_icons" / std::to_string(size) / (name + ".png");
  Image image = Image::ReadPng(ContentFile(file));
  image.Premultiply();
  if (!atlas->Fits(image)) StartNewAtlas();
  return prerendered.emplace(std::pair(number, size), atlas->Add(image)).first->second;
}

// The positions must match those in cmake/icons.cmake.
TextureRegion UiAtlas::Icon(int number, float pixels) {
  const int size = pixels > 68 ? 128 : pixels > 34 ? 64 : 32;
  if (number >= iconCount) return PrerenderedImage(number, size);

  const int left = number % 10 * 196 + 1, top = number / 10 * 132 + 1;
  const int x = size == 128 ? left : left + 130, y = size == 32 ? top + 66 : top;
  const Vector2 extent{static_cast<float>(size), static_cast<float>(size)};
  const Vector2 corner{static_cast<float>(x), static_cast<float>(icons.height - y - size)};
  const Rect& area = iconsRegion.area;
  const Vector2 texel{area.width / iconsRegion.size.x, area.height / iconsRegion.size.y};
  const Vector2 from = area.Min() + corner * texel, areaSize = extent * texel;
  return {iconsRegion.texture, {from.x, from.y, areaSize.x, areaSize.y}, extent};
}

const UiAtlas::Letter& UiAtlas::Get(const GlyphStyle& style) {
  const uint64_t key = KeyOf(style);
  const auto found = letters.find(key);
  if (found != letters.end()) return found->second;

  const GlyphImage glyph = RenderGlyph(style);
  if (!atlas->Fits(glyph.image)) StartNewAtlas();
  return letters.emplace(key, Letter{atlas->Add(glyph.image), glyph.offset}).first->second;
}

}  // namespace engine
