#include "foundation/Enforce.h"

#include "foundation/Log.h"

namespace {

// "bool Minesweeper::Dig(int, int)" is shown as "Dig".
std::string_view MemberName(std::string_view signature) {
  signature = signature.substr(0, signature.find('('));
  std::size_t nameStart = signature.find_last_of(" :*&");
  return nameStart == signature.npos ? signature : signature.substr(nameStart + 1);
}

}  // namespace

bool enforce::Fail(Level level, std::string_view what, const Message& message, const Caller& caller, Show show) {
  std::string line = level == Level::Error ? "Enforce failed" : "SoftEnforce failed";
  line.append(what).append(message.Text());
  if (show != Show::Nothing) line.append(", caller:").append(MemberName(caller.function_name()));
  if (show == Show::MemberAndLine) line.append(":").append(std::to_string(caller.line()));
  level == Level::Error ? Log::Error(line) : Log::Warning(line);
  return false;
}
