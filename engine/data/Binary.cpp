#include "engine/data/Binary.h"

#include <sodium.h>

namespace engine {

std::string Checksum(std::string_view bytes) {
  std::string sum(crypto_generichash_BYTES_MIN, '\0');
  crypto_generichash(reinterpret_cast<unsigned char*>(sum.data()), sum.size(),
                     reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), nullptr, 0);
  return sum;
}

}  // namespace engine
