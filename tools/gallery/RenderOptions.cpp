/*
 * Sorts the words of a command line into RenderOptions. A word without "=" becomes a subject; any
 * other is first tried as a member of the options and, failing that, is attached to the latest
 * subject, if there is one and posing is allowed.
 */
#include "tools/gallery/RenderOptions.h"

#include <fmt/format.h>

#include "engine/core/Text.h"

namespace gallery {

static bool SetOption(std::string_view name, const std::string& text, RenderOptions& options) {
  bool isKnown = false;
  RenderOptions::Members(options, [&](std::string_view member, auto& value) {
    if (member != name) return;
    // Lists are read with semicolons, but in a shell those would end the command.
    value = engine::ReadText<std::decay_t<decltype(value)>>(engine::Replaced(text, ",", ";"));
    isKnown = true;
  });
  return isKnown;
}

void Read(std::span<const char* const> words, bool canPose, RenderOptions& options) {
  for (const std::string word : words) {
    // Only the first "=" splits the word, so a value may contain more of them.
    const size_t sign = word.find('=');
    if (sign == word.npos) {
      options.subjects.push_back({word, {}});
      continue;
    }
    const std::string name = word.substr(0, sign), value = word.substr(sign + 1);
    if (SetOption(name, value, options)) continue;
    if (!canPose || options.subjects.empty()) throw std::invalid_argument(fmt::format("Unknown option \"{}\"", name));
    options.subjects.back().options.emplace_back(name, value);
  }
}

}  // namespace gallery
