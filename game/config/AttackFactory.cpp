#include "game/config/AttackFactory.h"

namespace config {

std::shared_ptr<const combat::Area> AttackFactory::GetArea(AreaTypeEnum type, const std::array<float, 3>& p) {
  switch (type) {
    case AreaTypeEnum::Dot:
      return std::make_shared<combat::PointArea>();
    case AreaTypeEnum::Circular:
      return std::make_shared<combat::CircularArea>(p[0]);
    case AreaTypeEnum::Sector:
      return std::make_shared<combat::SectorArea>(p[0], p[1]);
    case AreaTypeEnum::Trapezium:
      return std::make_shared<combat::TrapeziumArea>(p[0], p[1], p[2]);
    default:
      break;
  }
  const std::string_view name = engine::NameOf(type);
  throw std::invalid_argument(
      fmt::format("{} area type not found!", name.empty() ? std::to_string(static_cast<int>(type)) : name));
}

}  // namespace config
