#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "engine/render/drawing/DrawList.h"

// What the vertex shaders of models read: the vertices of a model, and a record for each copy of it. The record says
// how the copy looks, and where each part of the model is.
namespace engine::modelInput {

extern const std::string_view source;  // the GLSL declarations, to be included in vertex shaders

// Appends a record to `rows`. `partsToWorld` has a matrix for each part of the model.
void WriteRecord(const Look& look, std::span<const Matrix> partsToWorld, std::vector<Vector4>& rows);
int RowsPerRecord(int partCount);

}  // namespace engine::modelInput
