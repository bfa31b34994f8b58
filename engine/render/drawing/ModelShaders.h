#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "engine/render/drawing/DrawList.h"

// The shaders that draw models, and the records that they read. A record describes one copy of a model: how it looks,
// and where each of its parts is.
namespace engine::modelShaders {

// Appends a record to `rows`. `partsToWorld` has a matrix for each part of the model.
void WriteRecord(const Look& look, std::span<const Matrix> partsToWorld, std::vector<Vector4>& rows);
int RowsPerRecord(int partCount);

// GLSL sources. All but shadowFragment need SceneBlock::source, and the vertex shaders also need readRecord.
extern const std::string_view readRecord;
extern const std::string_view shadowVertex, shadowFragment;
extern const std::string_view litVertex, litFragment;

}  // namespace engine::modelShaders
