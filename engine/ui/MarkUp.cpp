/*
 * Turns text with tags in angle brackets and colour codes in square brackets into a flat list of
 * letters and icons, each with its own font and size. A reader goes through the text once and
 * keeps the current format. An opening tag saves that format on a stack and changes it; a closing
 * tag restores what was saved. Whatever isn't understood is written out as ordinary text, so there
 * are no errors to handle. The stack holds views into the text, which therefore has to stay alive
 * while it is read.
 */
#include "engine/ui/MarkUp.h"

#include <charconv>

#include "engine/core/Text.h"
#include "engine/ui/UiAtlas.h"

namespace engine {

namespace {

struct Format {
  Font font;
  float size;
  std::optional<Colour> colour;
  bool smallCapitals = false;
};

// Names have to match exactly, in lower case. As in CSS, "green" is the half-bright one.
constexpr std::pair<std::string_view, Colour> namedColours[] = {
    {"white", colours::white},    {"black", colours::black},   {"red", colours::red},   {"green", {0, 0.5f, 0, 1}},
    {"blue", colours::blue},      {"yellow", colours::yellow}, {"gray", colours::gray}, {"grey", colours::gray},
    {"orange", {1, 0.65f, 0, 1}}, {"lime", colours::green}};

std::optional<Colour> ReadColour(std::string_view text) {
  for (auto& [name, colour] : namedColours) {
    if (name == text) return colour;
  }
  if (text.starts_with('#')) text.remove_prefix(1);
  // Checked here so that FromHex only gets 6 or 8 hex digits. "#F00" has 3 and is refused, and so
  // is an empty text, which passes this first test but not the one for length.
  const bool isHex = text.find_first_not_of("0123456789abcdefABCDEF") == std::string_view::npos;
  return isHex && (text.size() == 6 || text.size() == 8) ? std::optional(Colour::FromHex(text)) : std::nullopt;
}

// Reads "24", or "150%" of the current size. Returns nothing if the result would be illegible.
std::optional<float> ReadSize(std::string_view text, float current) {
  constexpr float smallest = 1, largest = 200;
  const bool isPercentage = text.ends_with('%');
  if (isPercentage) text.remove_suffix(1);
  float size = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), size);
  // The number has to use up the whole text: "24px" stops at the p and is refused.
  if (error != std::errc{} || end != text.data() + text.size()) return {};
  // At a current size of 24, "150%" gives 36. Nested percentages multiply, since each starts from
  // the size around it.
  if (isPercentage) size *= current / 100;
  return size >= smallest && size <= largest ? std::optional(size) : std::nullopt;
}

// Letters without a capital in these ranges come back unchanged, which is how Write recognises
// them.
char32_t Capital(char32_t letter) {
  const auto isBetween = [letter](char32_t first, char32_t last) { return letter >= first && letter <= last; };
  if (isBetween('a', 'z')) return letter - 0x20;
  if (isBetween(0xE0, 0xFE) && letter != 0xF7) return letter - 0x20;  // Western Europe, and a division sign
  if (isBetween(0x430, 0x44F)) return letter - 0x20;                  // Cyrillic
  if (isBetween(0x450, 0x45F)) return letter - 0x50;                  // more Cyrillic
  return letter;
}

std::string_view Unquoted(std::string_view text) {
  text = Trimmed(text);
  // The length check keeps front and back away from an empty text, and a single quote from
  // counting as both ends.
  const bool quoted = text.size() >= 2 && text.front() == '"' && text.back() == '"';
  return quoted ? text.substr(1, text.size() - 2) : text;
}

class Reader {
 public:
  Reader(const TextStyle& style, std::vector<TextBlock::Letter>& letters)
      : style(style), letters(letters), current{style.font, style.size, {}} {}

