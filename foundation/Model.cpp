/*
 * Deletes entries of the store and writes TryGet's two log messages, one before it parses a long
 * text and one after parsing has failed.
 */
#include "foundation/Model.h"

#include "engine/base/Store.h"
#include "foundation/Log.h"
#include "foundation/StringExtensions.h"

void Model::Remove(std::string_view key) { Store::Get().DeleteKey(GetPrefKey(key)); }

void Model::WarnOfLongText(std::string_view key, std::string_view text) {
  if (text.size() <= 4000) return;
  Log::Warning("TryGet - Fetched key " + std::string(key) +
               ", has very large string of len:" + std::to_string(text.size()) + " that will now de-serialize: '" +
               StringExtensions::Truncate(text, 400) + "'");
}

void Model::ReportUnreadable(std::string_view text) {
  Log::Error("TryGet - exception thrown trying to de-serialize: '" + StringExtensions::Truncate(text, 3000) + "'");
  // TryGet calls this inside its catch block, so the exception is still the current one.
  Log::CurrentException();
}
