#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/shapes/ModelSource.h"

namespace engine {

// A model while its file is being read. Parts refer to each other by name and may be in any order, and those on the
// left may still be missing. Finish completes the model.
struct ModelDraft {
  struct Part {
    std::string name, parent;
    Vector3 joint;  // in the parent's space
    Rotation rotation;
    float scale = 1;
    std::vector<Solid> solids;
  };

  float scale = 1;
  Shading shading;
  std::vector<Part> parts{{"root"}};  // the root is always the first

  Part* Find(std::string_view name);  // null if there is none
  Part& Need(std::string_view name);  // throws if there is none
  void AddOrReplace(Part part);
  void Remove(std::string_view name);  // also removes all parts that are attached to it
  // Returns false if nothing has the old colour.
  bool Repaint(Colour oldColour, Colour newColour, float minGlow);

  // Adds the missing parts on the left as mirror images of those on the right, and puts parents before their children.
  ModelSource Finish() &&;
};

}  // namespace engine
