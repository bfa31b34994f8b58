/*
 * Puts single triangles or a whole rock into small rooms made from text, and checks what is left
 * after the hidden ones are removed. Whether a triangle is hidden depends on its place in the
 * room's grid, its height and its normal, so the cases vary these.
 */
#include "tools/rooms/HiddenTriangles.h"

#include "game/world/scenery/Stonework.h"
#include "tests/support/TestRooms.h"
#include "tools/rooms/Scan.h"

using engine::Vector3;

// The room's west wall spans x = -6 to -3, and its floor -3 to 3.
TEST(HiddenTrianglesTest, OnlyHiddenTrianglesAreRemoved) {
  // The fifth and sixth case lie in the same plane, x = -3, with the same normal. They differ in
  // height: the first goes from the ground up to 4, the second only from 1 to 2.
  const struct {
    const char* why;
    Vector3 a, b, c, normal;
    bool isKept;
  } cases[] = {
      {"a floor", {0, 0, 0}, {1, 0, 0}, {0, 0, 1}, engine::up, true},
      {"a face that points down", {0, 1, 0}, {1, 1, 0}, {0, 1, 1}, -engine::up, false},
      {"the inside of a wall", {-4, 1, 0}, {-4, 2, 0}, {-4, 1, 1}, engine::right, false},
      {"its top", {-4, 4, 0}, {-5, 4, 0}, {-4, 4, 1}, engine::up, true},
      {"rock behind a face, as high as the wall", {-3, 0, 0}, {-3, 4, 0}, {-3, 0, 1}, engine::right, false},
      {"a single stone that happens to end there", {-3, 1, 0}, {-3, 2, 0}, {-3, 1, 1}, engine::right, true},
      {"a face below the ground", {0, -1, 0}, {1, -1, 0}, {0, -1, 1}, engine::up, false},
      {"the outside of the room", {-6, 0, 0}, {-6, 4, 0}, {-6, 0, 1}, -engine::right, true},
  };
  // Four cells of 3 units make a room from -6 to 6, so the first column is the wall from -6 to -3.
  const auto room = RoomFromText("hall", {"#00#", "#00#", "#00#", "####"});
  for (const auto& c : cases) {
    engine::Mesh stone;
    for (Vector3 corner : {c.a, c.b, c.c}) stone.vertices.push_back({.position = corner, .normal = c.normal});
    rooms::RemoveHiddenTriangles(stone, room->Grid);
    // The mesh holds just one triangle, so it is empty exactly if that was removed.
    EXPECT_EQ(!stone.vertices.empty(), c.isKept) << c.why;
  }
}

// The wall in the middle of this room is low because it is free-standing.
TEST(HiddenTrianglesTest, TopOfALowWallIsKept) {
  // Five cells put the middle one between -1.5 and 1.5, so the triangle lies well within the top
  // of the wall. In a wall of full height, the same triangle would be inside.
  constexpr float top = rooms::lowWallHeight;
  const auto room = RoomFromText("hall", {"#####", "#000#", "#0#0#", "#000#", "##0##"});
  engine::Mesh stone;
  for (Vector3 corner : {Vector3(0, top, 0), Vector3(1, top, 0), Vector3(0, top, 1)})
    stone.vertices.push_back({.position = corner, .normal = engine::up});
  rooms::RemoveHiddenTriangles(stone, room->Grid);
  EXPECT_FALSE(stone.vertices.empty());
}

TEST(HiddenTrianglesTest, RockBehindAWallFaceIsRemoved) {
  const auto room = RoomFromText("hall", {"#00#", "#00#", "#00#", "####"});
  engine::Mesh stone;
  // The middle of the west wall, between x = -6 and -3.
  stone.Add(world::Stonework(config::Theme::Mineshaft).Rock(), engine::Matrix::FromTransform({-4.5f, 0, 1.5f}, {}));
  rooms::RemoveHiddenTriangles(stone, room->Grid);
  // Other faces of the rock may stay. A normal whose x is 0.5 or more points within 60 degrees of
  // the floor's direction.
  for (const engine::Vertex& corner : stone.vertices) EXPECT_LT(corner.normal.x, 0.5f) << "faces towards the floor";
}
