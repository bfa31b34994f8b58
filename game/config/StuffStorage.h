#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/data/Files.h"
#include "game/config/StuffTables.h"

namespace config {

struct ClientConfig;

// The tables of the running game, and the file they are loaded from at every start. The game server compares timestamps
// and sends its own file if that is newer. Code that only reads the tables should use `StuffTables`.
class StuffStorage : public StuffTables, public engine::Referable {
 public:
  explicit StuffStorage(engine::Files files);
  ~StuffStorage();  // in the source file, because destroying so many tables is slow to compile

  // The timestamp of the tables that ship with the game. Those of every server are newer.
  static constexpr int64_t shippedTimestamp = 1;
  static int64_t LastModified();
  // If the tables can't be read, only their timestamp is saved, so that the server doesn't send them again.
  void SaveConfigLocally(const ClientConfig& config);
  void SaveConfigLocally(std::string_view config, int64_t lastModified);
  // Replaces the server's tables until the program exits. The server may send them again after the next start.
  void ReplaceServersTables(std::string_view shipped);
  bool ContentEquals(std::string_view config) const;  // whether the file has exactly this content

  // Reads the file. In a later frame, this either replaces all tables and raises `OnDataReceiveComplete`, or keeps the
  // old tables, resets the timestamp, so that the server sends its tables again, and raises `OnDataReceiveFailed`.
  void CreateStuff();

  engine::Event<const std::string&> OnDataReceiveFailed;  // the reason
  engine::Event<> OnDataReceiveComplete;
  engine::Event<float, int, int> OnProgressChanged;  // progress, loaded, total

 private:
  void Install(StuffTables&& newTables);
  void Fail(const std::string& error);

  engine::Files files;
  std::unique_ptr<StuffTables> previousTables;  // a session that is just ending still reads the old tables
};

}  // namespace config
