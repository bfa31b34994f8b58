/*
 * Command line words become settings and exhibits here, strictly from left to right. A word
 * without = starts a new exhibit, and one with = is offered to the members of the wish before it
 * falls to the latest exhibit.
 */
#include "tools/gallery/Wish.h"

#include <fmt/format.h>

#include "engine/core/Text.h"

namespace gallery {

static bool TakeOption(std::string_view name, const std::string& text, Wish& wish) {
  bool isKnown = false;
  Wish::Members(wish, [&](std::string_view member, auto& value) {
    if (member != name) return;
    // Lists are read with semicolons, but in a shell those would end the command.
    value = engine::ReadText<std::decay_t<decltype(value)>>(engine::Replaced(text, ",", ";"));
    isKnown = true;
  });
  return isKnown;
}

void Read(std::span<const char* const> words, bool canPose, Wish& wish) {
  for (const std::string word : words) {
    // The first = splits the word, so a value may contain more of them.
    const size_t sign = word.find('=');
    if (sign == word.npos) {
      wish.exhibits.push_back({word, {}});
      continue;
    }
    const std::string name = word.substr(0, sign), value = word.substr(sign + 1);
    // Members of the wish win: turn=5 after a model turns the view, even if the model has a part
    // called turn.
    if (TakeOption(name, value, wish)) continue;
    if (!canPose || wish.exhibits.empty()) throw std::invalid_argument(fmt::format("Unknown option \"{}\"", name));
    wish.exhibits.back().options.emplace_back(name, value);
  }
}

}  // namespace gallery
