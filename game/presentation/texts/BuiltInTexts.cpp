/*
 * Keeps a small table of English texts, built on the first call and then shared. Localisation
 * inserts it last, so it only fills gaps.
 */
#include "game/presentation/texts/BuiltInTexts.h"

const engine::Terms& presentation::BuiltInTexts() {
  static const engine::Terms texts{
      {"loading", "LOADING"},
      {"ok", "OK"},
      {"request_error", "Network error while trying to send a request. Code: {0}"},
      {"connection_problem", "Connection problem. Couldn't connect to server"},
      {"error", "ERROR"},
      {"need_update_client", "New game version is available. Update is required to login."},
      {"update_button", "Update"},
  };
  return texts;
}
