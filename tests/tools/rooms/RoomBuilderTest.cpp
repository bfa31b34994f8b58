/*
 * Writes drawings of rooms into a temporary folder, builds them and checks the result: doors,
 * heights, navigation, colliders, monsters, decorations and error messages. The path of a drawing
 * is part of the input, since its folder decides the theme and its name the random seed. In a
 * drawing, the first line is the north side, digits are floors at that height, # is wall and / is
 * a stair. Positions in the built room are in units around its middle, and z grows towards the
 * north.
 */
#include "tools/rooms/RoomBuilder.h"

#include <fstream>

#include "engine/navigation/NavMesh.h"
#include "tests/support/TempFolder.h"
#include "tools/rooms/Check.h"

using engine::Vector2;
using engine::Vector3;
using world::Side;

namespace {

struct RoomBuilderTest : testing::Test {
  // Kind may consist of several nested folders. A second call with the same kind and name
  // overwrites the drawing of the first.
  rooms::BuiltRoom Build(const std::string& text, const std::string& kind = "catacomb",
                         const std::string& name = "hall") {
    const auto file = folder.path / kind / (name + ".txt");
    std::filesystem::create_directories(file.parent_path());
    // The stream is a temporary object, so the file is written and closed at the end of this
    // statement, before it is read.
    std::ofstream(file) << text;
    return rooms::BuildRoom(rooms::ReadBlueprint(file));
  }

  // Catches errors from building as well as from checking. The message is cut off before the
  // file's name, because the temporary folder in front of it differs between runs. If the name is
  // missing, the result is an empty string, which still isn't "none".
  std::string FaultOf(const std::string& text) {
    try {
      const rooms::BuiltRoom built = Build(text);
      // The path repeats the default kind and name of Build.
      rooms::CheckRoom(rooms::ReadBlueprint(folder.path / "catacomb/hall.txt"), built);
    } catch (const std::exception& error) {
      const std::string message = error.what();
      return message.substr(std::min(message.find("hall.txt"), message.size()));
    }
    return "none";
  }

  TempFolder folder;
};

// Each cell is 3 units wide, and the middle of the room is at 0, 0.
constexpr const char* twoLevels =
    "###11###\n"
    "#111111#\n"
    "##//####\n"
    "#000000#\n"
    "#000000#\n"
    "###00###\n"
    "type Common\n"
    "spawns Pack 4.5:4.5\n";

constexpr int floorPart = 0;  // of the room's mesh; each wall is another part

}  // namespace

// The folder "arena" names no theme, so the next one up decides, and "sewers" is too far away to
// matter.
TEST_F(RoomBuilderTest, TheClosestFolderNamesTheTheme) {
  EXPECT_EQ(Build(twoLevels, "sewers/rooms/catacomb/arena").room->Theme, config::Theme::Catacomb);
}

TEST_F(RoomBuilderTest, StairsConnectTheLevelsOfARoom) {
  const rooms::BuiltRoom built = Build(twoLevels);
  ASSERT_EQ(built.room->Doors.size(), 2u);
  const world::Door &north = built.room->Doors[0], &south = built.room->Doors[1];
  // The drawing has 6 lines of 3 units, so the room ends at 9 in the north. The y of a Vector2 is
  // the z of the room.
  EXPECT_EQ(north.LocalPosition, Vector2(0, 9));
  EXPECT_EQ(north.Height, 1);
  EXPECT_EQ(south.Side, Side::South);
  EXPECT_EQ(south.Height, 0);

  const engine::NavMesh mesh(built.navigation);
  std::vector<Vector3> corners;
  mesh.FindPath({0, 0, -9}, {0, 0, 9}, corners);
  ASSERT_FALSE(corners.empty());
  EXPECT_EQ(corners.back(), Vector3(0, 0, 9));
  // The stairs are in the third and fourth cell, from x = -6 to 0. A path that starts at x = 0
  // must turn left to reach them.
  EXPECT_LT(corners.front().x, -0.5f) << "the stairs are on the left";
  EXPECT_TRUE(mesh.Contains({0, 0, 11.8f})) << "the ground continues for one cell behind the door";
  EXPECT_FALSE(mesh.Contains({0, 0, 12.2f}));
}

