#include "engine/render/device/Upload.h"

#include <epoxy/gl.h>

namespace engine {

void Upload(unsigned target, std::span<const std::byte> data, unsigned usage) {
  constexpr size_t piece = 8000;
  glBufferData(target, static_cast<GLsizeiptr>(data.size()), nullptr, usage);
  for (size_t start = 0; start < data.size(); start += piece) {
    const std::span<const std::byte> part = data.subspan(start, std::min(piece, data.size() - start));
    glBufferSubData(target, static_cast<GLintptr>(start), static_cast<GLsizeiptr>(part.size()), part.data());
  }
}

}  // namespace engine
