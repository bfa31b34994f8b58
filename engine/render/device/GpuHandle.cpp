#include "engine/render/device/GpuHandle.h"

#include <epoxy/gl.h>

namespace engine {

namespace {

struct Dropped {
  GpuHandle::Kind kind;
  unsigned id;
};

std::vector<Dropped>& AllDropped() {
  static auto* dropped = new std::vector<Dropped>;  // never destroyed: models destroyed at program exit still use it
  return *dropped;
}
int currentContext = 1;

void Free(Dropped object) {
  switch (object.kind) {
    case GpuHandle::Kind::Buffer:
      return glDeleteBuffers(1, &object.id);
    case GpuHandle::Kind::VertexArray:
      return glDeleteVertexArrays(1, &object.id);
    case GpuHandle::Kind::Texture:
      return glDeleteTextures(1, &object.id);
    case GpuHandle::Kind::Renderbuffer:
      return glDeleteRenderbuffers(1, &object.id);
    case GpuHandle::Kind::Framebuffer:
      return glDeleteFramebuffers(1, &object.id);
    case GpuHandle::Kind::Program:
      return glDeleteProgram(object.id);
  }
}

// OpenGL object names that were generated but aren't in use yet. They are generated in bulk because a new room needs
// several, and each call makes a driver with its own thread finish everything queued before it.
std::map<GpuHandle::Kind, std::vector<unsigned>> spareNames;

void Generate(GpuHandle::Kind kind, std::vector<unsigned>& names) {
  constexpr int count = 64;
  names.resize(count);
  switch (kind) {
    case GpuHandle::Kind::Buffer:
      return glGenBuffers(count, names.data());
    case GpuHandle::Kind::VertexArray:
      return glGenVertexArrays(count, names.data());
    case GpuHandle::Kind::Texture:
      return glGenTextures(count, names.data());
    case GpuHandle::Kind::Renderbuffer:
      return glGenRenderbuffers(count, names.data());
    case GpuHandle::Kind::Framebuffer:
      return glGenFramebuffers(count, names.data());
    case GpuHandle::Kind::Program:
      names = {glCreateProgram()};
  }
}

}  // namespace

unsigned GpuHandle::Id() const {
  return context == currentContext ? id : 0;
}

unsigned GpuHandle::Make() {
  Drop();
  context = currentContext;
  std::vector<unsigned>& names = spareNames[kind];
  if (names.empty()) Generate(kind, names);
  id = names.back();
  names.pop_back();
  return id;
}

void GpuHandle::Drop() {
  if (Id()) AllDropped().push_back({kind, id});
  id = 0;
}

void GpuHandle::FreeDropped() {
  for (Dropped object : AllDropped()) Free(object);
  AllDropped().clear();
}

void GpuHandle::InvalidateAll() {
  AllDropped().clear();
  spareNames.clear();
  ++currentContext;
}

}  // namespace engine
