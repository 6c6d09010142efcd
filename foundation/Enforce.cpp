#include "foundation/Enforce.h"

#include "foundation/Log.h"

namespace {

// "bool Minesweeper::Dig(int, int)" is shown as "Dig".
std::string_view MemberName(std::string_view signature) {
  std::size_t templateArguments = signature.find(" [");
  signature = signature.substr(0, templateArguments);
  // Operators and lambdas hold brackets of their own; for those the whole signature says more.
  if (signature.find("operator") != signature.npos || signature.find('<') < signature.find('(')) return signature;
  signature = signature.substr(0, signature.find('('));
  std::size_t nameStart = signature.find_last_of(" :*&");
  return nameStart == signature.npos ? signature : signature.substr(nameStart + 1);
}

}  // namespace

bool enforce::Fail(Level level, std::string_view what, const Message& message, const Caller& caller) {
  std::string line = level == Level::Error ? "Enforce failed" : "SoftEnforce failed";
  line.append(what).append(message.Text()).append(", caller:").append(MemberName(caller.function_name()));
  if (level == Level::Error) {
    Log::Error(line.append(":").append(std::to_string(caller.line())));
  } else {
    Log::Warning(line);
  }
  return false;
}
