/*
 * Converts sample records to JSON and back and compares the results with literal texts or the
 * original values. Everything has a member for most of the supported kinds, and its defaults
 * double as test data: they show what is written, and which values survive when the text leaves a
 * member out. The remaining tests cover enum keys, colours, refused input, broken UTF-8 and the
 * exactness of numbers.
 */
#include "engine/base/Json.h"

#include <gtest/gtest.h>

#include <cmath>
#include <map>
#include <random>
#include <set>

namespace {

// The gap before 7 tells a stored number from a position in the list.
enum class Kind { Plain, Wild = 7 };

struct Piece {
  std::string word;
  Vec2 pos;

  JSON_MEMBERS(word, pos)
  bool operator==(const Piece&) const = default;
};

struct Everything {
  std::int64_t score = 3;
  std::uint8_t small = 200;
  float third = 0.1f;
  double whole = 1;
  bool done = true;
  Kind kind = Kind::Wild;
  char32_t letter = U'é';
  std::string text = "a\"\\\n\x01/ß";
  std::optional<int> nothing;
  std::vector<Piece> pieces{{"x", {1, 2.5}}};
  std::pair<int, int> move{4, 5};
  Vec2Int square{6, -7};
  std::map<std::string, int> counts{{"b", 1}, {"a", 2}};
  std::map<int, std::vector<bool>> byNumber{{-1, {true, false}}};
  std::set<int> set{2, 1};
  std::array<int, 3> array{1, 2, 3};
  // Leaves the range on purpose: -3 is stored as 00, and the opacity 0.2 is lost.
  Color color{1, 0.5f, -3, 0.2f};
  int notStored = 0;
  int Percent() const { return 50; }

  // This order is also the order in the expected text below. Of "Percent()" only the part before
  // the bracket becomes the name.
  JSON_MEMBERS(score, small, third, whole, done, kind, letter, text, nothing, pieces, move, square, counts, byNumber,
               set, array, color)
  JSON_COMPUTED(Percent())
};

}  // namespace

TEST(Json, HasTheStoredForm) {
  std::string text = ToJson(Everything());
  EXPECT_EQ(
      text,
      R"({"score":3,"small":200,"third":0.1,"whole":1.0,"done":true,"kind":7,"letter":"é",)"
      R"("text":"a\"\\\n\u0001/ß","nothing":null,"pieces":[{"word":"x","pos":{"x":1.0,"y":2.5}}],)"
      R"("move":{"Item1":4,"Item2":5},"square":{"x":6,"y":-7},"counts":{"a":2,"b":1},"byNumber":{"-1":[true,false]},"set":[1,2],)"
      R"("array":[1,2,3],"color":"FF8000","Percent":50})");

  // Reading replaces all values that the record had before.
  Everything other;
  // Spoils the record before reading: the zeros must be overwritten, the surplus pieces dropped
  // and the key "c" removed.
  other.score = other.small = 0;
  other.pieces.resize(4);
  other.counts["c"] = 1;
  // Compares texts, as Everything has no comparison and its colour doesn't come back unchanged.
  EXPECT_EQ(ToJson(FromJson<Everything>(text)), text);
  json::Read(json::Document(text).Root(), other);
  EXPECT_EQ(ToJson(other), text);
}

TEST(Json, ReadsWhatOthersWrote) {
  auto read = FromJson<Everything>(
      R"( {"SCORE": 5.0, "unknown": {"a": [1, {}]}, "pieces": [{"Pos": {"Y": 2}}], "array": [9], "text": null,
           "color": "red"} )");
  EXPECT_EQ(read.score, 5);
  EXPECT_EQ(read.small, 200);
  // List elements start as new records, so the missing word is empty and the missing x is 0, not
  // the values of the default piece.
  EXPECT_EQ(read.pieces, (std::vector<Piece>{{"", {0, 2}}}));
  // Only the first element is given; the others keep their defaults.
  EXPECT_EQ(read.array, (std::array{9, 2, 3}));
  // A null resets the member, whereas a missing member such as `small` keeps its default.
  EXPECT_EQ(read.text, "");
  EXPECT_EQ(read.color, Color{});  // and the log reports it
}

