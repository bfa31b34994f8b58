/*
 * Draws a bar and animates the part it loses. SetAmount changes the amount at once and, on a loss,
 * notes how far the pale part reaches. OnUpdate then moves that end down to the amount, and Paint
 * draws the pale part first and the current amount over it. They share `paleEnd`, which matters
 * only while it is greater than `amount`.
 */
#include "engine/ui/Bar.h"

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"

namespace engine {

namespace {

constexpr float stayTime = 0.25f, drainTime = 0.3f;  // of the lost part, in seconds

struct BarLook {
  Colour top, bottom;
  std::optional<Colour> pale{};  // of the lost part; without one, it disappears immediately
};

const BarLook& LookOf(BarStyle style) {
  const auto hex = [](const char* text) { return Colour::FromHex(text); };
  using enum BarStyle;
  static const std::map<BarStyle, BarLook> looks{
      {Life, {hex("#FF6A55"), hex("#D93426"), hex("#E09484")}},
      {Experience, {hex("#FFE07A"), hex("#F0B030")}},
      {Mana, {hex("#7FC8FF"), hex("#3A8FE6")}},
      {Boss, {hex("#7FF7E8"), hex("#27BFB0"), hex("#E0FFFA")}},
      {Portal, {hex("#C9A4FF"), hex("#8A58F0")}},
  };
  // Throws for a style without an entry, so a new BarStyle needs one above.
  return looks.at(style);
}

}  // namespace

void Bar::Describe(Description<Bar>& d) {
  d.Inherit<Element>();
  FIELDS(style, amount);
}

void Bar::SetAmount(float value) {
  value = Clamp01(value);
  if (value < amount) {
    paleEnd = std::max(paleEnd, amount);  // an earlier loss may still be draining away
    // Each further loss restarts the delay. If the bar drops from 0.6 to 0.5 while the pale part
    // still reaches 0.8, it stays at 0.8 for another 0.25 s.
    paleEndAtLoss = paleEnd;
    sinceLoss = 0;
  }
  amount = value;
}

void Bar::OnUpdate() {
  if (paleEnd <= amount) return;
  sinceLoss += Time::Delta();
  // Negative during the delay, so it is clamped to 0 and the pale part stays. 0.4 s after the loss
  // it is (0.4 - 0.25) / 0.3 = 0.5: half of the lost part is gone.
  const float drained = Clamp01((sinceLoss - stayTime) / drainTime);
  paleEnd = Lerp(paleEndAtLoss, amount, drained);
}

void Bar::Paint(Painter& painter) const {
  static const Colour trackColour = Colour::FromHex("#0E1320"), lineColour = Colour::FromHex("#0B0F1A"),
                      edgeColour = Colour::FromHex("#39445F"), gold = Colour::FromHex("#F0C469");
  const BarLook& look = LookOf(style);
  const bool isBoss = style == BarStyle::Boss;
  const Rect& rect = Local();
  const auto outline = CutCorners(rect, std::min(8.0f, rect.height * 0.3f));
  painter.Fill(outline, trackColour * colour);
  painter.Frame(outline, isBoss ? 2 : 1.5f, (isBoss ? gold : edgeColour) * colour);

  const Rect track{rect.x + 3, rect.y + 3, rect.width - 6, rect.height - 6};
  if (look.pale && paleEnd > amount) Fill(painter, track, paleEnd, *look.pale, *look.pale);
  Fill(painter, track, amount, look.top, look.bottom);
  if (!isBoss) return;

  // Lines between the quarters
  for (int quarter = 1; quarter < 4; ++quarter) {
    const float x = track.x + track.width * static_cast<float>(quarter) / 4;
    painter.Fill(Rect{x - 1, track.y + 1, 2, track.height - 2}, lineColour * colour);
  }
}

// Two flat bands of colour; the upper one takes up 45 % of the height. The filled part is never narrower than its two
// cut corners.
void Bar::Fill(Painter& painter, const Rect& track, float fraction, Colour top, Colour bottom) const {
  // Without this, the minimum width below would make an empty bar look slightly filled.
  if (track.width * fraction < painter.LocalUnitsPerPixel()) return;
  const float cut = std::min(5.0f, track.height * 0.3f);
  const Rect filled{track.x, track.y, std::max(track.width * fraction, 2 * cut), track.height};
  const auto outline = CutCorners(filled, cut);
  painter.Fill(outline, bottom * colour);

  const float bandStart = filled.MaxY() - track.height * 0.45f;
  // Depends on the order of the points from CutCorners: 2 to 5 serve as the upper corners.
  const Vector2 upperBand[] = {{filled.x, bandStart},     outline[2], outline[3], outline[4], outline[5],
                               {filled.MaxX(), bandStart}};
  painter.Fill(upperBand, top * colour);
}

}  // namespace engine
