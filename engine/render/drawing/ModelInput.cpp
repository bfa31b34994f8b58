#include "engine/render/drawing/ModelInput.h"

namespace engine::modelInput {

// A record consists of rows of four floats:
//   0     the tint
//   1     glow, rim, transparency, unused
//   2-4   the matrix that moves the first part into the world, without its last row, which is always 0 0 0 1
//   5-7   the matrix of the second part, and so on

namespace {
constexpr int rowsBeforeParts = 2, rowsPerPart = 3;
}

int RowsPerRecord(int partCount) {
  return rowsBeforeParts + rowsPerPart * partCount;
}

void WriteRecord(const Look& look, std::span<const Matrix> partsToWorld, std::vector<Vector4>& rows) {
  rows.push_back({look.tint.r, look.tint.g, look.tint.b, look.tint.a});
  rows.push_back({look.glow, look.rim, look.transparency, 0});
  for (const Matrix& m : partsToWorld) {
    for (int row = 0; row < rowsPerPart; ++row) rows.push_back({m(row, 0), m(row, 1), m(row, 2), m(row, 3)});
  }
}

static_assert(rowsBeforeParts == 2 && rowsPerPart == 3, "the shader writes these numbers out");
const std::string_view source = R"(
// The vertex
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec4 colour;
layout(location = 3) in uvec2 glowAndPart;  // the glow in steps of 1/256, and the number of the part

// The records
uniform samplerBuffer records;
uniform ivec2 batch;  // the row where the record of the first copy starts, and the number of rows in each record

vec4 RecordRow(int row) { return texelFetch(records, batch.x + gl_InstanceID * batch.y + row); }

struct Look {
  vec4 tint;  // alpha is how far it replaces the model's own colours
  float glow, rim, transparency;
};
Look ReadLook() {
  vec4 numbers = RecordRow(1);
  return Look(RecordRow(0), numbers.x, numbers.y, numbers.z);
}

mat4x3 PartToWorld(int part) {
  int first = 2 + part * 3;
  // GLSL builds a matrix from its columns, so the rows have to be transposed.
  return transpose(mat3x4(RecordRow(first), RecordRow(first + 1), RecordRow(first + 2)));
}
)";

}  // namespace engine::modelInput
