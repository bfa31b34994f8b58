/*
 * Paints 48 drifting specks without storing them: a generator with a fixed seed gives each its
 * speed, size and starting point again in every frame, and only the time moves them.
 */
#include "game/ui/screens/loading/Dust.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/Description.h"

namespace ui {

void Dust::Describe(engine::Description<Dust>& d) {
  d.Inherit<Element>();
}

void Dust::Paint(engine::Painter& painter) const {
  static const engine::Colour speck = engine::Colour::FromHex("#E8D2AE");
  const engine::Rect& area = Local();
  const auto time = static_cast<float>(engine::Time::RealNow());
  engine::Random random(11);  // the same specks in every frame
  for (int i = 0; i < 48; ++i) {
    const float speed = random.Range(3, 9), size = random.Range(1.1f, 2.7f), alpha = random.Range(0.3f, 0.7f);
    // Repeat brings a speck that leaves the area back in at the other side. At speed 5, it covers
    // 300 units across in 60 s, and 180 in height.
    const float x = area.x + engine::Repeat(random.Range(0, 4000) + speed * time, area.width);
    const float y = area.y + engine::Repeat(random.Range(0, 4000) + speed * 0.6f * time, area.height);
    const engine::Vector2 sides[] = {{x - size, y}, {x - size / 2, y + size}, {x + size / 2, y + size},
                                     {x + size, y}, {x + size / 2, y - size}, {x - size / 2, y - size}};
    painter.Fill(sides, speck.WithAlpha(alpha));
  }
}

}  // namespace ui
