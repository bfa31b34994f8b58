#pragma once
#include <initializer_list>
#include <string_view>

#include "engine/render/device/GpuHandle.h"

namespace engine {

// A linked shader program. The source of each stage is a list of pieces that are joined, so that shaders can share
// code.
class Shader {
 public:
  using Texts = std::initializer_list<std::string_view>;
  Shader(const char* name, Texts vertex, Texts fragment);

  void Use() const;
  int Uniform(const char* uniform) const;                // call once and keep the result: the query stalls the driver
  void SetTexture(const char* sampler, int unit) const;  // sets the texture unit of a sampler; also call once

 private:
  GpuHandle program{GpuHandle::Kind::Program};
};

}  // namespace engine