// In the plains, walls become rivers and doors become bridges.
TEST_F(RoomBuilderTest, BridgesCrossTheRiversOfThePlains) {
  const auto room = Build("#00#\n#00#\n#00#\n####\ntype Common\n", "plains").room;
  // The room is 12 units deep, so the line with the door covers 3 to 6. The heights below are
  // taken just before the bridge, at its start, halfway to the edge of the room and at the edge.
  const auto height = [&](float y) { return room->Grid.GetHeightAtLocalPosition({0, y}); };
  EXPECT_EQ(height(2.9f), 0);
  EXPECT_NEAR(height(3.01f), 0, 0.01f) << "the bridge starts at the bank";
  EXPECT_GT(height(4.5f), 0.3f);
  ASSERT_EQ(room->Doors.size(), 1u);
  EXPECT_EQ(room->Doors[0].Height, height(6)) << "the next room's half continues at the same height";
  const engine::Box& river = room->WallColliders.front();
  // Half the height above the centre is the top of the box. It must be lower than the floor, which
  // is at 0 here.
  EXPECT_LT(river.centre.y + river.size.y / 2, 0) << "projectiles pass over the river";
  EXPECT_ANY_THROW(Build("#11#\n#11#\n#00#\n#00#\n####\ntype Common\n", "plains"))
      << "all water must be at the same height";
}

// Loot and debris fall on the colliders of the floor.
TEST_F(RoomBuilderTest, ThingsDontFallThroughStairsAndBridges) {
  // Gives the top of the highest floor collider at a point. Where there is none, the result is
  // -100, so a hole makes the comparison below fail.
  const auto top = [](const world::RoomFile& room, Vector2 point) {
    float highest = -100;
    for (const engine::Box& box : room.FloorColliders) {
      const bool isBelow =
          std::abs(point.x - box.centre.x) <= box.size.x / 2 && std::abs(point.y - box.centre.z) <= box.size.z / 2;
      if (isBelow) highest = std::max(highest, box.centre.y + box.size.y / 2);
    }
    return highest;
  };
  // Stairs lead down to the middle from all four sides here, and up in the mound, so each
  // direction and the corners between them are tested.
  constexpr const char* pit =
      "###11###\n"
      "#111111#\n"
      "#1////1#\n"
      "#1/00/1#\n"
      "#1/00/1#\n"
      "#1////1#\n"
      "#111111#\n"
      "###11###\n"
      "type Common\n";
  constexpr const char* mound =
      "###00###\n"
      "#000000#\n"
      "#0////0#\n"
      "#0/11/0#\n"
      "#0/11/0#\n"
      "#0////0#\n"
      "#000000#\n"
      "###00###\n"
      "type Common\n";
  for (const auto& [drawing, kind] : {std::pair(pit, "sewers"), {mound, "sewers"}, {mound, "plains"}}) {
    const auto room = Build(drawing, kind).room;
    // The room spans -12 to 12. With this start and step, there are 60 points each way, and none
    // falls exactly on the border between two cells.
    for (float x = -11.7f; x < 12; x += 0.4f) {
      for (float y = -11.7f; y < 12; y += 0.4f) {
        if (room->Grid.IsWall(room->Grid.CellAt({x, y}))) continue;
        // Colliders are flat boxes, while the grid's height rises evenly along a stair. The two
        // may therefore differ by half the height of a step.
        constexpr float halfStep = 0.25f;
        EXPECT_NEAR(top(*room, {x, y}), room->Grid.GetHeightAtLocalPosition({x, y}), halfStep) << x << " " << y;
      }
    }
  }
}

TEST_F(RoomBuilderTest, MonsterPositionsDontOverlap) {
  const auto room = Build(twoLevels).room;
  std::vector<Vector2> positions = room->Spawns.at(0).positions;
  const auto& swarm = room->Spawns[0].zergPositions;
  positions.insert(positions.end(), swarm.begin(), swarm.end());
  EXPECT_EQ(positions.size(), 10u) << "five for a swarm, and five for other monsters";
  // Compares each pair once and no position with itself. Both lists were joined before, so a
  // swarm's positions must also keep their distance from the others.
  for (size_t a = 0; a < positions.size(); ++a) {
    for (size_t b = 0; b < a; ++b) EXPECT_GE(engine::Distance(positions[a], positions[b]), 1);
  }
}

