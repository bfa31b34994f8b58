/*
 * Draws a goblin again and again after choosing its pieces, and counts how many different draw
 * lists come out.
 */
#include "engine/render/seen/ModelView.h"

#include "engine/assets/Models.h"
#include "tests/support/TestWorld.h"

TEST(ModelView, WearsOtherPiecesWheneverTheyAreChosen) {
  TestWorld world;
  auto& goblin = world.Add("Goblin").Add<engine::ModelView>();
  goblin.SetModel(engine::Models::Shipped().Get("monsters/goblin_melee"));
  goblin.pieces = {"crest", "pauldron"};
  std::vector<engine::DrawList> looks;
  for (int i = 0; i < 40; ++i) {
    engine::DrawList seen;
    goblin.ChoosePieces();
    goblin.Draw(seen);
    // Only new looks are kept. With two pieces that are worn or not there are 4, which 40 rounds
    // are almost certain to find.
    if (std::ranges::find(looks, seen) == looks.end()) looks.push_back(seen);
  }
  EXPECT_EQ(looks.size(), 4u);
}
