/*
 * Keeps typed entries in memory and saves them to a checksummed text file on a background thread.
 * Setters update `values` and note the difference in `changes`. Flush appends these notes to the
 * .changes file and passes them to the writer, which applies them to its own copy and replaces the
 * main file. Open reads the newest good version and replays the .changes file over it. `mutex`
 * guards what both threads touch, such as `toWrite` and `isAwaited`; `values` and `changes` have
 * no lock and belong to the calling side.
 */
#include "engine/base/Store.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cstring>
#include <stdexcept>
#include <system_error>
#include <utility>

#include "engine/base/Culture.h"
#include "engine/base/EngineLog.h"
#include "engine/base/Files.h"

namespace fs = std::filesystem;

namespace {

// If a game flushes after each move, several moves are written together.
constexpr auto LEAST_TIME_BETWEEN_WRITES = std::chrono::seconds(5);

// A file has a line for each entry, "type <tab> key <tab> value", and ends with a checksum of everything before it.
constexpr std::string_view FIRST_LINE = "store 1\n";
constexpr std::string_view LAST_LINE = "end\t";

// The suffix follows the whole name, so "games.txt" becomes "games.txt.new".
fs::path WithSuffix(fs::path path, const char* suffix) { return path += suffix; }

std::uint64_t Checksum(std::string_view text) {  // FNV-1a
  std::uint64_t sum = 0xcbf29ce484222325;
  // An unsigned byte isn't sign-extended, so the sum is the same on machines where char is signed
  // and where it isn't.
  for (unsigned char c : text) sum = (sum ^ c) * 0x100000001b3;
  return sum;
}

// Tabs and line breaks separate fields and entries, so they must not appear inside a key or text.
// A tab becomes a backslash and "t", and a backslash is doubled.
void AppendEscaped(std::string& line, std::string_view text) {
  auto isSpecial = [](char c) { return c == '\\' || c == '\t' || c == '\n'; };
  for (auto from = text.begin();;) {
    auto special = std::find_if(from, text.end(), isSpecial);
    line.append(from, special);
    if (special == text.end()) return;
    line += '\\';
    line += *special == '\t' ? 't' : *special == '\n' ? 'n' : '\\';
    from = special + 1;
  }
}

std::string Unescaped(std::string_view text) {
  std::string plain;
  plain.reserve(text.size());
  for (std::size_t i = 0; i < text.size(); ++i) {
    // A lone backslash at the very end has nothing to escape and is kept.
    if (text[i] != '\\' || i + 1 == text.size()) {
      plain += text[i];
    } else {
      char escaped = text[++i];
      plain += escaped == 't' ? '\t' : escaped == 'n' ? '\n' : escaped;
    }
  }
  return plain;
}

// Returns the text before the separator and removes both from `text`. Without a separator, it
// takes everything that is left.
std::string_view TakeUntil(std::string_view& text, char separator) {
  std::size_t end = text.find(separator);
  std::string_view piece = text.substr(0, end);
  text.remove_prefix(end == text.npos ? text.size() : end + 1);
  return piece;
}

template <class T>
T Number(std::string_view text) {
  // This stays 0 if the text isn't a number or doesn't fit in the type.
  T number{};
  std::from_chars(text.data(), text.data() + text.size(), number);
  return number;
}

[[noreturn]] void ThrowFileError(const fs::path& path) {
  throw std::system_error(errno, std::generic_category(), path.string());
}

// Returns when the bytes are on the disk, not just in the system's cache.
void WriteToDisk(const fs::path& path, std::string_view bytes) {
  // Only the owner may read and write the file.
  int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
  if (file < 0) ThrowFileError(path);
  while (!bytes.empty()) {
    // One call may write just a part, so the loop goes on with the rest.
    ssize_t count = write(file, bytes.data(), bytes.size());
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) break;
    bytes.remove_prefix(std::size_t(count));
  }
  bool complete = bytes.empty() && fsync(file) == 0;
  // close may change errno, which ThrowFileError reads.
  int error = errno;
  close(file);
  errno = error;
  if (!complete) ThrowFileError(path);
}

}  // namespace

Store& Store::Get() {
  static Store store;
  return store;
}

