#include "engine/data/Binary.h"

#include <bit>

namespace engine {

// Each step is reversible, so changing any single word always changes the result.
uint64_t Checksum(std::string_view bytes) {
  uint64_t sum = bytes.size();
  for (size_t start = 0; start < bytes.size(); start += sizeof sum) {
    uint64_t word = 0;
    std::memcpy(&word, bytes.data() + start, std::min(sizeof word, bytes.size() - start));
    sum = std::rotl((sum ^ word) * 0x9E3779B97F4A7C15, 31);
  }
  return sum;
}

}  // namespace engine
