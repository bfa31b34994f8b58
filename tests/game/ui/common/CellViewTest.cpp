/*
 * Shows items of many kinds in one cell made from the real prefab, and compares the icon, grade
 * and number it displays. Piece and Pile build the items with fixed values, so the expected texts
 * follow from them. The cell is used again for each item, so anything left over from the one
 * before would show up as a wrong text.
 */
#include "game/ui/common/CellView.h"

#include "engine/assets/Assets.h"
#include "engine/data/Folders.h"
#include "engine/scene/Instantiate.h"
#include "game/Components.h"
#include "game/app/App.h"
#include "game/config/CurrencyItems.h"
#include "game/config/RewardChestItem.h"
#include "game/model/items/Gear.h"
#include "game/model/items/Stackable.h"
#include "game/model/loot/LootPiece.h"
#include "game/presentation/sound/SoundHandler.h"
#include "tests/support/TestInterface.h"

using config::GearTypeEnum;
using model::Gear;
using model::Gem;
using model::Resource;

namespace {

// Level 3 and sub-tier A become the ending "_3a" of the icon's name, and level 20 becomes the
// number in the cell.
std::shared_ptr<Gear> Piece(GearTypeEnum slot, const char* resource = "dwarf_weapon") {
  auto gear = std::make_shared<Gear>();
  gear->slot = slot;
  gear->SetLevel(20);
  gear->tier = {.level = 3, .subTier = config::SubTierEnum::A, .resourceID = resource};
  return gear;
}

// The arguments go to the constructor of the stack, such as a gem's type and its grade 3. The
// quantity is always 4, which the cell shows as "×4".
template <class Stack>
std::shared_ptr<Stack> Pile(auto... kind) {
  auto stack = std::make_shared<Stack>(kind...);
  stack->SetQuantity(4);
  return stack;
}

struct CellViewTest : testing::Test {
  CellViewTest() {
    RegisterComponents();
    app::App::Services().Make<presentation::SoundHandler>();
    engine::Object& root = engine::Instantiate(*content.Template("Prefabs/UI/Cell"), &ui.canvas->Owner());
    cell = &root.Need<ui::CellView>();
    // Sets the field by its name from text. The test of unseen gear depends on it.
    cell->Class().FindField("marksNew")->Read(*cell, "true");
  }
  ~CellViewTest() override { app::App::Services().Clear(); }

  std::string Text(const char* child) const { return cell->Owner().Find(child)->Need<engine::Label>().Text(); }
  // Joins the three parts with single spaces, so an empty part leaves two spaces in a row. "metal
  // ×4" has no grade, and an empty cell gives just the two spaces.
  std::string Shown() const {
    return cell->Owner().Find("Icon")->Need<engine::Icon>().Name() + " " + Text("Grade") + " " + Text("Number");
  }
  bool IsUnseen() const { return cell->Owner().Find("Unseen")->Active(); }

  TestInterface ui;
  engine::Assets content{{engine::ContentFolder()}};
  ui::CellView* cell;
};

}  // namespace

TEST_F(CellViewTest, CellShowsEveryKindOfItem) {
  // The array owns the items, because the cell is only given plain pointers. Discarded gear keeps
  // its icon, but shows its price of 45 with the word "Sold", or the recycling sprite without a
  // grade if the price is 0. The null pointer comes last, so the cell has to clear what the gear
  // before it has left.
  const std::pair<std::shared_ptr<config::ICellContent>, const char*> cases[] = {
      {Piece(GearTypeEnum::Weapon), "dwarf_weapon_3a  20"},
      {Piece(GearTypeEnum::Weapon, "drow_weapon"), "drow_weapon_3a  20"},
      {Piece(GearTypeEnum::Offhand, "drow_offhand"), "drow_offhand_3a  20"},
      {Piece(GearTypeEnum::Ring, "any_ring"), "any_ring_3a  20"},
      {Pile<Resource>(Resource::ResourceEnum::Metal), "metal  ×4"},
      {Pile<model::Frame>(config::FrameEnum::Jewel), "frame-jewel  ×4"},
      {Pile<Gem>(Gem::GemTypeEnum::VitalityDexterity, 3), "gem-emerald-topaz 3 ×4"},
      {Pile<model::Token>(config::TokenTypesEnum::Tower), "token-tower  ×4"},
      {std::make_shared<config::GoldItem>(900), "gold  ×900"},
      {std::make_shared<config::CrystalsItem>(2), "crystal  ×2"},
      {std::make_shared<config::RewardChestItem>(), "chest  "},
      {std::make_shared<model::DiscardedItem>(Piece(GearTypeEnum::Weapon), 45),
       "dwarf_weapon_3a Sold <sprite name=\"gold\"/> 45"},
      {std::make_shared<model::DiscardedItem>(Piece(GearTypeEnum::Weapon), 0),
       "dwarf_weapon_3a  <sprite name=\"recycle\"/>"},
      {nullptr, "  "},
  };
  for (const auto& [item, expected] : cases) {
    cell->Show(item.get());
    EXPECT_EQ(Shown(), expected);
  }
}

TEST_F(CellViewTest, CellMarksGearUntilThePlayerHasSeenIt) {
  const auto helmet = Piece(GearTypeEnum::Helmet);
  cell->Show(helmet.get());
  EXPECT_TRUE(IsUnseen());
  helmet->isViewedByPlayer.SetValue(true);
  // Shows the same helmet again, since the test doesn't expect the cell to notice the changed flag
  // by itself.
  cell->Show(helmet.get());
  EXPECT_FALSE(IsUnseen());
}
