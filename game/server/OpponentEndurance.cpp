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
    {12, {1.09f, 1.11f}, {1.39f, 0.85f}}, {13, {1.08f, 1.17f}, {1.36f, 0.91f}}, {14, {1.13f, 1.09f}, {1.31f, 0.75f}},
    {15, {1.32f, 1.39f}, {1.57f, 1.18f}}, {16, {1.29f, 1.34f}, {1.64f, 1.20f}}, {17, {1.30f, 1.46f}, {1.62f, 1.26f}},
    {18, {1.42f, 1.46f}, {1.69f, 1.16f}}, {19, {1.44f, 1.52f}, {1.70f, 1.32f}}, {20, {1.43f, 1.45f}, {1.72f, 1.19f}},
    {21, {1.63f, 1.84f}, {1.89f, 1.49f}}, {22, {1.60f, 1.65f}, {1.87f, 1.43f}}, {23, {1.55f, 1.78f}, {1.83f, 1.60f}},
    {24, {1.71f, 1.75f}, {1.96f, 1.57f}}, {25, {1.29f, 1.39f}, {1.62f, 1.27f}}, {26, {1.06f, 1.05f}, {1.44f, 0.93f}},
    {27, {1.16f, 1.16f}, {1.39f, 0.90f}}, {28, {1.06f, 1.01f}, {1.40f, 0.77f}}, {29, {0.78f, 0.73f}, {0.96f, 0.53f}},
    {30, {0.77f, 0.71f}, {0.98f, 0.43f}}, {31, {0.77f, 0.73f}, {0.92f, 0.58f}}, {32, {0.80f, 0.81f}, {0.96f, 0.55f}},
    {33, {0.74f, 0.72f}, {0.86f, 0.62f}}, {34, {0.82f, 0.86f}, {0.97f, 0.57f}}, {35, {0.75f, 0.78f}, {0.88f, 0.61f}},
    {36, {0.79f, 0.85f}, {0.92f, 0.55f}}, {37, {0.74f, 0.74f}, {0.85f, 0.60f}}, {38, {0.79f, 0.79f}, {0.85f, 0.55f}},
    {39, {0.67f, 0.74f}, {0.80f, 0.62f}}, {40, {0.77f, 0.79f}, {0.88f, 0.61f}}, {41, {0.68f, 0.70f}, {0.79f, 0.59f}},
    {42, {0.75f, 0.73f}, {0.88f, 0.60f}}, {43, {0.68f, 0.73f}, {0.81f, 0.62f}}, {44, {0.82f, 0.80f}, {0.95f, 0.60f}},
    {45, {0.77f, 0.77f}, {0.87f, 0.62f}}, {46, {0.84f, 0.83f}, {1.00f, 0.57f}}, {47, {0.76f, 0.78f}, {0.88f, 0.56f}},
    {48, {0.89f, 0.84f}, {1.05f, 0.54f}}, {49, {0.81f, 0.76f}, {0.96f, 0.57f}}, {50, {0.69f, 0.66f}, {0.82f, 0.48f}},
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