  void Read(std::string_view text) {
    if (style.ignoresMarkUp) return Write(text);
    while (!text.empty()) {
      const size_t special = text.find_first_of("<[");
      Write(text.substr(0, special));
      if (special == std::string_view::npos) return;
      text.remove_prefix(special);
      const bool isTag = text[0] == '<';
      const size_t end = text.find(isTag ? '>' : ']');
      bool understood = false;
      if (end != std::string_view::npos) {
        const std::string_view inner = text.substr(1, end - 1);
        understood = isTag ? ApplyTag(inner) : ApplyColourCode(inner);
      }
      // Only the bracket is written, and reading goes on right after it, so that a tag further on
      // is still found. In "<<b>", the first attempt sees "<b" and fails; the second sees "b" and
      // succeeds.
      if (!understood) Write(text.substr(0, 1));
      text.remove_prefix(understood ? end + 1 : 1);
    }
  }

 private:
  void Write(std::string_view text) {
    for (char32_t letter : DecodeUtf8(text)) {
      // Leaves a single '\n' of a Windows line break.
      if (letter == '\r') continue;
      const char32_t capital = current.smallCapitals ? Capital(letter) : letter;
      letters.push_back({.letter = capital,
                         .font = current.font,
                         .size = capital == letter ? current.size : current.size * 0.8f,
                         .colour = current.colour});
    }
  }

  // Both return false if they don't understand it, so that it is displayed as it is.

  // What is between < and >: color=red, /color, b, /b or sprite name="gold"/.
  bool ApplyTag(std::string_view tag) {
    if (tag.starts_with('/')) {
      tag.remove_prefix(1);
      return Close(tag.substr(0, tag.find('=')));
    }
    if (tag.ends_with('/')) tag.remove_suffix(1);
    // The name ends at the first equals sign or space, but the value starts after the equals sign.
    // So color=red and sprite name="gold" both yield their value.
    const size_t nameEnd = tag.find_first_of("= ");
    const bool hasValue = nameEnd != std::string_view::npos;
    const std::string_view name = tag.substr(0, nameEnd);
    const std::string_view value = hasValue ? Unquoted(tag.substr(tag.find('=') + 1)) : "";
    if (name == "sprite") return WriteIcon(value);

    Format next = current;
    if (name == "b")
      next.font = current.font == Font::Text ? Font::Bold : current.font;
    else if (name == "smallcaps")
      next.smallCapitals = true;
    else if (name == "color" && ReadColour(value))
      next.colour = ReadColour(value);
    else if (name == "size" && ReadSize(value, current.size))
      next.size = *ReadSize(value, current.size);
    else
      return false;
    Open(name, next);
    return true;
  }

  // What is between [ and ]: FF0000 for red text, and - where it ends.
  bool ApplyColourCode(std::string_view code) {
    constexpr std::string_view tagName = "[";  // no tag can have this name, so only a code closes a code
    if (code == "-") return Close(tagName);
    // Colour names of six letters work too: [orange] changes the colour, while [red] is displayed
    // as it is.
    const auto colour = code.size() == 6 ? ReadColour(code) : std::nullopt;
    if (!colour) return false;
    Format next = current;
    next.colour = colour;
    Open(tagName, next);
    return true;
  }

  void Open(std::string_view name, const Format& next) {
    open.push_back({name, current});
    current = next;
  }

  // Searches from the innermost tag outwards. Closing an outer tag also drops those opened within
  // it: after <b><color=red>, a </b> restores the format from before <b>, and a later </color>
  // finds nothing and is displayed.
  bool Close(std::string_view name) {
    for (size_t i = open.size(); i-- > 0;) {
      if (open[i].first != name) continue;
      current = open[i].second;
      open.resize(i);
      return true;
    }
    return false;
  }

  bool WriteIcon(std::string_view name) {
    const auto icon = UiAtlas::Shared().FindIcon(name);
    if (icon) letters.push_back({.icon = *icon, .font = current.font, .size = current.size, .colour = {}});
    // An unknown icon also counts as understood, so its tag vanishes instead of being displayed.
    return true;
  }

  const TextStyle& style;
  std::vector<TextBlock::Letter>& letters;
  Format current;
  std::vector<std::pair<std::string_view, Format>> open;  // each open tag, with the format to restore when it is closed
};

}  // namespace

void ReadMarkUp(std::string_view text, const TextStyle& style, std::vector<TextBlock::Letter>& letters) {
  // Each call has its own reader, so tags left open end with the text.
  Reader(style, letters).Read(text);
}

}  // namespace engine
