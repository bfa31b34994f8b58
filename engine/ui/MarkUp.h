#pragma once
#include "engine/ui/TextBlock.h"

namespace engine {

// Appends the letters of a text with mark-up, still without positions. A line break is the letter '\n'.
void ReadMarkUp(std::string_view text, const TextStyle& style, std::vector<TextBlock::Letter>& letters);

}  // namespace engine
