/*
 * Sorts the light templates of a theme into two maps by number, then copies one from either map to
 * the origin of a target. LoadEnvironments() has to run first, because a pair is drawn from the
 * static map and number 0 stands in for gaps in the walking one.
 */
#include "game/run/EnvironmentLights.h"

#include <stdexcept>

#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "game/assets/Templates.h"

namespace run {

namespace {

// 12 for "static_env_12"; empty if there is no number.
std::optional<int> NumberIn(std::string_view name) {
  // The number starts at the first digit anywhere in the name and ends before the next character
  // that isn't one: "walking_env_3b" gives 3.
  const size_t begin = name.find_first_of("0123456789");
  if (begin == std::string_view::npos) return {};
  return std::stoi(std::string(name.substr(begin)));
}

}  // namespace

void EnvironmentLights::LoadEnvironments(config::Theme theme) {
  const std::string folder = "prefabs/levels/light/" + engine::Lowered(engine::NameOf(theme));
  for (const std::string& path : templates.TemplatesIn(folder)) {
    const std::string name = path.substr(path.rfind('/') + 1);
    const bool isStatic = name.find("static_env") != std::string::npos;
    if (!isStatic && name.find("walking_env") == std::string::npos) continue;
    const auto number = NumberIn(name);
    if (!number) continue;
    Lights& lights = isStatic ? staticObjects : walkingObjects;
    // emplace() keeps the old entry when the number is taken, so "static_env_7" and
    // "static_env_07" end up here.
    if (!lights.emplace(*number, &templates.Load(path)).second)
      throw std::runtime_error(fmt::format("Two lights in {} have the number {}", folder, *number));
  }
  if (staticObjects.empty()) throw std::runtime_error("No static env found in " + folder);
  if (!staticObjects.contains(0)) throw std::runtime_error("Cannot find #0 static env");
  if (walkingObjects.empty()) throw std::runtime_error("No walking env found in " + folder);
  if (!walkingObjects.contains(0)) throw std::runtime_error("Cannot find #0 walking env");
}

engine::Object& EnvironmentLights::InstantiateEnvironmentLight(EnvironmentLight light, engine::Object& target) {
  // Numbers may have gaps, so the draw is a place in the map, not a number. With static lights 0,
  // 1 and 4, a draw of 2 gives pair 4.
  if (isPairComplete)
    pair = std::next(staticObjects.begin(), random.Next(static_cast<int>(staticObjects.size())))->first;
  isPairComplete = !isPairComplete;

  const Lights& lights = light == EnvironmentLight::Static ? staticObjects : walkingObjects;
  const auto found = lights.find(pair);
  const engine::Object& original = *(found == lights.end() ? lights.at(0) : found->second);
  return engine::Instantiate(original, &target, [](engine::Object& copy) { copy.SetLocalPosition({}); });
}

}  // namespace run
