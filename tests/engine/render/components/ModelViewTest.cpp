/*
 * Collects the distinct draw lists that repeated ChoosePieces calls produce for one goblin with
 * two optional pieces.
 */
#include "engine/render/components/ModelView.h"

#include "engine/assets/Models.h"
#include "tests/support/TestWorld.h"

TEST(ModelViewTest, OptionalPiecesAreChosenAtRandom) {
  TestWorld world;
  auto& goblin = world.Add("Goblin").Add<engine::ModelView>();
  goblin.SetModel(engine::Models::Shipped().Get("monsters/goblin_melee"));
  goblin.pieces = {"crest", "pauldron"};
  std::vector<engine::DrawList> looks;
  for (int i = 0; i < 40; ++i) {
    engine::DrawList drawn;
    goblin.ChoosePieces();
    goblin.Draw(drawn);
    // Two pieces, each shown or hidden, give 2 x 2 = 4 looks. With 40 tries, missing one is very
    // unlikely.
    if (std::ranges::find(looks, drawn) == looks.end()) looks.push_back(drawn);
  }
  EXPECT_EQ(looks.size(), 4u);
}
