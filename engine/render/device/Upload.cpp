/*
 * Gives the bound buffer new storage of the full size, then fills it piece by piece.
 */
#include "engine/render/device/Upload.h"

#include <epoxy/gl.h>

namespace engine {

void Upload(unsigned target, std::span<const std::byte> data, unsigned usage) {
  constexpr size_t chunkSize = 8000;
  glBufferData(target, static_cast<GLsizeiptr>(data.size()), nullptr, usage);
  // 20000 bytes are sent as 8000, 8000 and 4000; empty data sends nothing.
  for (size_t start = 0; start < data.size(); start += chunkSize) {
    const std::span<const std::byte> chunk = data.subspan(start, std::min(chunkSize, data.size() - start));
    glBufferSubData(target, static_cast<GLintptr>(start), static_cast<GLsizeiptr>(chunk.size()), chunk.data());
  }
}

}  // namespace engine
