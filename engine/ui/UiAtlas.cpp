#include "engine/ui/UiAtlas.h"

#include <fstream>

#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "engine/ui/IconName.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// A unique key for each way to draw a letter. Lengths are rounded to quarters of a pixel. Each value gets as many bits
// as it can need.
uint64_t KeyOf(const GlyphStyle& style) {
  const auto quarters = [](float value) { return static_cast<uint64_t>(value * 4 + 0.5f); };
  uint64_t key = quarters(style.shift);
  key = key << 12 | quarters(style.blur);
  key = key << 10 | quarters(style.outline);
  key = key << 14 | quarters(style.size);
  key = key << 3 | static_cast<uint64_t>(style.font);
  key = key << 21 | static_cast<uint64_t>(style.letter);
  return key;
}

}  // namespace

bool IconKind::Exists(const std::string& name) {
  return UiAtlas::Shared().FindIcon(name).has_value();
}

UiAtlas& UiAtlas::Shared() {
  static UiAtlas shared;
  return shared;
}

void UiAtlas::Preload() {
  Shared().Sheet();
}

UiAtlas::UiAtlas() : sheetFile(ContentFile(BuiltContentFolder() / "icons.png")) {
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
  images.clear();
  // The first one only fills up in large windows, whose letters are large as well. A larger one would delay the start.
  atlas = previousAtlas ? std::make_unique<Atlas>(4096, 4096) : std::make_unique<Atlas>(2048, 1536);
}

std::optional<int> UiAtlas::FindIcon(std::string_view name) const {
  const auto found = numbers.find(std::string(name));
  return found == numbers.end() ? std::nullopt : std::optional(found->second);
}

// Players see few of the images, so each is added when it is first shown, and only in the size needed.
TextureRegion UiAtlas::Icon(int number, float pixels) {
  const int size = pixels > 68 ? 128 : pixels > 34 ? 64 : 32;  // an image may be enlarged by up to 6 %
  const auto found = images.find({number, size});
  if (found != images.end()) return found->second;

  Image image = ReadIcon(number, size);
  image.Premultiply();
  if (!atlas->Fits(image)) StartNewAtlas();
  return images.emplace(std::pair(number, size), atlas->Add(image)).first->second;
}

const Image& UiAtlas::Sheet() const {
  static const Image sheet = Image::ReadPng(sheetFile);
  return sheet;
}

Image UiAtlas::ReadIcon(int number, int size) const {
  if (number >= iconCount) {
    const std::string& name = names[static_cast<size_t>(number)];
    return Image::ReadPng(
        ContentFile(BuiltContentFolder() / "rendered_icons" / std::to_string(size) / (name + ".png")));
  }

  // cmake/icons.cmake has arranged the icons in blocks of 196 x 132 pixels, with each icon in three sizes:
  //   +------+---+
  //   |      | 64|
  //   | 128  +--++
  //   |      |32|
  //   +------+--+
  constexpr int blocksPerRow = 10, blockWidth = 196, blockHeight = 132;
  int left = number % blocksPerRow * blockWidth + 1, top = number / blocksPerRow * blockHeight + 1;
  if (size < 128) left += 130;
  if (size < 64) top += 66;
  const Image& sheet = Sheet();
  const int bottom = sheet.height - top - size;  // the first row of an image is the lowest

  Image icon(size, size);
  for (int row = 0; row < size; ++row) {
    const uint32_t* from = &sheet.pixels[static_cast<size_t>(bottom + row) * sheet.width + left];
    std::copy_n(from, size, &icon.At(0, row));
  }
  return icon;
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
