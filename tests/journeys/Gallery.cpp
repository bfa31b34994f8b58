/*
 * Runs the gallery tool as a separate program for a model, an effect and a room, reads back the
 * image it writes and checks that the background is transparent and the subject visible.
 */
#include <cstdlib>

#include "engine/data/Folders.h"
#include "engine/render/device/Image.h"

namespace {

// Renders with the developers' gallery tool, on a transparent background.
engine::Image Draw(const std::string& options) {
  const TempFolder folder;
  const std::string program = engine::ContentFolder().parent_path() / "gallery_tool", file = folder.path / "image.png";
  // Splits at the first space: "models heroes/dwarf" becomes "models" and " heroes/dwarf". Without
  // a space, substr throws.
  const auto [kind, rest] = std::pair(options.substr(0, options.find(' ')), options.substr(options.find(' ')));
  const std::string command =
      fmt::format("'{}' {} {} transparent=true width=320 height=180 {}", program, kind, file, rest);
  if (std::system((command + " > /dev/null").c_str()) != 0) throw std::runtime_error(command + " failed");
  return engine::Image::ReadPng(file);
}

}  // namespace

TEST(Gallery, GalleryImagesHaveATransparentBackground) {
  for (const std::string options :
       {"models heroes/dwarf clip=biped/walk@.25", "effects at=.15 effect_common_useheal",
        "rooms distance=70 " PROJECT_FOLDER "/content/rooms/mineshaft/mineshaft_room_boss.txt"}) {
    const engine::Image image = Draw(options);
    // The top byte of a pixel is its opacity, from 0 to 255.
    EXPECT_EQ(image.At(0, 0) >> 24, 0u) << options;
    // Guards against an empty image, which would pass the check above. The image has 320 * 180 =
    // 57600 pixels.
    EXPECT_GT(std::ranges::count_if(image.pixels, [](uint32_t pixel) { return pixel >> 24 == 255; }), 500) << options;
  }
}
