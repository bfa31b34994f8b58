#pragma once
#include <span>

#include "game/world/scenery/StoneFace.h"

namespace world {

// The corner of a wall or a cliff, where a face on the north side of a cell meets one on its west side:
//
//    seen from above             seen from outside, in front of the corner
//
//          north face                  north face      west face
//        #------------         [       ][    ][####|##][      ][    ]
//   west |                     [     ][        ][##|####][    ][    ]
//   face |    cell             [      ][     ][####|##][     ][     ]
//        |
//
// The blocks at the corner (#) belong to both faces. They are long on one face and short on the other, alternating from
// row to row.
void AddCornerRows(PieceBuilder& piece, std::span<const float> heights);  // one row for each height, from the bottom up
// Adds a ledge along both faces. `overhang` is how far it continues beyond the other ends of the faces.
void AddCornerLedge(PieceBuilder& piece, const Ledge& ledge, float overhang, engine::Colour colour);

}  // namespace world
