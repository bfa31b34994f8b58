#include "game/presentation/texts/CorrectedTexts.h"

#include "engine/data/Folders.h"
#include "game/foundation/Log.h"
#include "game/foundation/Preference.h"

namespace presentation {

namespace {

// The first line of this file is the version of the game that saved it. The rest is what the server sent.
constexpr const char* savedFile = "terms.txt";

constexpr const char* releasedVersion = "1";  // what the server calls the texts that come with the game
const foundation::Preference<std::string> receivedVersion{"com.qir.localization_version", releasedVersion};

std::string FirstLine() {
  return std::string(engine::GameVersion()) + "\n";
}

}  // namespace

CorrectedTexts::CorrectedTexts(const engine::Files& files) : files(files) {
  if (!files.Exists(savedFile)) return;
  try {
    const std::string saved = files.Read(savedFile);
    if (saved.starts_with(FirstLine())) {
      corrections = ReadTermUpdate(std::string_view(saved).substr(FirstLine().size()));
      return;
    }
  } catch (const std::exception& error) {
    LOG_ERROR("Can't read the corrected texts: {}", error.what());
  }

  // The file is damaged, or another version of the game has saved it, whose corrections may not fit the texts of this
  // one. So delete it, and pretend that nothing was received. Then the game downloads the corrections again.
  receivedVersion.Set(releasedVersion);
  try {
    files.Delete(savedFile);
  } catch (const engine::FileError& error) {
    LOG_ERROR("{}", error.what());
  }
}

bool CorrectedTexts::HasReceived(const std::string& version) const {
  return version == receivedVersion.Get();
}

bool CorrectedTexts::Receive(const std::string& text, const std::string& version) {
  TermUpdate received = ReadTermUpdate(text);
  const bool isNewer = received.IsNewerThan(corrections);
  if (isNewer) {
    files.Replace(savedFile, FirstLine() + text);
    corrections = std::move(received);
  }
  receivedVersion.Set(version);  // even if it isn't newer, or the game would download it again and again
  foundation::SavePreferences();
  return isNewer;
}

void CorrectedTexts::Correct(engine::Terms& terms, const std::string& language) const {
  const auto corrected = corrections.languages.find(language);
  if (corrected == corrections.languages.end()) return;
  for (const auto& [term, text] : corrected->second) terms[term] = text;
}

}  // namespace presentation
