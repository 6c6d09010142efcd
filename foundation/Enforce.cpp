/*
 * Builds the log line of a failed check and returns false, which the check passes on to its
 * caller.
 */
#include "foundation/Enforce.h"

#include "foundation/Log.h"

bool enforce::Fail(Level level, std::string_view what, const Message& message, const Caller& caller, Show show) {
  std::string line = level == Level::Error ? "Enforce failed" : "SoftEnforce failed";
  line.append(what).append(message.Text());
  // Show::Member gives ", caller:Load", MemberAndLine gives ", caller:Load:12".
  if (show != Show::Nothing) line.append(", caller:").append(caller.function);
  if (show == Show::MemberAndLine) line.append(":").append(std::to_string(caller.line));
  level == Level::Error ? Log::Error(line) : Log::Warning(line);
  return false;
}
