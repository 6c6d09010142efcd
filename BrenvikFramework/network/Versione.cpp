/*
 * Reads versions from text, leniently, and writes them back in full, so "1.2" becomes "1.2.0".
 */
#include "BrenvikFramework/network/Versione.h"

#include <fmt/format.h>

#include <charconv>

#include "engine/base/EngineLog.h"
#include "engine/base/Text.h"

Versione::Versione(std::string_view text) {
  std::vector<std::string> parts = Split(Trim(text), '.');
  int* numbers[] = {&majorVersion, &minorVersion, &hotfixVersion};
  for (std::size_t i = 0; i < std::min<std::size_t>(parts.size(), 3); ++i) {
    const char* end = parts[i].data() + parts[i].size();
    auto read = std::from_chars(parts[i].data(), end, *numbers[i]);
    // Checking ptr as well rejects "3a", of which from_chars would read the 3. Empty and
    // overflowing parts also end up as 0.
    if (read.ec == std::errc() && read.ptr == end) continue;
    *numbers[i] = 0;
    EngineLog::Warning("VERSIONE: Devi nominare la versione dello script in formato 1.0.0");
  }
}

void Versione::Stampa() const { EngineLog::Info(ToString()); }

std::string Versione::ToString() const { return fmt::format("{}.{}.{}", majorVersion, minorVersion, hotfixVersion); }
