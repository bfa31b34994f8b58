#include "game/run/pools/RoomPool.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "game/app/App.h"
#include "game/assets/Templates.h"
#include "game/presentation/texts/StringFromEnum.h"
#include "game/world/rooms/Room.h"

namespace run {

using world::Room;
using world::RoomTypes;

namespace {

std::string AddressOf(std::string_view room) {
  return fmt::format("Rooms/{}.prefab", room);
}

// The smallest room with a single door
std::string SmallestBranch(config::Theme theme) {
  const char* room = theme == config::Theme::Sewers ? "deadend_room_MIN" : "room_end_MIN";
  return fmt::format("{}_{}", presentation::StringFromEnum::GetText(theme), room);
}

// How many copies of a common room to make in advance. The names of rooms say what they are: the smallest branch of the
// mineshaft is called mineshaft_room_end_MIN.
int CountOfCopies(const Room& original) {
  const std::string& name = original.Owner().Name();
  const bool isSmallest = name.find("MIN") != std::string::npos;
  const bool isBranch = name.find("end") != std::string::npos;
  if (isSmallest && isBranch) return 8;  // fits behind every exit, so there may be many at the same time
  if (isSmallest) return 2;              // may be used twice in a row
  return 1;
}

}  // namespace

// Loading

engine::Routine RoomPool::Load(config::Theme newTheme, bool isArena) {
  theme = newTheme;
  UnloadOtherThemes();
  const std::string label = presentation::StringFromEnum::GetText(theme) + (isArena ? "_room_arena" : "_room_prefabs");
  engine::Routine loading =
      LoadTemplates(label, "room asset", fmt::format("the rooms of the theme \"{}\"", engine::NameOf(theme)));
  co_await loading;
  for (auto& original : loaded) templates.push_back(original->Owner().Need<Room>());
  co_await engine::EndOfFrame();

  const bool hasBossRooms = !TemplatesOf(RoomTypes::Boss).empty();
  if (hasBossRooms) bossRoom = MakeCopy(RandomTemplate(RoomTypes::Boss));
  CopyBonusRooms();
  for (const auto& original : TemplatesOf(RoomTypes::Common)) {
    for (int i = 0; i < CountOfCopies(*original); ++i) {
      common[original->resourcePath].push_back(MakeCopy(*original));
      co_await engine::EndOfFrame();
    }
  }
}

// The rooms of a theme take up to 40 MB once all of them have been drawn.
void RoomPool::UnloadOtherThemes() const {
  auto& resources = app::App::Service<assets::Templates>();
  for (const auto& [name, other] : engine::Members<config::Theme>()) {
    if (other != theme) resources.UnloadTemplates(fmt::format("rooms/{}/", engine::Lowered(name)));
  }
}

// A run uses its bonus rooms in turn, in random order.
void RoomPool::CopyBonusRooms() {
  std::multimap<int, engine::Ref<Room>> shuffled;  // sorted by random numbers
  for (const auto& original : TemplatesOf(RoomTypes::Bonus)) shuffled.emplace(Random().Next(), original);
  if (shuffled.empty()) return;

  constexpr int count = 3;  // if there are fewer templates, they are repeated
  auto next = shuffled.begin();
  for (int i = 0; i < count; ++i) {
    special[RoomTypes::Bonus].push_back(MakeCopy(*next->second));
    if (++next == shuffled.end()) next = shuffled.begin();
  }
}

// Templates

RoomPool::Rooms RoomPool::TemplatesOf(RoomTypes type) const {
  if (templates.empty()) throw std::logic_error("Getting room before RoomPool initialization");
  Rooms found;
  std::ranges::copy_if(templates, std::back_inserter(found), [type](auto& room) {
    return room->Type() == type || (type == RoomTypes::Maze && room->Type() == RoomTypes::Boss);
  });
  return found;
}

const Room& RoomPool::Template(const std::string& address) const {
  for (const auto& room : TemplatesOf(RoomTypes::Common)) {
    if (room->resourcePath == address) return *room;
  }
  throw std::out_of_range(fmt::format("RoomPool has no room [{}]", address));
}

const Room& RoomPool::RandomTemplate(RoomTypes type) const {
  const Rooms found = TemplatesOf(type);
  if (found.empty())
    throw std::runtime_error(fmt::format("Invalid {} rooms in RoomPool", engine::Lowered(engine::NameOf(type))));
  return *found[static_cast<size_t>(Random().Next()) % found.size()];
}

std::vector<std::shared_ptr<const world::RoomFile>> RoomPool::CommonRooms() {
  std::vector<std::shared_ptr<const world::RoomFile>> files;
  for (const auto& room : TemplatesOf(RoomTypes::Common)) files.push_back(room->SharedFile());
  return files;
}

std::shared_ptr<const world::RoomFile> RoomPool::MinimalRoom() {
  return Template(AddressOf(SmallestBranch(theme))).SharedFile();
}

// Copies

Room& RoomPool::GetRoom(const std::string& name) {
  const std::string address = AddressOf(name);
  Room* copy = TakeFirst(common[address]);
  Room& room = copy ? *copy : MakeCopy(Template(address));
  room.OnGetFromPool();
  return room;
}

Room& RoomPool::GetRoom(RoomTypes type) {
  const bool isBossRoom = type == RoomTypes::Boss && bossRoom;
  Room* copy = isBossRoom ? bossRoom.Get() : TakeFirst(special[type]);
  Room& room = copy ? *copy : MakeCopy(RandomTemplate(type));
  room.OnGetFromPool();
  return room;
}

void RoomPool::PutRoom(Room& room) {
  room.OnPutToPool();
  if (&room == bossRoom.Get()) return;  // not kept in a list: `GetRoom` always returns this one
  if (room.Type() == RoomTypes::Common) return common[room.resourcePath].push_back(room);

  // Mazes also use the templates of boss rooms. So any other boss room was taken out as a maze room.
  const RoomTypes usedAs = room.Type() == RoomTypes::Boss ? RoomTypes::Maze : room.Type();
  special[usedAs].push_back(room);
}

}  // namespace run