// In the mine the path is made of rails. They continue in the next room, and stop at stairs.
TEST_F(RoomBuilderTest, PathLeadsFromDoorToDoor) {
  const engine::Mesh stone = Build(
                                 "########\n"
                                 "#000000#\n"
                                 "#000000#\n"
                                 "#0000000\n"
                                 "#0000000\n"
                                 "#000000#\n"
                                 "###//###\n"
                                 "###11###\n"
                                 "type Common\n",
                                 "mineshaft")
                                 .stone;
  // A vertex of the floor counts as path if it is near the position and more than 0.04 higher. The
  // position must therefore have the height of the ground there, or plain floor could be taken for
  // a rail.
  const auto hasPathAt = [&](Vector3 position) {
    return std::ranges::any_of(stone.vertices, [&](const engine::Vertex& v) {
      return v.part == floorPart && v.position.y > position.y + 0.04f && engine::Distance(v.position, position) < 0.6f;
    });
  };
  // The doors are in the east, at x = 12, and in the south, at z = -12 and one level higher. The
  // path passes through the middle of the room on its way between them.
  EXPECT_TRUE(hasPathAt({11.9f, 0, 0}));
  EXPECT_TRUE(hasPathAt({6, 0, 0}));
  EXPECT_TRUE(hasPathAt({0, 0, 0}));
  EXPECT_TRUE(hasPathAt({0, 1, -11.9f}));
  EXPECT_FALSE(hasPathAt({0, 0, -4.5f})) << "in front of the stairs";
}

// Walls sink when they hide the hero, and their decorations must sink with them.
TEST_F(RoomBuilderTest, WallDecorationsBelongToTheirWall) {
  // The room reaches from -12 to 12 and its walls are one cell thick, so their inner faces are at
  // 9. Stones may stick out of them by up to 0.15.
  constexpr float highestOnFloor = 1, wallFace = 9, stoneDepth = 0.15f;
  constexpr const char* drawing =
      "###00###\n"
      "#000000#\n"
      "#000000#\n"
      "#000000#\n"
      "#000000#\n"
      "#000000#\n"
      "#000000#\n"
      "########\n"
      "type Common\n";
  int hanging = 0;
  // A room's name is its random seed. With about a third of all names, nothing hangs on the walls.
  for (const char* name : {"cellar", "den", "hall", "mill", "shaft", "store", "vault", "well"}) {
    const engine::Mesh stone = Build(drawing, "mineshaft", name).stone;
    for (const engine::Vertex& v : stone.vertices) {
      const float distance = std::max(std::abs(v.position.x), std::abs(v.position.z));
      // What remains is between heights 1 and 3 and at most 8.85 from the middle: too high to lie
      // on the floor and too far inside to be the wall itself. A vertex at x = 8.7 counts, one at
      // 8.9 doesn't.
      if (v.position.y < highestOnFloor || v.position.y > 3 || distance > wallFace - stoneDepth) continue;
      ++hanging;
      ASSERT_NE(v.part, floorPart) << name;
    }
  }
  // Without this, the test would also pass if nothing hung on any wall.
  EXPECT_GT(hanging, 0);
}

// Both rooms have the same name and so the same seed. Anything random that doesn't depend on the
// seed alone could make them differ.
TEST_F(RoomBuilderTest, SameDrawingGivesTheSameRoom) {
  const rooms::BuiltRoom first = Build(twoLevels), second = Build(twoLevels);
  ASSERT_EQ(first.stone.vertices.size(), second.stone.vertices.size());
  EXPECT_EQ(first.stone.vertices[777].position, second.stone.vertices[777].position);
  EXPECT_EQ(first.room->Spawns[0].positions, second.room->Spawns[0].positions);
}

// Otherwise, places that share their rooms would have different fights.
TEST_F(RoomBuilderTest, RoomsWithTheSameDrawingOnlyLookDifferent) {
  for (const auto& [kind, look] :
       {std::pair("mineshaft", "emberdelve"), {"mineshaft", "oldmineshaft"}, {"catacomb", "ossuary"}}) {
    const rooms::BuiltRoom original = Build(twoLevels, kind);
    // The second path is never written to. It gives the room its name and theme, while the drawing
    // comes from the first.
    const auto drawing = folder.path / kind / "hall.txt", room = folder.path / look / "vault.room";
    const rooms::BuiltRoom other = rooms::BuildRoom(rooms::ReadBlueprint(drawing, room));
    EXPECT_EQ(other.room->Name, "vault");
    EXPECT_NE(other.room->Theme, original.room->Theme);
    // The stone isn't compared, because it may look different. What affects a fight must be equal:
    // where one can walk, where monsters appear, and where the items are.
    EXPECT_EQ(other.navigation, original.navigation) << look;
    EXPECT_EQ(other.room->Spawns.at(0).positions, original.room->Spawns.at(0).positions) << look;
    ASSERT_EQ(other.room->Items.size(), original.room->Items.size()) << look;
    for (size_t i = 0; i < original.room->Items.size(); ++i) {
      EXPECT_EQ(other.room->Items[i].position, original.room->Items[i].position) << look;
      EXPECT_EQ(other.room->Items[i].itemType, original.room->Items[i].itemType) << look;
    }
  }
}

