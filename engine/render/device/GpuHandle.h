#pragma once

namespace engine {

// Owns an OpenGL object, such as a mesh's buffer or a texture. It may be destroyed at any time, with or without a
// window; the OpenGL object is then freed before the next frame.
class GpuHandle {
 public:
  enum class Kind { Buffer, VertexArray, Texture, Renderbuffer, Framebuffer, Program };

  explicit GpuHandle(Kind kind) : kind(kind) {}
  ~GpuHandle() { Drop(); }
  GpuHandle(const GpuHandle&) = delete;
  GpuHandle& operator=(const GpuHandle&) = delete;

  // 0 if nothing was created yet, or if the window has been recreated since.
  unsigned Id() const;
  unsigned Make();
  void Drop();

  static void FreeDropped();
  static void InvalidateAll();  // call when the OpenGL context is destroyed, along with everything in it

 private:
  Kind kind;
  unsigned id = 0;
  int context = 0;  // number of the OpenGL context in which it was created
};

}  // namespace engine
