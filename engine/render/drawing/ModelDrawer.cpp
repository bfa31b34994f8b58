#include "engine/render/drawing/ModelDrawer.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <tuple>

#include "engine/render/device/Texture.h"
#include "engine/render/device/Upload.h"
#include "engine/render/drawing/ModelInput.h"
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

// Adds the vertices in the visible sections of a large model to the ranges. Sections that follow each other become a
// single range.
void AddVisibleRanges(const Model& model, std::span<const Matrix> parts, const ViewPlanes& view, bool onlyShadows,
                      std::vector<int>& starts, std::vector<int>& lengths) {
  int previousEnd = -1;
  for (const Model::Section& section : model.Sections()) {
    if (onlyShadows && !section.castsShadow) continue;
    if (!view.MayShow(section.bounds, parts[static_cast<size_t>(section.part)])) continue;

    const bool continuesRange = section.first == previousEnd;
    if (continuesRange) {
      lengths.back() += section.count;
    } else {
      starts.push_back(section.first);
      lengths.push_back(section.count);
    }
    previousEnd = section.first + section.count;
  }
}

// Encloses everything that may cast a shadow into the view.
ViewPlanes CastersFor(ViewPlanes view, const DrawList& list, const SceneBlock& scene) {
  constexpr float steps = 1;  // parts of the floor may be this much lower than the hero's feet
  view.IncludeCasters(list.light.towardsSun, list.focus.y - steps);
  view.Intersect(ViewPlanes(scene.ToShadow()));
  return view;
}

// These say which models are part of a pass.
bool CastsShadow(const Look& look) {
  return look.castsShadow;
}
bool IsSolid(const Look& look) {
  return look.transparency <= 0;
}
bool IsFading(const Look& look) {
  return look.transparency > 0;
}
bool IsAny(const Look&) {
  return true;
}
bool IsNone(const Look&) {
  return false;
}

}  // namespace

ModelDrawer::ModelDrawer(const RenderQuality& quality)
    : quality(quality),
      shadowShader("shadow", {SceneBlock::Source(quality), modelInput::source, modelShaders::shadowVertex},
                   {modelShaders::shadowFragment}),
      litShader("lit", {SceneBlock::Source(quality), modelInput::source, modelShaders::litVertex},
                {SceneBlock::Source(quality), modelShaders::litFragment}),
      fogShader("fog", {SceneBlock::Source(quality), modelShaders::fogVertex}, {modelShaders::fogFragment}),
      shadowPass{.shader = shadowShader, .contains = CastsShadow, .drawsShadows = true},
      litPass{.shader = litShader, .contains = quality.isMultisampled ? IsAny : IsSolid},
      fadingPass{.shader = litShader, .contains = quality.isMultisampled ? IsNone : IsFading} {
  noVertices.Make();
  shadowShader.SetTexture("records", 0);
  litShader.SetTexture("records", 0);
  litShader.SetTexture("shadowMap", 1);

  glBindBuffer(GL_TEXTURE_BUFFER, recordBuffer.Make());
  glBindTexture(GL_TEXTURE_BUFFER, recordTexture.Make());
  glTexBuffer(GL_TEXTURE_BUFFER, GL_RGBA32F, recordBuffer.Id());

  const int size = quality.shadowPixels;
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
  records.clear();
  const ViewPlanes view(scene.ToClip());
  Prepare(shadowPass, list, CastersFor(view, list, scene));
  Prepare(litPass, list, view);
  Prepare(fadingPass, list, view);
  glBindBuffer(GL_TEXTURE_BUFFER, recordBuffer.Id());
  Upload(GL_TEXTURE_BUFFER, std::as_bytes(std::span(records)), GL_STREAM_DRAW);
}

void ModelDrawer::Prepare(Pass& pass, const DrawList& list, const ViewPlanes& view) {
  FindVisibleItems(pass, list, view);
  std::vector<Batch>& batches = pass.batches;
  batches.clear();
  pass.rangeStarts.clear();
  pass.rangeLengths.clear();
  for (const DrawList::Item* item : visibleItems) {
    const Model& model = *item->model;
    const std::span<const Matrix> parts = list.PartsOf(*item);
    const bool isFurtherCopy = !batches.empty() && batches.back().model == &model;
    if (isFurtherCopy && !model.IsLarge()) {
      ++batches.back().copies;
    } else {
      const size_t firstRange = pass.rangeStarts.size();
      if (model.IsLarge()) AddVisibleRanges(model, parts, view, pass.drawsShadows, pass.rangeStarts, pass.rangeLengths);
      batches.push_back({.model = &model,
                         .firstRow = static_cast<int>(records.size()),
                         .firstRange = firstRange,
                         .ranges = pass.rangeStarts.size() - firstRange});
    }
    modelInput::WriteRecord(item->look, parts, records);
  }
}

