#pragma once
#include <filesystem>
#include <string_view>

#include "engine/render/shapes/ModelSource.h"

namespace engine {

// Reads a model from a text file in `folder`. The file lists shapes, one per line, below the name of the part that they
// belong to. "//" starts a comment:
//
//   height 1.8                   colours get brighter up to this height; the default is the top of the model
//   scale 1.2
//   legR @.2 .44 0:              a part and the position of its joint; legL mirrors it unless defined separately
//     box .26 .26 .3 @0 -.12 0 #4B3A34
//   axe in armR @.03 -.5 .06 r70 0 0:
//     cyl .04 .05 1.25 @0 .34 0 #7A5233 n6
//
// Legs and body are attached to the root, and other parts to the body if there is one, unless "in" names another
// parent. Shapes before the first part belong to the root. Shapes: box with width, height and depth; cyl with bottom
// radius, top radius and height; ball and gem with three radii; ring with radius and tube radius; plate with thickness.
// Options, in any order:
//
//   @x y z   position             rx y z   rotation in degrees     m       adds a copy mirrored in x
//   #RRGGBB  colour               e1.2     glow                    9x box  9 copies, scattered by up to sx y z
//   n6       number of sides      ph.5     turn by half a side     b.05    bevel
//   t.8/1    size of the top      k.4      waist of a gem          px,y …  outline of a plate
//   q4       sides of a tube      arc0..90 part of a ring          x1.5    size of a part or a model
//
// n0 makes a ball coarser. t.8/1 gives the top of a box 80% of the width of its bottom, and the same depth.
//
// A path inserts another model: "props/light/fire x1.5 @0 1.1 1.1". Its shapes without a colour use the one given here.
// "like PATH" starts with a copy of another model: parts defined afterwards replace its parts of the same name,
// "without NAME ..." removes parts including everything attached to them, and "repaint #RRGGBB #RRGGBB" replaces a
// colour.
ModelSource ReadModel(const std::filesystem::path& folder, std::string_view path);

}  // namespace engine