TEST_F(RoomBuilderTest, ErrorsNameTheLineAndTheProblem) {
  // Begins with a line break because the drawings below end without one.
  const std::string common = "\ntype Common\n";
  // A message starts with the line and, if known, the column, both counted from 1 at the upper
  // left. "hall.txt:1:3" and "2:2" in the same message mean the same cell of a drawing with 3
  // lines: the third column, and the third line from below.
  const struct {
    std::string drawing, fault;
  } cases[] = {
      {"####\n#0x#\n####" + common, "hall.txt:2: expected # 0-9 / or . in the drawing, not \"x\""},
      {"####\n#00##\n####" + common, "hall.txt:2: expected 4 cells, as in line 1, not 5"},
      {"####\n#00#\n####", "hall.txt:3: expected a line \"type\""},
      {"####\n####" + common, "hall.txt:1: No floor in room."},
      {"####\n#00#\n###0" + common, "hall.txt:3:4: Something at corners."},
      // The second position in these two messages counts cells from 0, starting in the southwest.
      {"#####\n#000#\n#0###" + common, "hall.txt:3:3: Door is too narrow at 2:0. It must be 2 cells wide."},
      {"#01#\n#00#\n####" + common, "hall.txt:1:3: Door floors at different heights at 2:2."},
      {"####\n#00#\n#22#\n#11#\n####" + common, "hall.txt:3:2: expected adjacent floors to be at most one level apart"},
      {"####\n#00#\n#//#\n#00#\n####" + common,
       "hall.txt:3:2: expected the stair to connect two floors that are one level apart"},
      {"####\n#00#\n####" + common + "items Chair 2:2", "hall.txt:5: expected a kind of item, not \"Chair\""},
      {"####\n#00#\n####" + common + "items Chest 2:9",
       "hall.txt:5: expected a position in the drawing, column:line, not \"2:9\""},
  };
  for (const auto& c : cases) EXPECT_EQ(FaultOf(c.drawing), c.fault);
}

TEST_F(RoomBuilderTest, RoomsThatPlayBadlyAreRejected) {
  const std::string row = "#000000#\n", open = "###00###\n", end = "type Common\n", pack = "spawns Pack 4.5:4.5\n";
  // The walls leave only 4 cells in most lines, so no empty square is larger than 4 x 4, and a
  // pack in the middle has walls nearby. The pack's position counts from 1, so 4.5:4.5 is the
  // middle of 8 x 8 cells.
  const std::string good = open + "##0000##\n#000000#\n##0000##\n##0000##\n#000000#\n##0000##\n" + open + end;
  // Only the first fault is reported, so a drawing must pass the earlier checks to reach a later
  // one. The wide room fails at first because the pack has no cover. With candles beside the pack
  // it gets past that, and fails because of its large empty square.
  const struct {
    std::string drawing, fault;
  } cases[] = {
      {good + pack, "none"},
      {open + row + row + row + row + row + row + open + end + pack,
       "hall.txt:5:4: expected a wall, a post or a light within 7 units"},
      {open + row + row + row + row + row + row + open + end + pack + "decoration Candles 4.5:4.5\n",
       "hall.txt:3:2: expected no empty square of more than 4 x 4 cells: there would be nothing to see"},
      {good, "hall.txt:1:5: expected a pack on the path from here to the south door"},
      {"##00####\n#0000###\n#0000###\n#0000###\n########\n" + end,
       "hall.txt:1:4: expected one door in the middle of the side"},
      {"##00##\n##00##\n######\n#0000#\n######\n" + end, "hall.txt:4:2: expected a path to here"},
      {"##00##\n#0000#\n##00##\n" + end,
       "hall.txt:1: expected a straight room to be 8 cells wide and at least as long"},
      {good + pack + "items Chest 1:4\n", "hall.txt:4:1: expected a path to the interactive item here"},
      {good + pack + "items Chest 2:3\ndecoration Statue 2:3\n",
       "hall.txt:3:2: expected nothing else in the place of an interactive item"},
  };
  for (const auto& c : cases) EXPECT_EQ(FaultOf(c.drawing), c.fault);
}
