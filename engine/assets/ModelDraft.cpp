/*
 * Edits the parts of a model by name while its file is read, then converts them into a
 * ModelSource, where parents are given by index. Finish comes last, because it moves the parts out
 * of the draft. Until then the root has to remain the first part, which Remove and Finish rely on.
 */
#include "engine/assets/ModelDraft.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

namespace engine {

// The pointer is valid only until parts are added or removed.
ModelDraft::Part* ModelDraft::Find(std::string_view name) {
  const auto found = std::ranges::find(parts, name, &Part::name);
  return found == parts.end() ? nullptr : &*found;
}

ModelDraft::Part& ModelDraft::Need(std::string_view name) {
  if (Part* part = Find(name)) return *part;
  throw std::invalid_argument(fmt::format("there is no part \"{}\"", name));
}

// The new part takes the place of the old one and none of its shapes are kept. Since the place
// stays the same, replacing the root leaves it in front.
void ModelDraft::AddOrReplace(Part part) {
  if (Part* existing = Find(part.name))
    *existing = std::move(part);
  else
    parts.push_back(std::move(part));
}

void ModelDraft::Remove(std::string_view name) {
  if (&Need(name) == &parts.front()) throw std::invalid_argument("the root of a model can't be removed");

  // Children may come before their parents, so search until a whole pass finds no more of them.
  std::set<std::string, std::less<>> removed{std::string(name)};
  bool foundMore = true;
  while (foundMore) {
    foundMore = false;
    for (const Part& part : parts) {
      // Skipping names that are already in the set is what ends the search; otherwise a found
      // child would start another pass forever.
      if (!removed.contains(part.parent) || removed.contains(part.name)) continue;
      removed.insert(part.name);
      foundMore = true;
    }
  }
  std::erase_if(parts, [&](const Part& part) { return removed.contains(part.name); });
}

bool ModelDraft::Repaint(Colour oldColour, Colour newColour, float minGlow) {
  bool isFound = false;
  for (Part& part : parts) {
    for (Solid& solid : part.solids) {
      if (solid.colour != oldColour) continue;
      isFound = true;
      solid.colour = newColour;
      // A glow can rise but not fall: with a minimum of .8, .5 becomes .8 and 1.2 stays.
      solid.glow = std::max(solid.glow, minGlow);
    }
  }
  return isFound;
}

// Finishing

namespace {

bool IsOnTheRight(std::string_view partName) {
  return partName.ends_with('R');
}

// "armR" becomes "armL". Names of parts in the middle stay the same.
std::string OppositeName(std::string name) {
  if (IsOnTheRight(name)) name.back() = 'L';
  return name;
}

// The parent's name is changed as well, so an axeR in armR gives an axeL in armL.
ModelDraft::Part MirrorImage(const ModelDraft::Part& part) {
  const Rotation& r = part.rotation;
  ModelDraft::Part image{.name = OppositeName(part.name),
                         .parent = OppositeName(part.parent),
                         .joint = {-part.joint.x, part.joint.y, part.joint.z},
                         .rotation = {r.x, -r.y, -r.z, r.w},  // only turns about the x axis keep their direction
                         .scale = part.scale,
                         .solids = {}};
  for (const Solid& solid : part.solids) image.solids.push_back(solid.Mirrored());
  return image;
}

// -1 if it hasn't been added yet.
int IndexOf(const std::vector<ModelSource::Part>& parts, std::string_view name) {
  const auto found = std::ranges::find(parts, name, &ModelSource::Part::name);
  return found == parts.end() ? -1 : static_cast<int>(found - parts.begin());
}

}  // namespace

ModelSource ModelDraft::Finish() && {
  // Collected separately, because adding to the parts inside the loop could invalidate its
  // iterators.
  std::vector<Part> leftParts;
  for (const Part& part : parts) {
    if (IsOnTheRight(part.name) && !Find(OppositeName(part.name))) leftParts.push_back(MirrorImage(part));
  }
  std::ranges::move(leftParts, std::back_inserter(parts));
  // Replaces any scale that the root was given as a part.
  parts.front().scale = scale;

  ModelSource source;
  source.shading = shading;
  // Each pass adds the parts whose parents have already been added.
  while (!parts.empty()) {
    std::vector<Part> waiting;
    for (Part& part : parts) {
      const int parent = IndexOf(source.parts, part.parent);
      // The root is accepted without a parent and gets the index -1.
      if (parent >= 0 || part.name == "root")
        source.parts.push_back({{part.name, parent, part.joint, part.rotation, part.scale}, std::move(part.solids)});
      else
        waiting.push_back(std::move(part));
    }
    // Nothing was added in this pass, so further passes would not help either: a parent is
    // missing, or parts are attached in a circle. Moved parts still count in the size of the old
    // list.
    if (waiting.size() == parts.size()) {
      const Part& orphan = waiting.front();
      throw std::runtime_error(
          fmt::format("the part \"{}\" is attached to \"{}\", which doesn't exist", orphan.name, orphan.parent));
    }
    parts = std::move(waiting);
  }
  return source;
}

}  // namespace engine
