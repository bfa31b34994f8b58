#include "engine/render/drawing/ModelDrawer.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <bit>
#include <tuple>

#include "engine/render/device/Texture.h"
#include "engine/render/device/Upload.h"

namespace engine {

namespace {

// The layout of a record, in rows of four floats: first the tint; then glow, rim and transparency; then three rows of a
// matrix for each part.
constexpr int recordHead = 2, rowsOfPart = 3;

constexpr std::string_view readRecord = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec4 colour;
layout(location = 3) in uvec2 glowAndPart;
uniform samplerBuffer records;
uniform ivec2 record;  // first row of the first record, rows per record

int Head() { return record.x + gl_InstanceID * record.y; }

mat4x3 PartToWorld() {
  int row = Head() + 2 + int(glowAndPart.y) * 3;
  return transpose(mat3x4(texelFetch(records, row), texelFetch(records, row + 1), texelFetch(records, row + 2)));
}
)";

// When an object fades out, its shadow sinks into the ground, as a wall's shadow does. It sinks to the height of the
// object's first part, which is in the second row of that part's matrix.
constexpr std::string_view shadowVertex = R"(
void main() {
  vec3 worldPosition = PartToWorld() * vec4(position, 1.0);
  worldPosition.y = mix(worldPosition.y, texelFetch(records, Head() + 3).w, texelFetch(records, Head() + 1).z);
  gl_Position = toShadow * vec4(worldPosition, 1.0);
}
)";
constexpr std::string_view shadowFragment = "void main() {}";

// Facets are small enough to compute their colour per vertex: once in the shadow and once in the sun. Only the sun's
// shadows are computed per pixel.
constexpr std::string_view litVertex = R"(
out vec3 inShadowMap;
centroid out vec3 shaded;
centroid out vec3 sunlit;
flat out float transparency;

vec3 Linear(vec3 c) { return mix(c / 12.92, pow((c + 0.055) / 1.055, vec3(2.4)), step(0.04045, c)); }

vec3 Lamplight(vec3 worldPosition, vec3 facing) {
  vec3 sum = vec3(0.0);
  for (int i = 0; i < int(lampCount.x); ++i) {
    vec3 toLamp = lampPosition[i].xyz - worldPosition + facing * 0.001;  // the lamp may be exactly at the vertex
    float reach = max(0.0, 1.0 - dot(toLamp, toLamp) / (lampPosition[i].w * lampPosition[i].w));
    sum += lampLight[i].rgb * reach * reach * max(0.0, (dot(facing, normalize(toLamp)) + 0.35) / 1.35);
  }
  return sum;
}

// Keeps colours from burning out.
vec3 Limited(vec3 light) { return 1.7 * (1.0 - exp(-light / 1.7)); }

void main() {
  mat4x3 toWorld = PartToWorld();
  vec4 tint = texelFetch(records, Head());
  vec4 look = texelFetch(records, Head() + 1);  // glow, rim, transparency
  vec3 worldPosition = toWorld * vec4(position, 1.0);
  mat3 m = mat3(toWorld);
  vec3 facing = normalize(mat3(cross(m[1], m[2]), cross(m[2], m[0]), cross(m[0], m[1])) * normal.xyz);
  gl_Position = toClip * vec4(worldPosition, 1.0);
  inShadowMap = (toShadow * vec4(worldPosition + facing * 0.06, 1.0)).xyz * 0.5 + 0.5;

  float upwards = facing.y * 0.5 + 0.5;
  vec3 light = mix(ground.rgb, sky.rgb, upwards) + Lamplight(worldPosition, facing);
  vec3 sunlight = sun.rgb * max(0.0, dot(facing, towardsSun.xyz));

  float glow = float(glowAndPart.x) / 256.0 + look.x;
  float edge = 1.0 - max(dot(facing, normalize(eye.xyz - worldPosition)), 0.0);
  float foggy = Fogginess(worldPosition) * (1.0 - min(1.0, glow * 0.2));
  vec3 surface = Linear(mix(colour.rgb, tint.rgb, tint.a));
  vec3 added = surface * glow + look.y * rim.rgb * edge * edge * edge * (0.35 + 0.65 * upwards);
  shaded = mix(surface * Limited(light) + added, fog.rgb, foggy);
  sunlit = mix(surface * Limited(light + sunlight) + added, fog.rgb, foggy);
  transparency = look.z;
}
)";

static_assert(SceneBlock::shadowPixels == 1024, "the shader writes this number out");
constexpr std::string_view litFragment = R"(
in vec3 inShadowMap;
centroid in vec3 shaded;
centroid in vec3 sunlit;
flat in float transparency;
out vec4 result;
uniform sampler2DShadow shadowMap;

