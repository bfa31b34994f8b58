#pragma once
#include <filesystem>
#include <map>
#include <set>
#include <string_view>

#include "game/online/ContentList.h"
#include "services/GameServer.h"

namespace server {

// Content that games can download. The folder has a subfolder for each version of the game, which has one for each
// bundle. The files in a bundle have the same paths as in the game's own content. "0.1.0/list.json" returns the list of
// files for a version, "0.1.0/crypt/built/rooms/…" one of them.
class OfferedContent {
 public:
  explicit OfferedContent(std::filesystem::path folder) : folder(std::move(folder)) {}
  services::Reply Handle(std::string_view path);

 private:
  struct FileInfo {
    std::filesystem::file_time_type changed;
    int64_t size = 0;
    std::string hash;
  };

  online::ContentList ListOf(const std::filesystem::path& version);
  std::vector<online::OfferedFile> FilesOf(const std::filesystem::path& bundle, std::set<std::string>& paths);
  const FileInfo& GetFileInfo(const std::filesystem::path& file);

  const std::filesystem::path folder;
  // Cached, because every game asks for the list whenever it starts.
  std::map<std::filesystem::path, FileInfo> fileInfos;
};

}  // namespace server
