#include "engine/render/drawing/EffectDrawer.h"

#include <epoxy/gl.h>

#include "engine/render/device/Upload.h"
#include "engine/render/drawing/EffectShaders.h"
#include "engine/render/drawing/ToneMapping.h"

namespace engine {

EffectDrawer::Stream::Stream(int stride, std::initializer_list<Attribute> attributes, Per per) {
  glBindVertexArray(layout.Make());
  glBindBuffer(GL_ARRAY_BUFFER, buffer.Make());
  unsigned location = 0;
  size_t offset = 0;
  for (Attribute attribute : attributes) {
    const auto* start = reinterpret_cast<const void*>(offset);
    const int floats = attribute == Attribute::Integer ? 1 : static_cast<int>(attribute);
    if (attribute == Attribute::Integer)  // read as a float, it would be so tiny that many graphics cards take it for 0
      glVertexAttribIPointer(location, 1, GL_INT, stride, start);
    else
      glVertexAttribPointer(location, floats, GL_FLOAT, GL_FALSE, stride, start);
    glEnableVertexAttribArray(location);
    if (per == Per::Instance) glVertexAttribDivisor(location, 1);
    offset += static_cast<size_t>(floats) * sizeof(float);
    ++location;
  }
}

template <class T>
void EffectDrawer::Stream::Fill(std::span<const T> values) {
  glBindVertexArray(layout.Id());
  glBindBuffer(GL_ARRAY_BUFFER, buffer.Id());
  Upload(GL_ARRAY_BUFFER, std::as_bytes(values), GL_STREAM_DRAW);
}

static_assert(sizeof(FloorMark) == 32 * sizeof(float) && sizeof(Sprite) == 15 * sizeof(float),
              "the attributes below must match these structs");

EffectDrawer::EffectDrawer(const RenderQuality& quality)
    : quality(quality),
      markShader(
          "mark", {SceneBlock::Source(quality), effectShaders::depth, effectShaders::mark, effectShaders::markVertex},
          {SceneBlock::Source(quality), toneMapping::blending, effectShaders::mark, effectShaders::markFragment}),
      trailShader("trail", {SceneBlock::Source(quality), effectShaders::trailVertex},
                  {SceneBlock::Source(quality), toneMapping::blending, effectShaders::trailFragment}),
      spriteShader(
          "sprite",
          {SceneBlock::Source(quality), effectShaders::depth, effectShaders::spriteKinds, effectShaders::spriteVertex},
          {SceneBlock::Source(quality), toneMapping::blending, effectShaders::spriteKinds,
           effectShaders::spriteFragment}),
      marks(sizeof(FloorMark),
            {Stream::Four, Stream::Four, Stream::Four, Stream::Four, Stream::Four, Stream::Four, Stream::Four,
             Stream::Four},
            Stream::Per::Instance),
      trails(sizeof(TrailVertex), {Stream::Four, Stream::Four, Stream::Four}, Stream::Per::Vertex),
      sprites(sizeof(Sprite), {Stream::Integer, Stream::Three, Stream::Two, Stream::One, Stream::Three, Stream::Four},
              Stream::Per::Instance) {}

void EffectDrawer::Draw(const DrawList& list, const SceneBlock& scene) {
  glEnable(GL_DEPTH_TEST);
  glDepthMask(GL_FALSE);
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC1_COLOR);  // the shaders say what is added and what is hidden

  if (!list.marks.empty()) {
    marks.Fill(std::span(list.marks));
    markShader.Use();
    glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, static_cast<int>(list.marks.size()));
    ++calls;
  }
  BuildTrails(list);
  if (!trailVertices.empty()) {
    trails.Fill(std::span<const TrailVertex>(trailVertices));
    trailShader.Use();
    glDrawArrays(GL_TRIANGLE_STRIP, 0, static_cast<int>(trailVertices.size()));
    ++calls;
  }
  FindVisibleSprites(list, scene.ToClip());
  if (!visibleSprites.empty()) {
    sprites.Fill(std::span<const Sprite>(visibleSprites));
    spriteShader.Use();
    glDrawArraysInstanced(GL_TRIANGLE_STRIP, 0, 4, static_cast<int>(visibleSprites.size()));
    ++calls;
  }
}

// Skips sprites outside the view: in a dungeon, that is most of the sparks.
void EffectDrawer::FindVisibleSprites(const DrawList& list, const Matrix& toClip) {
  // A point is in the view if its x and y in clip space are between -w and w.
  const auto clipCoordinate = [&](int row, Vector3 point) {
    return Dot(Vector3{toClip(row, 0), toClip(row, 1), toClip(row, 2)}, point) + toClip(row, 3);
  };
  const auto isVisible = [&](const Sprite& sprite) {
    constexpr float margin = 3;  // allows for perspective, which enlarges sprites at the edge of the view
    const float x = clipCoordinate(0, sprite.position), y = clipCoordinate(1, sprite.position);
    const float w = clipCoordinate(3, sprite.position);
    const float limit = w + margin * std::max(sprite.size.x, sprite.size.y);
    return std::abs(x) <= limit && std::abs(y) <= limit;
  };

  const auto isSmoke = [](const Sprite& sprite) {
    return sprite.kind == SpriteKind::Smoke || sprite.kind == SpriteKind::Mist;
  };

  visibleSprites.clear();
  // Smoke comes first; otherwise it would veil debris and sparks that are in front of it.
  for (bool drawsSmoke : {true, false}) {
    for (const Sprite& sprite : list.sprites) {
      if (isSmoke(sprite) != drawsSmoke || !isVisible(sprite)) continue;
      if (quality.simplifiesSprites && sprite.kind == SpriteKind::Mist) continue;
      visibleSprites.push_back(sprite);
    }
  }
}

// Builds a single triangle strip for all trails. Each trail repeats its first and its last vertex. The triangles
// between two trails then have no area, so they are invisible.
void EffectDrawer::BuildTrails(const DrawList& list) {
  trailVertices.clear();
  const auto addInner = [&](const TrailPoint& p) { trailVertices.push_back({p.inner, 0, p.innerLight, p.outerLight}); };
  const auto addOuter = [&](const TrailPoint& p) { trailVertices.push_back({p.outer, 1, p.innerLight, p.outerLight}); };

  size_t start = 0;
  for (size_t end : list.trailEnds) {
    if (start == end) continue;
    addInner(list.trailPoints[start]);
    for (size_t i = start; i < end; ++i) {
      addInner(list.trailPoints[i]);
      addOuter(list.trailPoints[i]);
    }
    addOuter(list.trailPoints[end - 1]);
    start = end;
  }
}

}  // namespace engine
