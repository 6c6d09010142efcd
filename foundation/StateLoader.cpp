/*
 * Writes and reads the text of one game under a single key, where an empty text means that there
 * is nothing to resume.
 */
#include "foundation/StateLoader.h"

#include "foundation/Timers.h"

void StateLoader::SaveState(const Serialize& serialize, bool gameIsFinished) {
  PrefixedLogWithTimer log("SaveState(#STATE)");
  // For a finished game, `serialize` isn't even called.
  state.SetString(STATE_KEY, gameIsFinished ? "" : serialize());
}

bool StateLoader::LoadState(const Deserialize& deserialize) const {
  PrefixedLogWithTimer log("LoadState(#STATE)");
  std::string text = state.GetString(STATE_KEY);
  if (text.empty()) return false;
  try {
    if (deserialize(text)) return true;
    log.Error("DeserializeState returned false");
  } catch (...) {
    log.Error("Error deserializing state");
    Log::CurrentException();
  }
  return false;
}
