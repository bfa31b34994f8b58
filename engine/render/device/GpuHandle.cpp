#include "engine/render/device/GpuHandle.h"

#include <epoxy/gl.h>

namespace engine {

namespace {

struct Dropped {
  GpuHandle::Kind kind;
  unsigned id;
};

std::vector<Dropped>& AllDropped() {
  static auto* dropped = new std::vector<Dropped>;  // models that live to the program's end still come here
  return *dropped;
}
int currentContext = 1;

void Free(Dropped what) {
  switch (what.kind) {
    case GpuHandle::Kind::Buffer:
      return glDeleteBuffers(1, &what.id);
    case GpuHandle::Kind::VertexArray:
      return glDeleteVertexArrays(1, &what.id);
    case GpuHandle::Kind::Texture:
      return glDeleteTextures(1, &what.id);
    case GpuHandle::Kind::Renderbuffer:
      return glDeleteRenderbuffers(1, &what.id);
    case GpuHandle::Kind::Framebuffer:
      return glDeleteFramebuffers(1, &what.id);
    case GpuHandle::Kind::Program:
      return glDeleteProgram(what.id);
  }
}

}  // namespace

unsigned GpuHandle::Id() const {
  return context == currentContext ? id : 0;
}

unsigned GpuHandle::Make() {
  Drop();
  context = currentContext;
  switch (kind) {
    case Kind::Buffer:
      glGenBuffers(1, &id);
      break;
    case Kind::VertexArray:
      glGenVertexArrays(1, &id);
      break;
    case Kind::Texture:
      glGenTextures(1, &id);
      break;
    case Kind::Renderbuffer:
      glGenRenderbuffers(1, &id);
      break;
    case Kind::Framebuffer:
      glGenFramebuffers(1, &id);
      break;
    case Kind::Program:
      id = glCreateProgram();
      break;
  }
  return id;
}

void GpuHandle::Drop() {
  if (Id()) AllDropped().push_back({kind, id});
  id = 0;
}

void GpuHandle::FreeDropped() {
  for (Dropped what : AllDropped()) Free(what);
  AllDropped().clear();
}

void GpuHandle::ForgetAll() {
  AllDropped().clear();
  ++currentContext;
}

}  // namespace engine
