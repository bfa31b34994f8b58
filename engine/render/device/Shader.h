#pragma once
#include <initializer_list>
#include <string_view>

#include "engine/render/device/GpuHandle.h"

namespace engine {

// A program on the graphics card. Its parts are lists of texts, joined, so that they can share pieces.
class Shader {
 public:
  using Texts = std::initializer_list<std::string_view>;
  Shader(const char* name, Texts vertex, Texts fragment);

  void Use() const;
  int Uniform(const char* uniform) const;                // ask once: the answer makes the driver wait
  void SetTexture(const char* sampler, int unit) const;  // once, too

 private:
  GpuHandle program{GpuHandle::Kind::Program};
};

}  // namespace engine
