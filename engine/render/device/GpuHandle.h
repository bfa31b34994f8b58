#pragma once

namespace engine {

// Holds what the renderer has made on the graphics card for a mesh or a picture. Its owner may end at any time, with or
// without a window; what it held is freed before the next frame.
class GpuHandle {
 public:
  enum class Kind { Buffer, VertexArray, Texture, Renderbuffer, Sampler, Framebuffer, Program };

  explicit GpuHandle(Kind kind) : kind(kind) {}
  ~GpuHandle() { Drop(); }
  GpuHandle(const GpuHandle&) = delete;
  GpuHandle& operator=(const GpuHandle&) = delete;

  // 0 if there is none yet, or none any more since the window was made anew.
  unsigned Id() const;
  unsigned Make();
  void Drop();

  static void FreeDropped();
  static void ForgetAll();  // the context is gone, and all in it

 private:
  Kind kind;
  unsigned id = 0;
  int context = 0;
};

}  // namespace engine
