/*
 * Packs the state of a game into a string of bit fields and unpacks it again. Writing and reading
 * mirror each other: the fields must come in the same order and with the same widths on both
 * sides, so a change to one needs the same change to the other. Reading fills a new object and
 * checks it on the way. A failed check throws, and ReadOrLog turns that into a log entry and an
 * empty result, so the caller doesn't get a half-filled board.
 */
#include "Games/Separate/FruitMerge/SavedBoard.h"

#include "Games/Separate/FruitMerge/Tuning.h"
#include "foundation/Base64Reader.h"
#include "foundation/Base64Writer.h"

namespace Watermelon {
namespace {

// The widths limit what can be stored: 6 bits allow at most 63 previews, and 18 bits at most
// 262143 fruits.
constexpr int KIND_BITS = 6, PREVIEW_COUNT_BITS = 6, FRUIT_COUNT_BITS = 18, NUMBER_BITS = 30, FRAMES_BITS = 18;
// Larger numbers of frames make no difference.
constexpr int MOST_FRAMES = 100000;
constexpr int END_MARKER = 69420;
// Limits for positions and speeds on the board.
constexpr float FARTHEST = 1000;
constexpr float FASTEST_TURN = 1e6f;

// Thrown by Check, and caught as a std::exception in ReadOrLog, together with other standard
// exceptions from reading.
class Unreadable : public std::runtime_error {
  using std::runtime_error::runtime_error;
};

// NaN fails both comparisons, so it is rejected just like an infinite value.
bool IsWithin(float value, float limit) { return value >= -limit && value < limit; }
void Check(bool isRight, const char* fault) {
  if (!isRight) throw Unreadable(fault);
}

void SerializeFruit(Base64Writer& writer, const SavedFruit& fruit) {
  writer.Add(fruit.index, KIND_BITS);
  writer.Add(fruit.position);
  writer.Add(fruit.rotation);
  writer.Add(fruit.velocity);
  writer.AddSignedFloat(fruit.angularVelocity);
  writer.Add(fruit.ballId, NUMBER_BITS);
  for (int frames : {fruit.framesSinceSpawn, fruit.framesInARowThatPushedNeighbours,
                     fruit.framesInARowThatPushedFromWall, fruit.framesInARowThatPushedFromBottomWall}) {
    // Without the cap, a count such as SETTLED, 999999, would not fit into 18 bits. 100000 is
    // below 2^17 and leaves room for a sign.
    writer.AddSigned(std::min(frames, MOST_FRAMES), FRAMES_BITS);
  }
  writer.Add(fruit.timeOutOfBounds);
  writer.Add(fruit.timeSinceDropped);
}

// The try block spans the whole function, so errors from the reader get the same prefix as those
// from the checks. The prefix tells a damaged fruit from damage elsewhere in the text.
SavedFruit DeserializeFruit(Base64Reader& reader) try {
  SavedFruit fruit;
  fruit.index = reader.ReadInt(KIND_BITS);
  // Six bits can hold numbers up to 63, but only the kinds 0 to 10 exist, and the kind is an index
  // into tables with KIND_COUNT entries.
  Check(fruit.index < KIND_COUNT, "an unknown fruit");
  fruit.position = reader.ReadVector3();
  fruit.rotation = reader.ReadQuaternion();
  fruit.velocity = reader.ReadVector2();
  fruit.angularVelocity = reader.ReadSignedFloat();
  const auto& [position, turn, velocity] = std::tie(fruit.position, fruit.rotation, fruit.velocity);
  for (float value : {position.x, position.y, position.z, turn.x, turn.y, turn.z, turn.w, velocity.x, velocity.y}) {
    Check(IsWithin(value, FARTHEST), "a fruit that is nowhere");
  }
  Check(IsWithin(fruit.angularVelocity, FASTEST_TURN), "a fruit that turns too fast");
  fruit.ballId = reader.ReadInt(NUMBER_BITS);
  for (int* frames : {&fruit.framesSinceSpawn, &fruit.framesInARowThatPushedNeighbours,
                      &fruit.framesInARowThatPushedFromWall, &fruit.framesInARowThatPushedFromBottomWall}) {
    *frames = reader.ReadSignedInt(FRAMES_BITS);
  }
  fruit.timeOutOfBounds = reader.ReadTimerExcludingAppPauses();
  fruit.timeSinceDropped = reader.ReadTimerExcludingAppPauses();
  return fruit;
} catch (const std::exception& error) {
  throw Unreadable(std::string("Error loading a fruit: ") + error.what());
}

std::vector<SavedFruit> ReadFruits(Base64Reader& reader, int countBits) {
  std::vector<SavedFruit> fruits;
  // The count is read once, before the first fruit. The list grows as fruits are read instead of
  // being sized by the count, so a damaged count reserves no memory up front.
  for (int left = reader.ReadInt(countBits); left > 0; --left) fruits.push_back(DeserializeFruit(reader));
  return fruits;
}

// The type of the result follows from what `read` returns, which lets the board and the counters
// share this.
template <class Read>
auto ReadOrLog(const char* operation, Read read) -> std::optional<decltype(read())> {
  try {
    return read();
  } catch (const std::exception& error) {
    PrefixedLog(operation).Error(error.what());
    return std::nullopt;
  }
}

}  // namespace

std::string SavedBoard::ToText() const {
  Base64Writer writer;
  SerializeFruit(writer, currentFruit);
  // The count goes before the fruits, because ReadFruits has to know it to find the end of the
  // list.
  writer.Add(nextPreviewFruits.size(), PREVIEW_COUNT_BITS);
  for (const SavedFruit& fruit : nextPreviewFruits) SerializeFruit(writer, fruit);
  writer.Add(allBalls.size(), FRUIT_COUNT_BITS);
  for (const SavedFruit& fruit : allBalls) SerializeFruit(writer, fruit);
  writer.Add(numMoves, NUMBER_BITS);
  writer.Add(ballN, NUMBER_BITS);
  writer.Add(newlySpawnedFruits.size(), FRUIT_COUNT_BITS);
  for (int id : newlySpawnedFruits) writer.Add(id, NUMBER_BITS);
  writer.Add(score, NUMBER_BITS);
  writer.Add(timeSinceLastSpawn);
  writer.Add(currentHighestIndex, KIND_BITS);
  writer.AddSignedFloat(dropX);
  writer.Add(lastDropFruitCollisionPoint);
  // Signed, since the id is -1 until it is set.
  writer.AddSigned(lastDroppedFruitId, 32);
  // Must stay last: if an earlier field is read with another width, this number is very unlikely
  // to turn up in its place.
  writer.AddSigned(END_MARKER, NUMBER_BITS);
  return writer.OutputToString();
}

std::optional<SavedBoard> SavedBoard::FromText(const std::string& text) {
  return ReadOrLog("DeserializeStateCore() #DESERIALIZE", [&] {
    Base64Reader reader(text);
    SavedBoard board;
    board.currentFruit = DeserializeFruit(reader);
    board.nextPreviewFruits = ReadFruits(reader, PREVIEW_COUNT_BITS);
    // ToText also writes an empty queue, but such a text is refused here, so a board needs at
    // least one preview when it is saved.
    Check(!board.nextPreviewFruits.empty(), "no fruit to come");
    board.allBalls = ReadFruits(reader, FRUIT_COUNT_BITS);
    board.numMoves = reader.ReadInt(NUMBER_BITS);
    board.ballN = reader.ReadInt(NUMBER_BITS);
    for (int left = reader.ReadInt(FRUIT_COUNT_BITS); left > 0; --left) {
      int id = reader.ReadInt(NUMBER_BITS);
      // Compares with the fruits of the board, which therefore have to be read before this list.
      Check(std::ranges::count(board.allBalls, id, &SavedFruit::ballId), "a new fruit that is not on the board");
      board.newlySpawnedFruits.push_back(id);
    }
    board.score = reader.ReadInt(NUMBER_BITS);
    board.timeSinceLastSpawn = reader.ReadTimerExcludingAppPauses();
    board.currentHighestIndex = reader.ReadInt(KIND_BITS);
    board.dropX = reader.ReadSignedFloat();
    Check(IsWithin(board.dropX, FARTHEST), "a drop beside the board");
    board.lastDropFruitCollisionPoint = reader.ReadNullableVector2();
    // The point may be missing, and its coordinates are checked only if it is there.
    if (const auto& point = board.lastDropFruitCollisionPoint) {
      Check(IsWithin(point->x, FARTHEST) && IsWithin(point->y, FARTHEST), "a hit beside the board");
    }
    board.lastDroppedFruitId = reader.ReadSignedInt(32);
    Check(reader.ReadSignedInt(NUMBER_BITS) == END_MARKER, "the end is missing");
    return board;
  });
}

std::string SavedCounters::ToText() const {
  Base64Writer writer;
  // Twelve bits hold up to 4095 undos; the reader below uses the same width.
  writer.Add(numUndosRemaining, 12);
  writer.Add(numUndos, NUMBER_BITS);
  writer.Add(numSweeps, NUMBER_BITS);
  writer.Add(timeSoFarOnThisGame);
  return writer.OutputToString();
}

std::optional<SavedCounters> SavedCounters::FromText(const std::string& text) {
  return ReadOrLog("DeserializeStateExtra()", [&] {
    Base64Reader reader(text);
    SavedCounters counters;
    counters.numUndosRemaining = reader.ReadInt(12);
    counters.numUndos = reader.ReadInt(NUMBER_BITS);
    counters.numSweeps = reader.ReadInt(NUMBER_BITS);
    counters.timeSoFarOnThisGame = reader.ReadTimerExcludingAppPauses();
    // The timers of the board may be missing, but this one may not, so it has to be set before the
    // counters are saved.
    Check(counters.timeSoFarOnThisGame.has_value(), "the time played is missing");
    return counters;
  });
}

}  // namespace Watermelon