// The fraction of a pixel's four samples to draw. In-between values are dithered over neighbouring pixels.
float Coverage() {
  if (transparency <= 0.0) return 1.0;
  ivec2 p = ivec2(gl_FragCoord.xy) & 3;
  int fine = (p.x ^ p.y) & 1, coarse = ((p.x ^ p.y) >> 1) & 1;
  float threshold = (float(fine * 8 + (p.y & 1) * 4 + coarse * 2 + (p.y >> 1)) + 0.5) / 16.0;
  return floor((1.0 - transparency) * 4.0 + threshold) / 4.0;
}

// The fraction of sunlight that arrives. Averages four samples, turned against the grid of texels so that slanted edges
// stay smooth.
float Sunlight() {
  vec3 p = inShadowMap;
  if (any(lessThan(p.xy, vec2(0.0))) || any(greaterThan(p, vec3(1.0)))) return 1.0;
  p.z -= 0.0006;
  const vec3 a = vec3(0.4, 1.1, 0.0) / 1024.0, b = vec3(-a.y, a.x, 0.0);
  return (texture(shadowMap, p + a) + texture(shadowMap, p - a) + texture(shadowMap, p + b) +
          texture(shadowMap, p - b)) / 4.0;
}

void main() { result = vec4(mix(shaded, sunlit, Sunlight()), Coverage()); }
)";

// Whether a part's box, placed in the world, is at least partly inside the view. Checks each of the view's six planes.
bool IsInView(const Box& box, const Matrix& transform, const Matrix& toView) {
  const Vector3 c = transform.TransformPoint(box.centre), h = box.size * 0.5f;
  const Vector3 x = transform.TransformDirection({h.x, 0, 0}), y = transform.TransformDirection({0, h.y, 0}),
                z = transform.TransformDirection({0, 0, h.z});
  for (int axis = 0; axis < 3; ++axis) {
    for (float side : {-1.0f, 1.0f}) {
      const auto plane = [&](int column) { return toView(3, column) + side * toView(axis, column); };
      const Vector3 inwards{plane(0), plane(1), plane(2)};
      const float extent = std::abs(Dot(inwards, x)) + std::abs(Dot(inwards, y)) + std::abs(Dot(inwards, z));
      if (Dot(inwards, c) + plane(3) + extent < 0) return false;
    }
  }
  return true;
}

}  // namespace

