/*
 * Turns a carousel of cards by drags, clicks and its Next method, and checks which card it
 * selects. The fixture adds a card to the prefab's copy, shows three cards and writes down each
 * index that onSelected reports. Input goes through the test interface at screen positions, with
 * the selected card in the centre at 640, 360. The carousel needs time to turn, so the tests let
 * seconds pass before they expect it to rest.
 */
#include "game/ui/controls/CarouselView.h"

#include "engine/assets/Assets.h"
#include "engine/data/Folders.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "engine/ui/Label.h"
#include "game/Components.h"
#include "game/app/App.h"
#include "game/presentation/sound/SoundHandler.h"
#include "tests/support/TestInterface.h"

namespace {

struct CarouselViewTest : testing::Test {
  CarouselViewTest() {
    RegisterComponents();
    app::App::Services().Make<presentation::SoundHandler>();
    engine::Object& root =
        engine::Instantiate(*content.Template("Prefabs/UI/Carousel"), &ui.canvas->Owner(), [](engine::Object& copy) {
          engine::Object& card = copy.Find("Cards")->AddChild("Card");
          // The presses of the tests have to land on the card, and this label is what takes them.
          card.Add<engine::Label>().SetTakesPresses(true);
          card.Add<engine::Group>();
          card.Add<engine::Button>();
          card.AddChild("Chosen");
        });
    carousel = &root.Need<ui::CarouselView>();
    // The indices are collected as text, so that a single comparison checks their number and their
    // order: "1 0 " means card 1 and then card 0.
    connection = carousel->onSelected.Connect([this](int index) { selections += std::to_string(index) + " "; });
    carousel->Show(3, 0,
                   [](engine::Object& card, int index) { card.Need<engine::Label>().SetText(std::to_string(index)); });
    ui.Frames();
  }
  ~CarouselViewTest() override { app::App::Services().Clear(); }

  // Drags from the centre of the screen, to the left if the distance is negative, and then waits
  // until the carousel should have come to rest.
  void Drag(float distance) {
    ui.Point({640, 360});
    ui.Press(true);
    ui.Point({640 + distance / 2, 360});
    ui.Point({640 + distance, 360});
    ui.Press(false);
    ui.Seconds(1);
  }

  // In units, from one card to the next. A click this far from the centre hits a neighbour of the
  // selected card.
  static constexpr float cardDistance = 204;
  TestInterface ui;
  engine::Assets content{{engine::ContentFolder()}};
  ui::CarouselView* carousel;
  std::string selections;
  engine::Connection connection;
};

}  // namespace

// After a drag, the carousel turns on to the next card in that direction. Each case starts where the last one ended.
TEST_F(CarouselViewTest, DragSelectsTheNextCardUnlessItIsTooShort) {
  // The limit lies between 0.1 and 0.2 of a card, and a drag that is too short still reports the
  // old card. The carousel is a ring of three: 0.3 to the right leads from card 0 to card 2, -1.4
  // leads from there past card 0 to card 1, and one whole card more leads to card 2.
  const struct {
    const char* why;
    float distance;
    std::string selected;
  } cases[] = {
      {"too short", -0.1f * cardDistance, "0 "},    {"to the left", -0.2f * cardDistance, "1 "},
      {"and back", 0.2f * cardDistance, "0 "},      {"past the first card to the last", 0.3f * cardDistance, "2 "},
      {"by two cards", -1.4f * cardDistance, "1 "}, {"by exactly one card", -cardDistance, "2 "},
  };
  for (const auto& [why, distance, selected] : cases) {
    Drag(distance);
    // Empties the record as well, so that the next case only sees its own selection.
    EXPECT_EQ(std::exchange(selections, ""), selected) << why;
    EXPECT_TRUE(carousel->IsResting()) << why;  // it has come to rest
  }
}

TEST_F(CarouselViewTest, QuickDragPassesMoreCardsOfALongCarousel) {
  // Each drag covers 1.5 x 204 = 306 units. In 60 moves that is about 5 units each, in 8 moves
  // about 38, and just the quick one carries a long carousel further, from card 2 to card 5.
  const struct {
    const char* why;
    int count, frames;
    bool isHeld;   // holds still before the release
    int selected;  // 2 is the next card after a drag of 1.5 cards
  } cases[] = {
      {"slow", 30, 60, false, 2},
      {"quick", 30, 8, false, 5},  // rolls on by three more cards
      {"quick, but held", 30, 8, true, 2},
      {"quick, but few cards", 3, 8, false, 2},
  };
  for (const auto& [why, cards, frames, isHeld, selected] : cases) {
    // Starts each case at card 0 again, whatever the one before has selected.
    carousel->Show(cards, 0, [](engine::Object&, int) {});
    ui.Point({640, 360});
    ui.Press(true);
    constexpr float distance = 1.5f * cardDistance;
    for (int i = 1; i <= frames; ++i)
      ui.Point({640 - distance * static_cast<float>(i) / static_cast<float>(frames), 360});
    // The pause takes the speed out of the drag, so the release counts like that of a slow one.
    if (isHeld) ui.Seconds(0.5f);
    ui.Press(false);
    ui.Seconds(2);
    EXPECT_EQ(carousel->Selected(), selected) << why;
    EXPECT_TRUE(carousel->IsResting()) << why;
  }
}

TEST_F(CarouselViewTest, ArrowsAndClicksSelectANeighbouringCard) {
  carousel->Next();
  EXPECT_FALSE(carousel->IsResting());
  ui.Seconds(1);
  ui.Point({640 - cardDistance, 360});
  ui.Press(true);
  ui.Press(false);
  ui.Seconds(1);
  EXPECT_EQ(selections, "1 0 ");
}

TEST_F(CarouselViewTest, DoubleClickOnACardSelectsThatCard) {
  ui.Point({640 + cardDistance, 360});
  // The pointer stays where card 1 was, while the first click makes the carousel turn. The second
  // click can therefore meet another card, but must not select it too.
  for (int click = 0; click < 2; ++click) {
    ui.Press(true);
    ui.Press(false);
    ui.Seconds(0.15f);
  }
  ui.Seconds(1);
  EXPECT_EQ(selections, "1 ");
}

// New opponents can arrive in the arena while the player drags the old ones.
TEST_F(CarouselViewTest, NewCardsEndADrag) {
  ui.Point({640, 360});
  ui.Press(true);
  ui.Point({640 - 0.4f * cardDistance, 360});
  // Replaces the cards while the pointer is still pressed. The move and the release after it
  // belong to a drag that has ended, so card 1 has to stay selected.
  carousel->Show(3, 1, [](engine::Object&, int) {});
  ui.Point({640 - 0.6f * cardDistance, 360});
  ui.Press(false);
  ui.Seconds(1);
  EXPECT_EQ(carousel->Selected(), 1);
  const auto& cards = carousel->Owner().Find("Cards")->Children();
  // Exactly one card may be marked, so a mark from before the new cards must not remain.
  EXPECT_EQ(std::ranges::count_if(cards, [](const auto& card) { return card->Find("Chosen")->ActiveSelf(); }), 1);
}
