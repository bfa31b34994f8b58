#include "engine/ui/UiAtlas.h"

#include <fstream>

#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "engine/render/device/Screen.h"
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

UiAtlas::UiAtlas() {
  std::ifstream drawn(ContentFile(BuiltContentFolder() / "icons.txt"));
  for (std::string name; std::getline(drawn, name);) icons.push_back({"icons", name});
  for (const fs::path& file : ContentFiles(BuiltContentFolder() / "rendered_icons/128"))
    icons.push_back({"rendered_icons", file.stem()});
  for (size_t i = 0; i < icons.size(); ++i) numbers.emplace(icons[i].name, static_cast<int>(i));
  StartNewAtlas();
}

void UiAtlas::StartNewAtlas() {
  previousAtlas = std::move(atlas);
  letters.clear();
  images.clear();
  // In a window of 1280 x 720, this is enough for a whole evening. Letters and icons grow with the window.
  const float scale = Clamp(1 / Screen::UnitsPerPixel(), 1, 2);
  atlas = std::make_unique<Atlas>(static_cast<int>(2048 * scale), static_cast<int>(1536 * scale));
}

TextureRegion UiAtlas::Add(const Image& image) {
  if (const auto region = atlas->Add(image)) return *region;
  StartNewAtlas();
  return atlas->Add(image).value();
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

  const auto& [folder, name] = icons[static_cast<size_t>(number)];
  Image image = Image::ReadPng(ContentFile(BuiltContentFolder() / folder / std::to_string(size) / (name + ".png")));
  image.Premultiply();
  const TextureRegion region = Add(image);  // may clear the map
  return images[{number, size}] = region;
}

const UiAtlas::Letter& UiAtlas::Get(const GlyphStyle& style) {
  const uint64_t key = KeyOf(style);
  const auto found = letters.find(key);
  if (found != letters.end()) return found->second;

  const GlyphImage glyph = RenderGlyph(style);
  const TextureRegion region = Add(glyph.image);  // may clear the map
  return letters[key] = {region, glyph.offset};
}

}  // namespace engine