TEST(Json, MapsAreKeyedByNames) {
  using Counts = std::map<Kind, int>;
  Counts counts{{Kind::Plain, 1}, {Kind::Wild, 2}, {Kind(5), 3}};
  // The map sorts by number, hence 0, 5, 7. Kind(5) has no name, so its number serves as the key.
  EXPECT_EQ(ToJson(counts), R"({"Plain":1,"5":3,"Wild":2})");
  EXPECT_EQ(FromJson<Counts>(ToJson(counts)), counts);
  EXPECT_EQ(FromJson<Counts>(R"({"7":2})"), (Counts{{Kind::Wild, 2}}));
  // Unlike member names, enum names used as keys must match in case.
  EXPECT_THROW(FromJson<Counts>(R"({"wild":2})"), std::exception);
}

TEST(Json, ColoursHaveSeveralForms) {
  for (auto [text, color] : {std::pair{"FF8800", Hex(0xFF8800)},
                             {"ff880080", Hex(0xFF8800, 128 / 255.f)},
                             {"f80", Hex(0xFF8800)},
                             {"F808", Hex(0xFF8800, 136 / 255.f)},
                             {"FF880", {}},
                             {"", {}}}) {
    EXPECT_EQ(json::ParseColor(text), color) << text;
  }
}

TEST(Json, RefusesWhatDoesNotFit) {
  // Covers broken syntax, wrong types and numbers out of range. 1e300 is a whole number but far
  // beyond what the member can hold.
  for (const char* text : {"", "{", "[]", "7", R"({"score":"x"})", R"({"small":256})", R"({"small":-1})",
                           R"({"score":1.5})", R"({"score":1e300})", R"({"pieces":{}})"}) {
    EXPECT_THROW(FromJson<Everything>(text), std::exception) << text;
  }
}

TEST(Json, WhatIsNoUtf8StillComesBack) {
  Everything everything;
  // The byte EB starts a longer sequence that never continues, and FF never occurs in UTF-8. Both
  // become the replacement character, in keys as well as in values.
  everything.text = "Zo\xEB";
  everything.counts = {{"\xFF", 1}};
  auto read = FromJson<Everything>(ToJson(everything));
  EXPECT_EQ(read.text, "Zo\uFFFD");
  EXPECT_EQ(read.counts, (std::map<std::string, int>{{"\uFFFD", 1}}));
}

TEST(Json, NumbersComeBackExactly) {
  std::mt19937_64 random(1);
  for (int i = 0; i < 200'000; ++i) {
    // Random bits reach all magnitudes, including tiny denormal numbers, which evenly spread
    // values would hardly ever hit. The fixed seed repeats the same numbers in each run.
    auto d = std::bit_cast<double>(random());
    auto f = std::bit_cast<float>(std::uint32_t(random()));
    // NaN differs even from itself, so it is checked separately below.
    if (std::isnan(d) || std::isnan(f)) continue;
    ASSERT_EQ(FromJson<double>(ToJson(d)), d);
    ASSERT_EQ(FromJson<float>(ToJson(f)), f);
  }
  EXPECT_EQ(ToJson(1e20), "1E+20");
  EXPECT_EQ(ToJson(123456.0f), "123456.0");
  // These limits lie beyond 2^53 and would lose digits if they passed through a double.
  EXPECT_EQ(FromJson<std::int64_t>(ToJson(INT64_MIN)), INT64_MIN);
  EXPECT_EQ(FromJson<std::uint64_t>(ToJson(UINT64_MAX)), UINT64_MAX);
  EXPECT_TRUE(std::isnan(FromJson<float>(ToJson(NAN))));
}
