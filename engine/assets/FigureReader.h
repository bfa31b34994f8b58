#pragma once
#include <filesystem>
#include <string_view>

#include "engine/render/shapes/Figure.h"

namespace engine {

// Reads a model from its text below a folder. The text is a list of shapes, each on a line of its own, below the name
// of the part that they belong to; "//" begins a comment:
//
//   height 1.8                   where the colours are at full light; left out, that is the top
//   scale 1.2
//   legR @.2 .44 0:              a part and its joint; legL mirrors it, unless it has lines of its own
//     box .26 .26 .3 @0 -.12 0 #4B3A34
//   axe in armR @.03 -.5 .06 r70 0 0:
//     cyl .04 .05 1.25 @0 .34 0 #7A5233 n6
//
// Legs and body stand on the root, other parts on the body unless "in" names another; what comes before any part is the
// root's own. Shapes: box w h d, cyl bottom-radius top-radius height, ball and gem with three radii, ring radius tube,
// plate thickness. Options, in any order:
//
//   @x y z   centre               r x y z  turned, in degrees     m       mirrored in x as well
//   #RRGGBB  colour               e1.2     glow                   nx box  n copies, scattered by s x y z
//   n6       sides, of a ball 0   ph0      first corner           b.05    bevel
//   t.8/1    size of the top      k.4      waist of a gem         p x,y … outline of a plate
//   q4       sides of a tube      arc0..90 part of a ring         x1.5    size of a part or a model
//
// A path takes in another model: "props/light/fire x1.5 @0 1.1 1.1". Its shapes without a colour get the one given
// here. "like PATH" starts from another model: parts of the same name replace its own, "without NAME ..." drops some
// with all that they carry, and "repaint #RRGGBB #RRGGBB" exchanges a colour.
Figure ReadFigure(const std::filesystem::path& folder, std::string_view path);

}  // namespace engine