// Sorts them by model, because the copies in a batch must follow each other. Copies stay in the order of the list.
// Rooms come last, so that no time is wasted on what is hidden behind creatures and furniture.
void ModelDrawer::FindVisibleItems(const Pass& pass, const DrawList& list, const ViewPlanes& view) {
  visibleItems.clear();
  for (const DrawList::Item& item : list.items) {
    if (item.look.transparency < 1 && pass.contains(item.look) && IsVisible(*item.model, list.PartsOf(item), view))
      visibleItems.push_back(&item);
  }
  const auto order = [](const DrawList::Item* item) { return std::tuple(item->model->IsLarge(), item->model, item); };
  std::ranges::sort(visibleItems, {}, order);  // unlike stable_sort, this allocates no memory
}

// Drawing

void ModelDrawer::DrawShadows() {
  glBindFramebuffer(GL_FRAMEBUFFER, shadowTarget.Id());
  glViewport(0, 0, quality.shadowPixels, quality.shadowPixels);
  glEnable(GL_DEPTH_TEST);
  glDepthMask(GL_TRUE);
  glClear(GL_DEPTH_BUFFER_BIT);
  glDisable(GL_BLEND);
  DrawBatches(shadowPass);
}

void ModelDrawer::Draw() {
  glEnable(GL_DEPTH_TEST);
  glDepthMask(GL_TRUE);
  glDisable(GL_BLEND);
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, shadowMap.Id());
  if (quality.isMultisampled) {
    glEnable(GL_SAMPLE_ALPHA_TO_COVERAGE);  // objects that fade out are drawn into some of the samples only,
    glEnable(GL_SAMPLE_ALPHA_TO_ONE);       // but are opaque there
  }
  DrawBatches(litPass);
  glDisable(GL_SAMPLE_ALPHA_TO_COVERAGE);
  glDisable(GL_SAMPLE_ALPHA_TO_ONE);
}

void ModelDrawer::DrawFog() {
  glDepthMask(GL_FALSE);
  glDepthFunc(GL_LEQUAL);  // it is as far away as the cleared background
  fogShader.Use();
  glBindVertexArray(noVertices.Id());
  glDrawArrays(GL_TRIANGLES, 0, 3);
  ++calls;
  glDepthFunc(GL_LESS);
}

void ModelDrawer::DrawFading() {
  if (fadingPass.batches.empty()) return;
  glDepthMask(GL_TRUE);
  glDisable(GL_BLEND);

  // Draw the depth first. Otherwise, the far side of a model would show through its near side.
  glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
  DrawBatches(fadingPass);
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);

  glDepthFunc(GL_EQUAL);
  glEnable(GL_BLEND);
  // The image behind stays opaque, although the model isn't.
  glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  DrawBatches(fadingPass);
  glDepthFunc(GL_LESS);
}

void ModelDrawer::DrawBatches(const Pass& pass) {
  glEnable(GL_CULL_FACE);  // also for shadows: the side of an object that faces the sun casts all of it
  glFrontFace(GL_CW);
  pass.shader.Use();
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_BUFFER, recordTexture.Id());
  for (const Batch& batch : pass.batches) {
    const Model& model = *batch.model;
    model.Bind();
    glUniform2i(pass.batchUniform, batch.firstRow, modelInput::RowsPerRecord(model.PartCount()));
    ++calls;
    if (model.IsLarge()) {
      const int* starts = pass.rangeStarts.data() + batch.firstRange;
      const int* lengths = pass.rangeLengths.data() + batch.firstRange;
      glMultiDrawArrays(GL_TRIANGLES, starts, lengths, static_cast<int>(batch.ranges));
      for (size_t i = 0; i < batch.ranges; ++i) triangles += static_cast<size_t>(lengths[i]) / 3;
    } else {
      glDrawArraysInstanced(GL_TRIANGLES, 0, static_cast<int>(model.TriangleCount() * 3), batch.copies);
      triangles += model.TriangleCount() * static_cast<size_t>(batch.copies);
    }
  }
}

}  // namespace engine
