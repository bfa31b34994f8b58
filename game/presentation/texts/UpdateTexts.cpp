/*
 * Asks the server for the version of its corrected texts, and downloads the texts themselves only
 * if that version is new.
 */
#include "game/presentation/texts/UpdateTexts.h"

#include "game/foundation/Log.h"
#include "game/presentation/texts/Localisation.h"

namespace presentation {

// `texts` is used after each wait, so it must outlive the routine.
engine::Routine UpdateTexts(engine::Component&, std::shared_ptr<services::GameServer> source, Localisation* texts) {
  try {
    const auto version = source->Send({.path = "vq_qir_ver.txt"});
    co_await version;
    if (texts->HasReceived(BodyOf(version))) co_return;
    const auto terms = source->Send({.path = "vq_qir.txt"});
    co_await terms;
    texts->Receive(BodyOf(terms), BodyOf(version));
  } catch (const std::exception& error) {
    LOG_WARNING("Can't update the texts: {}", error.what());
  }
}

}  // namespace presentation