ModelDrawer::ModelDrawer()
    : shadowShader("shadow", {SceneBlock::source, readRecord, shadowVertex}, {shadowFragment}),
      litShader("lit", {SceneBlock::source, readRecord, litVertex}, {SceneBlock::source, litFragment}),
      shadowRecord(shadowShader.Uniform("record")),
      litRecord(litShader.Uniform("record")) {
  shadowShader.SetTexture("records", 0);
  litShader.SetTexture("records", 0);
  litShader.SetTexture("shadowMap", 1);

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

void ModelDrawer::Prepare(const DrawList& list, const SceneBlock& scene) {
  FindVisibleItems(list, scene);
  records.clear();
  rangeStarts.clear();
  rangeCounts.clear();
  shadowBatches.clear();
  litBatches.clear();
  for (const VisibleItem& visible : visibleItems) {
    const DrawList::Item& item = list.items[visible.item];
    const Matrix* transforms = &list.parts[item.firstPart];
    const int record = WriteRecord(list, item);
    if (visible.shadow) AddToBatches(Pass::Shadows, *item.model, record, transforms, scene.ToShadow());
    if (visible.lit) AddToBatches(Pass::Lit, *item.model, record, transforms, scene.ToClip());
  }
  glBindBuffer(GL_TEXTURE_BUFFER, recordBuffer.Id());
  Upload(GL_TEXTURE_BUFFER, std::as_bytes(std::span(records)), GL_STREAM_DRAW);
}

void ModelDrawer::FindVisibleItems(const DrawList& list, const SceneBlock& scene) {
  visibleItems.clear();
  for (size_t i = 0; i < list.items.size(); ++i) {
    const DrawList::Item& item = list.items[i];
    if (item.look.transparency >= 1) continue;
    const auto isVisible = [&](const Matrix& toView) {
      // In a room, only the walls move. They sink into the ground, so whatever is visible stays within the room's
      // bounds.
      if (item.model->Sections().size() > 1)
        return IsInView(item.model->TotalBounds(), list.parts[item.firstPart], toView);
      for (int part = 0; part < item.model->PartCount(); ++part) {
        if (IsInView(item.model->Bounds(part), list.parts[item.firstPart + static_cast<size_t>(part)], toView))
          return true;
      }
      return false;
    };
    const VisibleItem visible{i, item.look.castsShadow && isVisible(scene.ToShadow()), isVisible(scene.ToClip())};
    if (visible.shadow || visible.lit) visibleItems.push_back(visible);
  }
  // Group instances by model. In each group, those that only cast shadows come first, and those that are only lit last.
  const auto rank = [&](const VisibleItem& visible) {
    return std::tuple(std::bit_cast<uintptr_t>(list.items[visible.item].model), visible.lit - visible.shadow,
                      visible.item);
  };
  std::ranges::sort(visibleItems, {}, rank);
}

void ModelDrawer::AddToBatches(Pass pass, const Model& model, int record, const Matrix* transforms,
                               const Matrix& toView) {
  Batches& batches = pass == Pass::Shadows ? shadowBatches : litBatches;
  const bool large = model.Sections().size() > 1;
  const size_t firstRange = rangeStarts.size();
  if (large && !AddSections(pass, model, transforms, toView)) return;
  if (large || batches.empty() || batches.back().model != &model) {
    batches.push_back({.model = &model,
                       .firstRecord = record,
                       .instances = 0,
                       .firstRange = firstRange,
                       .ranges = rangeStarts.size() - firstRange});
  }
  ++batches.back().instances;
}

bool ModelDrawer::AddSections(Pass pass, const Model& model, const Matrix* transforms, const Matrix& toView) {
  int end = -1;  // of the last range; a section that follows directly is merged into it
  for (const Model::Section& section : model.Sections()) {
    if (pass == Pass::Shadows && !section.castsShadow) continue;
    if (!IsInView(section.bounds, transforms[section.part], toView)) continue;
    if (section.first == end) {
      rangeCounts.back() += section.count;
    } else {
      rangeStarts.push_back(section.first);
      rangeCounts.push_back(section.count);
    }
    end = section.first + section.count;
  }
  return end >= 0;
}

int ModelDrawer::WriteRecord(const DrawList& list, const DrawList::Item& item) {
  const auto firstRow = static_cast<int>(records.size());
  const Look& look = item.look;
  records.push_back({look.tint.r, look.tint.g, look.tint.b, look.tint.a});
  records.push_back({look.glow, look.rim, look.transparency, 0});
  for (int part = 0; part < item.model->PartCount(); ++part) {
    const Matrix& m = list.parts[item.firstPart + static_cast<size_t>(part)];
    for (int row = 0; row < rowsOfPart; ++row) records.push_back({m(row, 0), m(row, 1), m(row, 2), m(row, 3)});
  }
  return firstRow;
}

void ModelDrawer::DrawShadows() {
  glBindFramebuffer(GL_FRAMEBUFFER, shadowTarget.Id());
  glViewport(0, 0, SceneBlock::shadowPixels, SceneBlock::shadowPixels);
  glEnable(GL_DEPTH_TEST);
  glDepthMask(GL_TRUE);
  glClear(GL_DEPTH_BUFFER_BIT);
  glDisable(GL_CULL_FACE);  // walls have no back faces, but must cast shadows all the same
  glDisable(GL_BLEND);
  shadowShader.Use();
  Draw(shadowBatches, shadowRecord);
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
  litShader.Use();
  Draw(litBatches, litRecord);
  glDisable(GL_SAMPLE_ALPHA_TO_COVERAGE);
  glDisable(GL_SAMPLE_ALPHA_TO_ONE);
}

void ModelDrawer::Draw(const Batches& batches, int recordUniform) {
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_BUFFER, recordTexture.Id());
  for (const Batch& batch : batches) {
    batch.model->Bind();
    glUniform2i(recordUniform, batch.firstRecord, recordHead + rowsOfPart * batch.model->PartCount());
    ++calls;
    if (batch.ranges == 0) {
      glDrawArraysInstanced(GL_TRIANGLES, 0, static_cast<int>(batch.model->TriangleCount() * 3), batch.instances);
      triangles += batch.model->TriangleCount() * static_cast<size_t>(batch.instances);
      continue;
    }
    glMultiDrawArrays(GL_TRIANGLES, &rangeStarts[batch.firstRange], &rangeCounts[batch.firstRange],
                      static_cast<int>(batch.ranges));
    for (size_t i = 0; i < batch.ranges; ++i) triangles += static_cast<size_t>(rangeCounts[batch.firstRange + i]) / 3;
  }
}

}  // namespace engine
