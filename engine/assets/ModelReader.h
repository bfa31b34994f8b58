#pragma once
#include <filesystem>
#include <string_view>

#include "engine/render/shapes/ModelSource.h"

namespace engine {

// Reads a model from a text file in `folder`. A model consists of parts, such as legs, and each part of shapes:
//
//   legR @.2 .44 0:                        // the right leg; "@" is where its joint is
//     box .26 .26 .3 @0 -.12 0 #4B3A34     // a brown box of this width, height and depth, .12 below the joint
//   axe in armR @.03 -.5 .06 r70 0 0:      // an axe that belongs to the right arm, turned by 70 degrees
//     cyl .04 .05 1.25 @0 .34 0 #7A5233    // its handle
//
// Parts
// A line that ends with ":" begins a part. All shapes below it turn with this part about its joint. Shapes before the
// first part belong to the root, which every model has.
// - "in armR" attaches the part to another one. If that is missing, legs and body are attached to the root, and all
//   other parts to the body. If there is no body above them, they are attached to the root as well.
// - A part whose name ends in R also appears on the left: legR adds a legL, unless the file defines legL itself.
//
// Shapes, with their sizes
//   box .2 .4 .1        width, height and depth
//   cyl .2 .1 .5        radius at the bottom, radius at the top, height
//   ball .2 .3 .2       radius along each axis
//   gem .2 .3 .2        two pyramids with a common base; radius along each axis
//   ring .5 .1          radius of the ring, and of the tube that it consists of
//   plate .1            thickness; the outline is given by the option p
//
// Options of shapes, in any order
//   @0 1.2 0            position
//   r0 90 0             rotation in degrees
//   x1.5                1.5 times as large. Parts and models have this option, too
//   m                   adds a second one on the other side, mirrored in x
//   #4B3A34             colour
//   e1.2                glow
//   n6                  6 sides, for cyl, gem and ring. A ball only has "n0", which makes it coarser
//   q4                  4 sides for the tube of a ring
//   ph.5                turns the corners of a cyl or gem by half a side
//   b.05                width of the bevelled edges of a box
//   t.8/1               the top of a box has 80% of the width of its bottom, and the same depth
//   k.4                 moves the common base of a gem up, by 40% of the way to its tip
//   arc0..90            only this part of a ring, in degrees
//   p0,0 1,0 0,1        corners of the outline of a plate
// To scatter several copies, write "9x box .1 .1 .1 s1 0 2": each of the 9 is moved by up to 1 in x and up to 2 in z.
//
// Other models
//   props/light/fire @0 1.1 1.1 #FF8020    inserts a model. It may have the options @, r, x, m and a colour, which is
//                                          used for all its shapes that don't have their own
//   like heroes/dwarf                      begins with a copy of a model, and must be the first line. Parts defined
//                                          below replace parts of the copy that have the same name
//   without axe shield                     removes parts of that copy, and everything attached to them
//   repaint #F0B643 #7FC8B8 e.8            replaces a colour in that copy, and may add a glow
//
// The whole model
//   scale 1.2           makes the whole model larger
//   height 1.8          doesn't change the size, but the shading: colours get brighter up to this height. By default,
//                       that is the top of the model
ModelSource ReadModel(const std::filesystem::path& folder, std::string_view path);

}  // namespace engine
