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

// The tables of the running game, and the file from which every start reads them. The game server sends that file when
// it has a newer one, and knows by a stamp which one is here. Whoever only asks the tables needs `StuffTables`.
class StuffStorage : public StuffTables, public engine::Referable {
 public:
  explicit StuffStorage(engine::Files files);
  ~StuffStorage();  // not left to every file that includes this: so many tables take the compiler a while

  static int64_t LastModified();
  // Those that cannot be read are left out, and known by their stamp: the server need not send them again.
  void SaveConfigLocally(const ClientConfig& config);
  void SaveConfigLocally(std::string_view config, int64_t lastModified);
  // What the server has sent gives way to these until the program ends: with its next start it may send them again.
  void ReplaceServersTables(std::string_view shipped);
  bool Holds(std::string_view config) const;  // whether the file is this one

  // Reads the file. In a later frame all tables are replaced and completion is told; or the old ones stay, and the
  // stamp is forgotten, so that the server sends its tables again.
  void CreateStuff();

  engine::Event<const std::string&> OnDataReceiveFailed;  // with the reason
  engine::Event<> OnDataReceiveComplete;
  engine::Event<float, int, int> OnProgressChanged;  // progress, loaded, total

 private:
  void Install(StuffTables&& fresh);
  void Fail(const std::string& error);

  engine::Files files;
  std::unique_ptr<StuffTables> replaced;  // a session that is just ending still looks into them
};

}  // namespace config
