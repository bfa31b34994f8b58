/*
 * Measures and draws letters with FreeType. The measuring functions load glyphs unscaled and
 * divide by the units of the em square, while RenderGlyph() sets a size in pixels and goes from
 * outline to optional border, bitmap and blur. Both share the same faces, which are opened on
 * first use and stay open. A face has a single glyph slot that each load overwrites, so every
 * function reads its result before it loads another letter.
 */
#include "engine/ui/Font.h"

#include <fmt/format.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <stdexcept>
#include <string_view>

#include "engine/data/Content.h"
#include "engine/data/Folders.h"

namespace engine {

namespace {

// Created once, on the first call. If that throws, the next call tries again.
FT_Library Library() {
  static const FT_Library library = [] {
    FT_Library created = nullptr;
    if (FT_Init_FreeType(&created)) throw std::runtime_error("Can't initialise FreeType");
    return created;
  }();
  return library;
}

FT_Face Open(const char* name) {
  const auto file = ContentFile(BuiltContentFolder() / "fonts" / name);
  FT_Face face = nullptr;
  if (FT_New_Face(Library(), file.c_str(), 0, &face)) {
    throw std::runtime_error(fmt::format("Can't read font \"{}\"", file.string()));
  }
  return face;
}

// The first use of any font opens all three, so one missing file makes even the others fail.
FT_Face Face(Font font) {
  static const FT_Face faces[] = {Open("PTC55F.ttf"), Open("PTC75F.ttf"), Open("PTF75F.ttf")};  // in the enum's order
  return faces[static_cast<size_t>(font)];
}

float RelativeToFontSize(Font font, FT_Pos units) {
  return static_cast<float>(units) / static_cast<float>(Face(font)->units_per_EM);
}

FT_Glyph Outlined(FT_Glyph glyph, float width) {
  FT_Stroker stroker = nullptr;
  FT_Stroker_New(Library(), &stroker);
  // FreeType measures in 64ths of a pixel, so a width of 1.5 becomes 96.
  FT_Stroker_Set(stroker, static_cast<FT_Fixed>(width * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
  constexpr bool isInside = false, destroysOriginal = true;
  // Replaces `glyph` with the outer border and frees the one passed in, so the caller must
  // continue with the returned glyph.
  FT_Glyph_StrokeBorder(&glyph, stroker, isInside, destroysOriginal);
  FT_Stroker_Done(stroker);
  return glyph;
}

// Premultiplied, so all four channels are the same.
uint32_t WhiteWithAlpha(uint32_t alpha) {
  // For example, an alpha of 0x80 becomes 0x80808080.
  return alpha * 0x01010101u;
}

Image Whitened(const FT_Bitmap& bitmap, int margin) {
  const int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
  Image image(width + 2 * margin, height + 2 * margin);
  for (int y = 0; y < height; ++y) {
    // The bitmap is read from its last row upwards, because row 0 of the image is the bottom one.
    const unsigned char* row = bitmap.buffer + (height - 1 - y) * bitmap.pitch;
    for (int x = 0; x < width; ++x) image.At(x + margin, y + margin) = WhiteWithAlpha(row[x]);
  }
  return image;
}

// One pass of a blur: each pixel becomes the average of its neighbours in one direction.
void BoxBlur(Image& image, int radius, int stepX, int stepY) {
  // Reads from a copy, as pixels already blurred would otherwise leak into the sums of their
  // neighbours.
  const Image before = image;
  const auto width = static_cast<uint32_t>(2 * radius + 1);
  for (int y = 0; y < image.height; ++y) {
    for (int x = 0; x < image.width; ++x) {
      uint32_t sum = 0;
      for (int i = -radius; i <= radius; ++i) {
        const int fromX = x + i * stepX, fromY = y + i * stepY;
        // Pixels outside count as transparent: they add nothing, but the sum is still divided by
        // the full width.
        if (fromX < 0 || fromY < 0 || fromX >= image.width || fromY >= image.height) continue;
        sum += before.At(fromX, fromY) >> 24;
      }
      image.At(x, y) = WhiteWithAlpha(sum / width);
    }
  }
}

}  // namespace

float Advance(Font font, char32_t letter) {
  // Unscaled loading gives font units, whatever size RenderGlyph() set last. A letter that can't
  // be loaded takes no room.
  if (FT_Load_Char(Face(font), letter, FT_LOAD_NO_SCALE)) return 0;
  return RelativeToFontSize(font, Face(font)->glyph->metrics.horiAdvance);
}

float Kerning(Font font, char32_t left, char32_t right) {
  FT_Face face = Face(font);
  FT_Vector kerning{};
  FT_Get_Kerning(face, FT_Get_Char_Index(face, left), FT_Get_Char_Index(face, right), FT_KERNING_UNSCALED, &kerning);
  return RelativeToFontSize(font, kerning.x);
}

float CapitalHeight(Font font) {
  if (FT_Load_Char(Face(font), 'H', FT_LOAD_NO_SCALE)) return 0;
  return RelativeToFontSize(font, Face(font)->glyph->metrics.horiBearingY);
}

GlyphImage RenderGlyph(const GlyphStyle& style) {
  FT_Face face = Face(style.font);
  // At 72 dots per inch, a point is a pixel, so the size can be given in pixels, again in 64ths.
  FT_Set_Char_Size(face, static_cast<FT_F26Dot6>(style.size * 64), 0, 72, 72);
  // Light hinting snaps heights to whole pixels but leaves widths alone, which gives crisp lines and even spacing. But
  // in some sizes, it pushes the dots of small letters onto them, so that "in" looks like "In".
  constexpr std::u32string_view dotted = U"ijёй";
  const bool hasDot = dotted.find(style.letter) != std::u32string_view::npos;
  const FT_Int32 hinting = hasDot ? FT_LOAD_NO_HINTING : FT_LOAD_TARGET_LIGHT;
  if (FT_Load_Char(face, style.letter, hinting | FT_LOAD_NO_BITMAP)) return {};
  // Shifted before it is drawn, so that the fraction of a pixel shows up in the smoothing of the
  // edges.
  FT_Outline_Translate(&face->glyph->outline, static_cast<FT_Pos>(style.shift * 64), 0);

  FT_Glyph glyph = nullptr;
  FT_Get_Glyph(face->glyph, &glyph);
  if (style.outline > 0) glyph = Outlined(glyph, style.outline);
  FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true);
  const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);

  // Each of the three passes spreads the letter by the radius, so the margin must be three times
  // as wide. A blur of 4 gives a radius of 2 and a margin of 6.
  const int radius = static_cast<int>(style.blur / 2 + 0.5f), margin = 3 * radius;
  // `top` is the height of the upper edge above the baseline. With a top of 10, 12 rows and a
  // margin of 6, the image starts at 10 - 12 - 6 = -8.
  GlyphImage letter{Whitened(drawn->bitmap, margin),
                    {static_cast<float>(drawn->left - margin),
                     static_cast<float>(drawn->top - static_cast<int>(drawn->bitmap.rows) - margin)}};
  FT_Done_Glyph(glyph);
  for (int i = 0; radius > 0 && i < 3; ++i) {  // three box blurs approximate a Gaussian blur
    BoxBlur(letter.image, radius, 1, 0);
    BoxBlur(letter.image, radius, 0, 1);
  }
  return letter;
}

}  // namespace engine
