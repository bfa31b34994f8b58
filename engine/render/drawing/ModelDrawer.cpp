#include "engine/render/drawing/ModelDrawer.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <bit>
#include <tuple>

#include "engine/render/device/Texture.h"
#include "engine/render/device/Upload.h"
#include "engine/render/drawing/ModelShaders.h"

namespace engine {

namespace {

bool IsVisible(const Model& model, std::span<const Matrix> parts, const ViewPlanes& view) {
  // A large model is a room, and its parts are walls. Walls only ever sink into the ground, so whatever is visible of
  // them is still within the bounds that the room has at rest.
  if (model.IsLarge()) return view.MayShow(model.TotalBounds(), parts[0]);

  for (size_t part = 0; part < parts.size(); ++part) {
    if (view.MayShow(model.Bounds(static_cast<int>(part)), parts[part])) return true;
  }
  return false;
}

}  // namespace

ModelDrawer::ModelDrawer()
    : shadowPass{.drawsShadows = true,
                 .shader = Shader("shadow", {SceneBlock::source, modelShaders::readRecord, modelShaders::shadowVertex},
                                  {modelShaders::shadowFragment})},
      litPass{.drawsShadows = false,
              .shader = Shader("lit", {SceneBlock::source, modelShaders::readRecord, modelShaders::litVertex},
                               {SceneBlock::source, modelShaders::litFragment})} {
  shadowPass.shader.SetTexture("records", 0);
  litPass.shader.SetTexture("records", 0);
  litPass.shader.SetTexture("shadowMap", 1);

  glBindBuffer(GL_TEXTURE_BUFFER, recordBuffer.Make());
  glBindTexture(GL_TEXTURE_BUFFER, recordTexture.Make());
  glTexBuffer(GL_TEXTURE_BUFFER, GL_RGBA32F, recordBuffer.Id());

  constexpr int size = SceneBlock::shadowPixels;
  glBindTexture(GL_TEXTURE_2D, shadowMap.Make());
  glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, size, size, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, nullptr);
  SetLinearFiltering();
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
  glBindFramebuffer(GL_FRAMEBUFFER, shadowTarget.Make());
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, shadowMap.Id(), 0);
  glDrawBuffer(GL_NONE);
  glReadBuffer(GL_NONE);
}

// Preparation

void ModelDrawer::Prepare(const DrawList& list, const SceneBlock& scene) {
  const ViewPlanes shadowView(scene.ToShadow()), cameraView(scene.ToClip());
  FindVisibleItems(list, shadowView, cameraView);

  records.clear();
  rangeStarts.clear();
  rangeCounts.clear();
  shadowPass.batches.clear();
  litPass.batches.clear();
  for (const VisibleItem& visible : visibleItems) {
    const DrawList::Item& item = list.items[visible.index];
    const Model& model = *item.model;
    const std::span<const Matrix> parts = list.PartsOf(item);
    const auto firstRow = static_cast<int>(records.size());
    modelShaders::WriteRecord(item.look, parts, records);
    if (visible.hasShadow) AddToBatches(shadowPass, model, parts, firstRow, shadowView);
    if (visible.isLit) AddToBatches(litPass, model, parts, firstRow, cameraView);
  }

  glBindBuffer(GL_TEXTURE_BUFFER, recordBuffer.Id());
  Upload(GL_TEXTURE_BUFFER, std::as_bytes(std::span(records)), GL_STREAM_DRAW);
}

void ModelDrawer::FindVisibleItems(const DrawList& list, const ViewPlanes& shadowView, const ViewPlanes& cameraView) {
  visibleItems.clear();
  for (size_t i = 0; i < list.items.size(); ++i) {
    const DrawList::Item& item = list.items[i];
    if (item.look.transparency >= 1) continue;
    const std::span<const Matrix> parts = list.PartsOf(item);
    const bool hasShadow = item.look.castsShadow && IsVisible(*item.model, parts, shadowView);
    const bool isLit = IsVisible(*item.model, parts, cameraView);
    if (hasShadow || isLit) visibleItems.push_back({.index = i, .hasShadow = hasShadow, .isLit = isLit});
  }

  // A batch can only draw copies whose records follow each other. So the copies of a model are sorted like this:
  //   only the shadow is visible | both are | only the copy itself is
  //   [------- shadow pass ----------------]
  //                                [----------- lit pass -----------]
  const auto order = [&](const VisibleItem& visible) {
    const auto model = std::bit_cast<uintptr_t>(list.items[visible.index].model);
    return std::tuple(model, visible.isLit, !visible.hasShadow, visible.index);
  };
  std::ranges::sort(visibleItems, {}, order);
}

