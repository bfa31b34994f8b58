#pragma once
#include "engine/ui/TextBlock.h"

namespace engine {

// The letters of a marked-up text, still without places. A line end is the letter '\n'.
void ReadMarkUp(std::string_view text, const TextStyle& style, std::vector<TextBlock::Letter>& letters);

}  // namespace engine
