#include "game/server/OpponentEndurance.h"

#include <algorithm>
#include <iterator>

namespace server {

using online::CharacterType;

namespace {

struct Opponents {
  float dwarf, drow;
};
struct Row {
  int level;
  Opponents ofDwarf, ofDrow;
};

// With these values, typical heroes with 20 stars win 70 % of their fights.
//
// If heroes have become stronger or weaker, for example because skills have changed, calculate the rows again with
// `runs_tool arena-endurance`. It plays a few ten thousand fights, which takes some minutes. Then check the new rows
// with `runs_tool arena`.
constexpr Row rows[] = {
    {12, {1.01f, 1.27f}, {1.26f, 0.82f}}, {13, {0.83f, 1.12f}, {1.03f, 0.72f}}, {14, {0.93f, 1.27f}, {1.24f, 0.75f}},
    {15, {1.04f, 1.37f}, {1.32f, 0.94f}}, {16, {1.26f, 1.58f}, {1.54f, 1.00f}}, {17, {1.11f, 1.38f}, {1.40f, 1.00f}},
    {18, {1.40f, 1.68f}, {1.78f, 1.24f}}, {19, {1.15f, 1.51f}, {1.44f, 1.07f}}, {20, {1.45f, 1.75f}, {1.81f, 1.20f}},
    {21, {1.44f, 1.71f}, {1.80f, 1.20f}}, {22, {1.58f, 2.04f}, {2.05f, 1.44f}}, {23, {1.40f, 1.81f}, {1.76f, 1.28f}},
    {24, {1.63f, 2.04f}, {2.20f, 1.46f}}, {25, {1.19f, 1.34f}, {1.48f, 0.68f}}, {26, {1.15f, 1.22f}, {1.42f, 0.77f}},
    {27, {1.06f, 1.06f}, {1.32f, 0.60f}}, {28, {1.06f, 1.09f}, {1.40f, 0.64f}}, {29, {0.73f, 0.70f}, {0.93f, 0.40f}},
    {30, {0.78f, 0.71f}, {1.03f, 0.36f}}, {31, {0.71f, 0.65f}, {0.89f, 0.40f}}, {32, {0.83f, 0.81f}, {1.03f, 0.42f}},
    {33, {0.75f, 0.70f}, {0.86f, 0.46f}}, {34, {0.88f, 0.85f}, {1.07f, 0.50f}}, {35, {0.77f, 0.76f}, {0.89f, 0.43f}},
    {36, {0.88f, 0.88f}, {1.08f, 0.53f}}, {37, {0.72f, 0.71f}, {0.84f, 0.47f}}, {38, {0.83f, 0.80f}, {0.97f, 0.49f}},
    {39, {0.66f, 0.69f}, {0.73f, 0.52f}}, {40, {0.73f, 0.84f}, {0.86f, 0.56f}}, {41, {0.63f, 0.69f}, {0.70f, 0.54f}},
    {42, {0.77f, 0.80f}, {0.90f, 0.50f}}, {43, {0.62f, 0.68f}, {0.72f, 0.48f}}, {44, {0.78f, 0.83f}, {0.91f, 0.53f}},
    {45, {0.71f, 0.77f}, {0.85f, 0.49f}}, {46, {0.93f, 0.91f}, {1.03f, 0.56f}}, {47, {0.76f, 0.82f}, {0.90f, 0.56f}},
    {48, {0.98f, 1.10f}, {1.14f, 0.59f}}, {49, {0.80f, 0.96f}, {0.95f, 0.53f}}, {50, {0.85f, 0.98f}, {0.97f, 0.55f}},
};

float ValueIn(const Row& row, const Matchup& matchup) {
  const Opponents& values = matchup.Hero == CharacterType::Dwarf ? row.ofDwarf : row.ofDrow;
  return matchup.Opponent == CharacterType::Dwarf ? values.dwarf : values.drow;
}

}  // namespace

float RelativeEndurance(const Matchup& matchup) {
  const int first = rows[0].level, last = std::end(rows)[-1].level;
  const Row& row = rows[std::clamp(matchup.Level, first, last) - first];
  constexpr float perStar = 0.008f;
  return ValueIn(row, matchup) * (1 + perStar * static_cast<float>(matchup.Stars - 20));
}

}  // namespace server