void ModelDrawer::AddToBatches(Pass& pass, const Model& model, std::span<const Matrix> parts, int firstRow,
                               const ViewPlanes& view) {
  if (model.IsLarge()) {
    const size_t firstRange = rangeStarts.size();
    AddVisibleRanges(pass, model, parts, view);
    const size_t ranges = rangeStarts.size() - firstRange;
    if (ranges == 0) return;
    pass.batches.push_back(
        {.model = &model, .firstRow = firstRow, .copies = 1, .firstRange = firstRange, .ranges = ranges});
    return;
  }

  // The records of further copies follow that of the first, because Prepare goes through the sorted items.
  const bool isFirstCopy = pass.batches.empty() || pass.batches.back().model != &model;
  if (isFirstCopy) pass.batches.push_back({.model = &model, .firstRow = firstRow});
  ++pass.batches.back().copies;
}

void ModelDrawer::AddVisibleRanges(const Pass& pass, const Model& model, std::span<const Matrix> parts,
                                   const ViewPlanes& view) {
  int previousEnd = -1;
  for (const Model::Section& section : model.Sections()) {
    if (pass.drawsShadows && !section.castsShadow) continue;
    if (!view.MayShow(section.bounds, parts[static_cast<size_t>(section.part)])) continue;

    const bool continuesRange = section.first == previousEnd;
    if (continuesRange) {
      rangeCounts.back() += section.count;
    } else {
      rangeStarts.push_back(section.first);
      rangeCounts.push_back(section.count);
    }
    previousEnd = section.first + section.count;
  }
}

// Drawing

void ModelDrawer::DrawShadows() {
  glBindFramebuffer(GL_FRAMEBUFFER, shadowTarget.Id());
  glViewport(0, 0, SceneBlock::shadowPixels, SceneBlock::shadowPixels);
  glEnable(GL_DEPTH_TEST);
  glDepthMask(GL_TRUE);
  glClear(GL_DEPTH_BUFFER_BIT);
  glDisable(GL_CULL_FACE);  // walls have no back faces, but must cast shadows all the same
  glDisable(GL_BLEND);
  DrawBatches(shadowPass);
}

void ModelDrawer::Draw() {
  glEnable(GL_DEPTH_TEST);
  glDepthMask(GL_TRUE);
  glEnable(GL_CULL_FACE);
  glFrontFace(GL_CW);
  glDisable(GL_BLEND);
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, shadowMap.Id());
  glEnable(GL_SAMPLE_ALPHA_TO_COVERAGE);  // objects that fade out are drawn into some of the samples only,
  glEnable(GL_SAMPLE_ALPHA_TO_ONE);       // but are opaque there
  DrawBatches(litPass);
  glDisable(GL_SAMPLE_ALPHA_TO_COVERAGE);
  glDisable(GL_SAMPLE_ALPHA_TO_ONE);
}

void ModelDrawer::DrawBatches(const Pass& pass) {
  pass.shader.Use();
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_BUFFER, recordTexture.Id());
  for (const Batch& batch : pass.batches) {
    const Model& model = *batch.model;
    model.Bind();
    glUniform2i(pass.batchUniform, batch.firstRow, modelShaders::RowsPerRecord(model.PartCount()));
    ++calls;
    if (model.IsLarge()) {
      const int* starts = &rangeStarts[batch.firstRange];
      const int* counts = &rangeCounts[batch.firstRange];
      glMultiDrawArrays(GL_TRIANGLES, starts, counts, static_cast<int>(batch.ranges));
      for (size_t i = 0; i < batch.ranges; ++i) triangles += static_cast<size_t>(counts[i]) / 3;
    } else {
      glDrawArraysInstanced(GL_TRIANGLES, 0, static_cast<int>(model.TriangleCount() * 3), batch.copies);
      triangles += model.TriangleCount() * static_cast<size_t>(batch.copies);
    }
  }
}

}  // namespace engine
