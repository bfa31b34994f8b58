#include "game/world/scenery/dressing/CommonPieces.h"
#include "game/world/scenery/dressing/ThemePieces.h"

// Sewers: a gutter runs through them, and whatever it washes up takes root.
namespace world {

using engine::Colour;
using engine::Rotation;
using engine::Solid;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr const char *edge = "#5E8079", *water = "#3F6846", *foam = "#6C9A68", *grate = "#39415A", *moss = "#456240";
constexpr float halfGutterWidth = 0.42f, waterGlow = 0.05f;

void AddWater(PieceBuilder& builder, const std::vector<Vector2>& outline, float glow) {
  builder.AddSheet(outline, onSlabs - 0.015f, RandomShade(builder, water, 0.84f, 1.14f), glow);
}

void AddGutter(PieceBuilder& builder, float from) {
  for (float z = from; z < PieceBuilder::Half - 0.01f;) {
    const float end = EndOfSection(z), slant = builder.random.Range(-0.3f, 0.3f);
    AddWater(builder, {{-halfGutterWidth, z}, {-halfGutterWidth, end}, {slant, end}, {-slant, z}}, waterGlow);
    AddWater(builder, {{-slant, z}, {slant, end}, {halfGutterWidth, end}, {halfGutterWidth, z}}, waterGlow * 1.6f);
    if (builder.random.Next(2) == 0) {  // foam where the water hits an edge stone
      const float side = builder.random.Next(2) == 0 ? -1 : 1, inner = side * builder.random.Range(-0.1f, 0.15f);
      const float begin = z + builder.random.Range(0.1f, 0.3f), reach = begin + builder.random.Range(0.2f, 0.4f);
      builder.AddSheet({{side * halfGutterWidth, begin}, {inner, reach}, {side * halfGutterWidth, begin + 0.12f}},
                       onSlabs - 0.012f, Colour::FromHex(foam), waterGlow);
    }
    for (float side : {-1.0f, 1.0f}) {
      const float inner = side * (halfGutterWidth - 0.08f), outer = side * halfGutterWidth;
      builder.AddSheet({{inner, z}, {inner, end}, {outer, end}, {outer, z}}, onSlabs - 0.01f,
                       Colour::FromHex("#1E3028"));
      const float width = builder.random.Range(0.2f, 0.26f), yaw = builder.random.Range(-2, 2);
      const Colour colour = RandomShade(builder, edge, 0.85f, 1.05f);
      AddBar(builder, {width, 0.12f, end - z - 0.03f},
             {side * (halfGutterWidth + width / 2), builder.random.Range(-0.025f, 0), (z + end) / 2}, colour, yaw);
    }
    z = end;
  }
}

void AddBasin(PieceBuilder& builder) {
  constexpr float onGutter = onSlabs + 0.03f;  // just above the stones along the gutter
  AddDisc(builder, Dressing::CrossingReach + 0.16f, 8, onGutter, Colour::FromHex(edge) * 0.95f);
  AddDisc(builder, Dressing::CrossingReach - 0.08f, 8, onGutter + 0.005f, Colour::FromHex(water) * 0.8f, waterGlow);
  // A grate with bars that end at the rim.
  for (float x : {-0.6f, -0.3f, 0.0f, 0.3f, 0.6f})
    AddBar(builder, {0.1f, 0.06f, 2 * std::sqrt(0.84f - x * x)}, {x, onGutter + 0.01f, 0},
           Colour::FromHex(grate) * 1.1f);
  AddBar(builder, {1.7f, 0.06f, 0.1f}, {0, onGutter + 0.017f, 0}, Colour::FromHex(grate) * 1.2f);
}

void AddWetPatch(PieceBuilder& builder) {
  AddPuddle(builder, 1, Colour::FromHex("#426B4A"), 0.03f);
  for (const auto& [x, z] : {Vector2(0.1f, 0.25f), Vector2(-0.25f, -0.05f)})
    builder.AddSheet({{x - 0.3f, z}, {x, z + 0.035f}, {x + 0.34f, z + 0.01f}, {x, z - 0.02f}}, onSlabs + 0.01f,
                     Colour::FromHex("#8DB887"), 0.05f);
  AddStone(builder, {0.26f, 0.07f, 0.18f}, {-0.8f, onSlabs, 0.4f}, Colour::FromHex(moss));
}

// Along walls

void AddMossAtWall(PieceBuilder& builder) {
  for (int i = builder.random.Next(1, 4); i > 0; --i) {
    const float size = builder.random.Range(0.07f, 0.19f);
    AddStone(builder, {size * 2.2f, size * 0.7f, size * 1.4f},
             {builder.random.Range(-0.7f, 0.7f), 0, builder.random.Range(-0.65f, -0.35f)}, Colour::FromHex(moss));
  }
}

// A pipe on the ground, centred on `middle`.
void AddPipe(PieceBuilder& builder, Vector3 middle, float radius, float length, float yaw) {
  const Rotation rotation = Rotation::Euler(0, yaw, 0) * Rotation::Euler(90, 0, 0);
  const auto add = [&](float partRadius, float partLength, float along, const char* colour) {
    builder.AddObject(Solid::Cylinder(partRadius, partRadius, partLength, 8),
                      middle + rotation * engine::up * along + engine::up * (radius * 0.8f), Colour::FromHex(colour), 0,
                      rotation);
  };
  add(radius, length, 0, "#4B6468");
  for (float along : {-0.47f, 0.0f, 0.47f}) add(radius * 1.24f, 0.14f, along * length, "#5F7479");
  add(radius * 0.8f, 0.02f, length * 0.52f, "#12201F");
}

void AddMoss(PieceBuilder& builder, Vector3 middle) {
  for (int i = builder.random.Next(1, 4); i > 0; --i) {
    const Vector3 radii{builder.random.Range(0.3f, 0.7f), 0.16f, builder.random.Range(0.3f, 0.5f)};
    AddStone(builder, radii, middle + RandomOffset(builder, 0.8f), Colour::FromHex(i == 1 ? "#4C6B42" : "#5B7D48"));
  }
}

void AddSewerSupplies(PieceBuilder& builder) {
  if (builder.random.Next(2) == 0) {  // a pipe, and what has leaked out of it
    AddPipe(builder, {-0.1f, 0, -0.5f}, 0.2f, 1.5f, 90);
    return builder.AddSheet({{0.62f, -0.72f}, {0.6f, -0.34f}, {1, -0.3f}, {1.16f, -0.6f}, {0.9f, -0.85f}}, onSlabs,
                            Colour::FromHex("#5FB04A"), 0.3f);
  }
  AddMoss(builder, {0, 0, -0.3f});  // with mushrooms
  for (const auto [x, z, size] : {Vector3{-0.4f, -0.42f, 0.3f}, {0.12f, -0.66f, 0.14f}, {0.4f, -0.42f, 0.22f}}) {
    const Vector3 position{x, 0, z};
    builder.AddObject(Solid::Cylinder(size * 0.3f, size * 0.24f, size * 2, 6), position + engine::up * size,
                      Colour::FromHex("#C9D8B0"));
    builder.AddObject(Solid::Cylinder(size * 1.25f, size * 0.4f, size, 7), position + engine::up * (size * 2.3f),
                      Colour::FromHex("#7BE05C"), 0.3f);
  }
}

// On top of the walls

void AddMushrooms(PieceBuilder& builder, Vector3 middle) {
  for (int i = 0; i < 4; ++i) {
    const float size = builder.random.Range(0.1f, 0.24f);
    builder.AddObject(Solid::Cylinder(size * 1.2f, size * 0.3f, size * 0.8f, 7),
                      middle + RandomOffset(builder, 0.6f) + engine::up * size, Colour::FromHex("#8CFF6A"), 0.25f);
  }
}

// Roots that spread from one spot, each piece thinner than the last.
void AddRoots(PieceBuilder& builder, Vector3 middle) {
  for (int root = builder.random.Next(2, 5); root > 0; --root) {
    float yaw = builder.random.Range(0, 360), thickness = 0.17f;
    Vector3 position = middle;
    for (int piece = 0; piece < 3; ++piece) {
      constexpr float length = 0.45f, sinking = 8;
      const Rotation rotation = Rotation::Euler(90 + sinking, yaw, 0);
      const Vector3 offset = rotation * engine::up * length;
      builder.AddObject(Solid::Cylinder(thickness, thickness * 0.65f, length * 1.15f, 5), position + offset / 2,
                        Colour::FromHex("#57503A"), 0, rotation);
      position += offset;
      yaw += builder.random.Range(-45, 45);
      thickness *= 0.65f;
    }
  }
}

void AddSewerLitter(PieceBuilder& builder, Vector3 middle) {
  const int roll = builder.random.Next(8);
  if (roll == 0) return AddPipe(builder, middle, 0.34f, 2, builder.random.Range(0, 360));
  if (roll < 3) AddMushrooms(builder, middle + RandomOffset(builder, 0.6f));
  if (roll < 6) return AddMoss(builder, middle);
  AddRoots(builder, middle);
  AddRubble(builder, middle);
}

}  // namespace

const Dressing::ThemePieces Dressing::ThemePieces::sewers = {.path = AddGutter,
                                                             .crossing = AddBasin,
                                                             .end = AddBasin,
                                                             .patch = AddWetPatch,
                                                             .wallLitter = AddMossAtWall,
                                                             .wallSupplies = AddSewerSupplies,
                                                             .litter = AddSewerLitter,
                                                             .besideFire = AddMoss};

}  // namespace world