// The members still exist here, so the writer can finish the last changes before it is stopped.
Store::~Store() { FlushAndWait(); }

void Store::Open(fs::path newFile) {
  // Pending changes must reach the old file before `file` changes. Assigning an empty thread then
  // stops and joins the writer, which reads `file` too.
  FlushAndWait();
  writer = {};
  changesFile.close();
  file = std::move(newFile);
  changes.clear();
  // The lock comes before the reading, because ReadLastGood also renames files.
  Lock();
  values = ReadLastGood();
  ReplayChanges(values);
  // The writer gets its own copy, so it can format all entries without a lock while `values` goes
  // on changing.
  writer = std::jthread([this](std::stop_token stop, Entries all) { WriteWhenAsked(stop, std::move(all)); }, values);
}

// Prevents two running apps from overwriting each other's changes with their own copy.
void Store::Lock() {
  std::error_code ignored;
  fs::create_directories(file.parent_path(), ignored);
  // The old lock is released first. Otherwise, opening the same file again would collide with the
  // app's own lock.
  lock.reset();
  lock.reset(std::fopen(WithSuffix(file, ".lock").c_str(), "ae"));
  // Only a lock held elsewhere stops the app. If the lock file can't be opened or locked for
  // another reason, the app goes on without it. The "e" in the mode keeps started programs from
  // inheriting the lock.
  if (lock && flock(fileno(lock.get()), LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
    throw std::runtime_error(fmt::format("The app is running already. Only one can use the saved games in {}.",
                                         file.parent_path().string()));
  }
}

template <class T>
const T* Store::Find(std::string_view key) const {
  auto entry = values.find(key);
  // An entry of another type counts as missing, so GetFloat returns the default for a key that
  // holds an int.
  return entry == values.end() ? nullptr : std::get_if<T>(&*entry->second);
}

std::optional<std::int32_t> Store::FindInt(std::string_view key) const {
  auto value = Find<std::int32_t>(key);
  return value ? std::optional(*value) : std::nullopt;
}

float Store::GetFloat(std::string_view key, float defaultValue) const {
  auto value = Find<float>(key);
  return value ? *value : defaultValue;
}

std::string Store::GetString(std::string_view key, std::string_view defaultValue) const {
  auto value = Find<Text>(key);
  return value ? **value : std::string(defaultValue);
}

void Store::SetString(std::string_view key, std::string_view text) {
  // Set would compare the pointers of two texts, not their characters, and so record an equal text
  // as a change.
  auto present = Find<Text>(key);
  if (!present || **present != text) Set(key, std::make_shared<const std::string>(text));
}

void Store::Set(std::string_view key, Value value) {
  auto entry = values.find(key);
  if (entry == values.end()) {
    entry = values.emplace(key, value).first;
  } else if (entry->second == value) {
    return;
  } else {
    entry->second = value;
  }
  changes.insert_or_assign(entry->first, std::move(value));
}

void Store::DeleteKey(std::string_view key) {
  auto entry = values.find(key);
  if (entry == values.end()) return;
  // An empty value marks a deletion. It is noted before the erase, as the key is taken from the
  // entry.
  changes.insert_or_assign(entry->first, std::nullopt);
  values.erase(entry);
}

void Store::DeleteAll() {
  for (const auto& [key, value] : values) changes.insert_or_assign(key, std::nullopt);
  values.clear();
}

void Store::Flush() {
  if (changes.empty() || !writer.joinable()) return;
  {
    // The writer empties the .changes file under the same lock. The append and the handover to
    // `toWrite` must be one step, or it could cut off changes that it hasn't received.
    std::lock_guard lock(mutex);
    AppendChanges();
    // If a key is in both lists, this keeps the newer value.
    changes.merge(toWrite);
    // With a=2 in `changes` and a=1, b=3 in `toWrite`, the writer gets a=2 and b=3.
    toWrite = std::move(changes);
  }
  // A moved-from container has no guaranteed content.
  changes.clear();
  flushed.notify_one();
}

bool Store::FlushAndWait() {
  Flush();
  if (!writer.joinable()) return true;
  std::unique_lock lock(mutex);
  // Makes the writer answer even if there is nothing new, and cuts its pause between writes short.
  isAwaited = true;
  flushed.notify_one();
  written.wait(lock, [&] { return !isAwaited; });
  return !lastWriteFailed;
}

void Store::WriteWhenAsked(std::stop_token stop, Entries all) {
  std::error_code ignored;
  // Leftover changes were replayed into `all` but may be missing in the main file, so the next
  // round rewrites it even without news.
  bool isFileOld = fs::exists(ChangesPath(), ignored) && fs::file_size(ChangesPath(), ignored) > 0;
  std::unique_lock lock(mutex);
  // After a stop request, wait returns whether there is still work. Pending changes are thus
  // written before the loop ends.
  while (flushed.wait(lock, stop, [&] { return isAwaited || !toWrite.empty(); })) {
    auto news = std::exchange(toWrite, {});
    // Read together with `toWrite`. A request that arrives during the write stays set and is
    // answered by the next round.
    bool answersWaiting = isAwaited;
    lock.unlock();

    // After a failed write this is still true, and `all` still holds the unsaved changes, so a
    // later round writes them.
    isFileOld |= !news.empty();
    Apply(std::move(news), all);
    try {
      if (isFileOld) ReplaceFile(Format(all));
      isFileOld = false;
    } catch (...) {
      // The old version is still there, and the next flush tries again.
      if (!lastWriteFailed) EngineLog::CurrentException("Writing the store");
    }

    lock.lock();
    lastWriteFailed = isFileOld;
    // If `toWrite` has entries again, the .changes file holds news that the main file lacks, and
    // must stay. The stream in AppendChanges appends, so it continues at the new end.
    if (!isFileOld && toWrite.empty()) fs::resize_file(ChangesPath(), 0, ignored);
    if (answersWaiting) {
      isAwaited = false;
      written.notify_all();
    }
    // Further flushes collect in `toWrite` during this pause. A waiting caller or a stop request
    // ends it early.
    flushed.wait_for(lock, stop, LEAST_TIME_BETWEEN_WRITES, [&] { return isAwaited; });
  }
}

// ---- The file ----

// The old version stays until the new one is complete, and is then kept as a backup.
void Store::ReplaceFile(const std::string& text) const {
  fs::path next = WithSuffix(file, ".new");
  if (file.has_parent_path()) fs::create_directories(file.parent_path());
  // The new text must be on the disk before any rename. If the app ends between the two renames,
  // there is no main file, but ReadLastGood finds the complete .new file.
  WriteToDisk(next, text);
  if (fs::exists(file)) fs::rename(file, WithSuffix(file, ".previous"));
  fs::rename(next, file);
}

Store::Entries Store::ReadLastGood() const {
  // The order goes from the newest to the oldest version: a .new file may be left from an
  // interrupted replacement, and .previous is one write behind.
  for (const char* suffix : {"", ".new", ".previous"}) {
    fs::path path = WithSuffix(file, suffix);
    std::error_code ignored;
    if (!fs::exists(path, ignored)) continue;
    std::optional<std::string> text = ReadFile(path);
    // A file that exists but can't be read stops the loading. Going on with empty entries would
    // replace the saved ones at the next write.
    if (!text) {
      const char* reason = std::strerror(fs::is_directory(path) ? EISDIR : errno);
      throw std::runtime_error(fmt::format("The saved games in {} can't be opened: {}.", path.string(), reason));
    }
    std::optional<Entries> entries = Parse(*text);
    // A good version takes the place of the file. A damaged one is renamed, so that it can be examined and doesn't get
    // in the way of the next versions.
    fs::rename(path, entries ? file : WithSuffix(path, ".damaged"), ignored);
    if (entries) return std::move(*entries);
    EngineLog::Error("The store file " + path.string() + " is damaged");
  }
  // Without any good version, the store starts empty.
  return {};
}

fs::path Store::ChangesPath() const { return WithSuffix(file, ".changes"); }

void Store::AppendChanges() {
  if (!changesFile.is_open()) {
    std::error_code ignored;
    fs::create_directories(file.parent_path(), ignored);
    changesFile.open(ChangesPath(), std::ios::binary | std::ios::app);
    fs::permissions(ChangesPath(), fs::perms::owner_read | fs::perms::owner_write, ignored);
  }
  // The line break in front makes the block start on its own line even if the previous one was cut
  // short. The flush hands the bytes to the system, so they survive the end of the app.
  changesFile << '\n' << Format(changes) << std::flush;
  // The background thread writes the changes as well, and reports if it fails too.
  if (!changesFile) {
    // A closed stream makes the next flush try to open the file again.
    changesFile.close();
    changesFile.clear();
  }
}

// Changes that are already in the main file do no harm, as only the last change of each key counts.
void Store::ReplayChanges(Entries& entries) const {
  std::string text;
  try {
    text = ReadFile(ChangesPath()).value_or("");
  } catch (...) {
    EngineLog::CurrentException("Reading the last changes of the store");
  }
  for (std::string_view left = text; !left.empty();) {
    // Each round cuts off one piece, up to and including the next end line. A last block without
    // an end line is incomplete and ignored.
    std::size_t end = left.find('\n' + std::string(LAST_LINE));
    if (end == left.npos) return;
    // Starts behind the line break that was found, to reach the one after the checksum.
    end = left.find('\n', end + 1);
    std::string_view block = left.substr(0, end == left.npos ? end : end + 1);
    left.remove_prefix(block.size());
    // The app may have been killed while it wrote the previous block.
    std::size_t start = block.rfind('\n' + std::string(FIRST_LINE));
    if (start == block.npos) continue;
    // Parse expects the first line at the very front, so the line break before it is skipped. A
    // damaged block is left out, and later ones still apply.
    if (auto changed = Parse(block.substr(start + 1))) Apply(std::move(*changed), entries);
  }
}

void Store::Apply(Entries changes, Entries& entries) {
  for (auto& [key, value] : changes) {
    if (value) {
      entries.insert_or_assign(key, std::move(value));
    } else {
      entries.erase(key);
    }
  }
}

std::string Store::Format(const Entries& entries) {
  std::string text(FIRST_LINE);
  for (const auto& [key, value] : entries) {
    // The letters follow the order of the types in Value, so a change of that order must be made
    // here too. An int 5 under "score" gives the fields "i", "score" and "5".
    text += value ? "ifs"[value->index()] : 'd';
    text += '\t';
    AppendEscaped(text, key);
    text += '\t';
    if (value) {
      if (auto number = std::get_if<std::int32_t>(&*value)) text += std::to_string(*number);
      // Number expects a decimal point whatever the user's language is, so the culture must be the
      // invariant one.
      if (auto number = std::get_if<float>(&*value)) text += Culture::Invariant().General(*number);
      if (auto string = std::get_if<Text>(&*value)) AppendEscaped(text, **string);
    }
    text += '\n';
  }
  std::string checksum = std::to_string(Checksum(text));
  return text.append(LAST_LINE).append(checksum) += '\n';
}

std::optional<Store::Entries> Store::Parse(std::string_view text) {
  // Searches from the back, because a key like "weekend" also puts "end" and a tab into the text.
  std::size_t end = text.rfind(LAST_LINE);
  if (!text.starts_with(FIRST_LINE) || end == text.npos) return std::nullopt;
  // The comparison includes the last line break, so a file with missing or additional bytes at the
  // end is refused.
  if (text.substr(end + LAST_LINE.size()) != std::to_string(Checksum(text.substr(0, end))) + "\n") return std::nullopt;

  Entries entries;
  text = text.substr(FIRST_LINE.size(), end - FIRST_LINE.size());
  while (!text.empty()) {
    std::string_view line = TakeUntil(text, '\n');
    std::string_view kind = TakeUntil(line, '\t');
    std::string key = Unescaped(TakeUntil(line, '\t'));
    // Lines of an unknown kind are skipped, and emplace keeps the first of two entries with the
    // same key.
    if (kind == "i") entries.emplace(std::move(key), Number<std::int32_t>(line));
    if (kind == "f") entries.emplace(std::move(key), Number<float>(line));
    if (kind == "d") entries.emplace(std::move(key), std::nullopt);
    if (kind == "s") entries.emplace(std::move(key), std::make_shared<const std::string>(Unescaped(line)));
  }
  return entries;
}
