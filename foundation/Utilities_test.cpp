/*
 * Pins down the exact results of small helpers for enums, lists, dictionaries, text, readers,
 * number formats and statistics. The tests are independent of each other, but inside a test many
 * statements build on earlier ones, because helpers change the same list, reader or stream in
 * place. Inserting or reordering such a line changes what the later lines must expect. Most
 * expected texts are compared to the last space and decimal.
 */
#include <gmock/gmock.h>

#include <map>
#include <set>

#include "engine/base/Text.h"
#include "foundation/AsString.h"
#include "foundation/DictExtensions.h"
#include "foundation/EnumUtil.h"
#include "foundation/ListExtensions.h"
#include "foundation/MyStringReader.h"
#include "foundation/RunningStatistics.h"
#include "foundation/StringExtensions.h"
#include "foundation/TestStore.h"

using namespace IntExtensions;
using testing::ElementsAre;

namespace {
// The gaps leave values such as 5 without a name, and the 8-bit type has no room for -1 or 256.
// The parsing test depends on both.
enum class Suit : std::uint8_t { Clubs = 1, Hearts = 4, Joker = 40 };
enum class Floor { Cellar = -1, Ground, Roof = 99 };
}  // namespace
// Both ends count, since Cellar at -1 and Roof at 99 must be found. The specialization has to
// stand before the first use of the range for Floor.
template <>
inline constexpr EnumRange ENUM_RANGE<Floor>{-1, 99};

TEST(EnumUtil, KnowsTheNames) {
  EXPECT_THAT(EnumUtil::GetValues<Suit>(), ElementsAre(Suit::Clubs, Suit::Hearts, Suit::Joker));
  EXPECT_EQ(EnumName(Suit::Joker), "Joker");
  // A value without a name is written as its number, and Parse takes such numbers too, so 5
  // survives the way to text and back.
  EXPECT_EQ(EnumName(Suit(5)), "5");
  EXPECT_EQ(EnumName(Suit(200)), "200");
  EXPECT_EQ(EnumUtil::Parse<Suit>("Hearts"), Suit::Hearts);
  EXPECT_EQ(EnumUtil::Parse<Suit>("40"), Suit::Joker);
  EXPECT_EQ(EnumUtil::Parse<Suit>("5"), Suit(5));
  // In turn: names are case-sensitive, a text is required, two numbers lie outside of 0 to 255,
  // and nothing may follow a number.
  for (const char* text : {"hearts", "", "-1", "256", "4x"}) {
    EXPECT_THROW(EnumUtil::Parse<Suit>(text), std::invalid_argument) << text;
  }
  EXPECT_THAT(EnumUtil::GetValues<Floor>(), ElementsAre(Floor::Cellar, Floor::Ground, Floor::Roof));
  EXPECT_EQ(EnumUtil::Parse<Floor>(EnumName(Floor::Cellar)), Floor::Cellar);
}

TEST(ListExtensions, Lists) {
  std::vector<std::string> words{"bb", "a", "cc", "d"};
  // On a tie the first element wins: "bb" comes before "cc" of the same length, and below, "a"
  // before "d".
  EXPECT_EQ(ListExtensions::MaxElement(words, &std::string::size), "bb");
  EXPECT_EQ(ListExtensions::MinElement(words, &std::string::size), "a");
  EXPECT_EQ(ListExtensions::IndexOf(words, [](auto& w) { return w == "cc"; }), 2);
  EXPECT_EQ(ListExtensions::IndexOf(words, [](auto& w) { return w == "x"; }), -1);
  // This and PopLast return the element that they remove. From here on, words is {"a", "cc"}.
  EXPECT_EQ(ListExtensions::RemoveFirst(words), "bb");
  EXPECT_EQ(ListExtensions::PopLast(words), "d");
  // AsString puts strings in quotes, AsString2 does not. A vector gets a space after each comma,
  // but the set below gets none.
  EXPECT_EQ(Utils::AsString(words), R"(["a", "cc"])");
  EXPECT_EQ(Utils::AsString2(words), "[a, cc]");
  EXPECT_EQ(Utils::AsString2(words, "|"), "[a|cc]");
  EXPECT_EQ(Utils::AsString(std::set(words.begin(), words.end())), R"(["a","cc"])");
  // Returns a shortened copy, as the Map call after it still sees both words.
  EXPECT_THAT(ListExtensions::WithoutLast(words), ElementsAre("a"));
  EXPECT_THAT(ListExtensions::Map(words, [](auto& word, int i) { return word + std::to_string(i); }),
              ElementsAre("a0", "cc1"));
  EXPECT_EQ(ListUtil::ToString(words), "[ a cc ]");
  EXPECT_EQ(ListUtil::ToString(std::vector<int>()), "[ ]");
  // Resize only shortens: asking for 5 leaves the two words. The call with 0 then empties the list
  // for the next three checks.
  ListExtensions::Resize(words, 5);
  EXPECT_EQ(words.size(), 2u);
  ListExtensions::Resize(words, 0);
  EXPECT_TRUE(ListExtensions::WithoutLast(words).empty());
  EXPECT_THROW(ListExtensions::RemoveLast(words), std::out_of_range);
  EXPECT_THROW(ListExtensions::GetRandomElement(words), std::out_of_range);
  // The last group takes what is left over: 7 elements in threes make groups of 3, 3 and 1.
  EXPECT_THAT(ListExtensions::GroupSelect(std::vector{1, 2, 3, 4, 5, 6, 7}, 3),
              ElementsAre(ElementsAre(1, 2, 3), ElementsAre(4, 5, 6), ElementsAre(7)));
  EXPECT_EQ(Utils::AsString(std::map<std::string, float>{{"a", 1}, {"b", 2}}), R"({"a":1.0, "b":2.0})");
  EXPECT_EQ(KeyValuePairExtensions::AsString(std::pair("a", 1)), R"(["a", 1])");
  EXPECT_EQ(Utils::AsString(Vec2Int{1, -2}), "[1,-2]");
  EXPECT_EQ(Utils::AsString(Bounds{{0, 0, 0}, {1, 2.5, 3}}), "[min:[0,0,0], max:[1,2.5,3]]");
}

TEST(ListExtensions, KeysThatAreNoNumbers) {
  std::vector<float> numbers{NAN, 2, 5, NAN, 1};
  // The NaN at the start doesn't hide the 5, yet the minimum of the same list throws.
  EXPECT_EQ(ListExtensions::MaxElement(numbers, std::identity()), 5);
  EXPECT_THROW(ListExtensions::MinElement(numbers, std::identity()), std::domain_error);
  // Removes four elements, both NaNs among them, so that only the 1 remains.
  ListExtensions::RemoveFirst(numbers, 4);
  EXPECT_EQ(ListExtensions::MinElement(numbers, std::identity()), 1);
}

TEST(DictExtensions, Maps) {
  using namespace DictExtensions;
  std::map<std::string, std::int64_t> counts{{"a", 3}};
  Increment(counts, "a", -1);
  // A missing key counts from 0: "b" becomes 3, and then 4 with the 1 added below, while "c"
  // becomes 5.
  Increment(counts, "b", 3);
  AddAllFromDict(counts, {{"b", 1}, {"c", 5}});
  EXPECT_EQ(counts, (std::map<std::string, std::int64_t>{{"a", 2}, {"b", 4}, {"c", 5}}));
  // Overwrites instead of adding, so "a" is 9 and not 11.
  SetAllFromDict(counts, {{"a", 9}});
  EXPECT_EQ(counts["a"], 9);
  std::map<int, std::vector<int>> lists;
  AddToListForKey(lists, 1, 7);
  // Returns a reference to the list in the map, so the 8 lands behind the 7 that is stored there.
  GetValueOrNew(lists, 1).push_back(8);
  EXPECT_THAT(GetValueOrNew(lists, 1), ElementsAre(7, 8));
}

TEST(Text, WordsWithAccents) {
  // Latin-1 capitals lie 0x20 below their small letters, but so does × below ÷, and ß below ÿ.
  // These must not be turned into each other, while Ÿ and ÿ belong together though they lie far
  // apart.
  std::string word = "Çok Œuvre ŸŽĹ ß ÷×";
  EXPECT_EQ(ToLowerSafe(word), "çok œuvre ÿžĺ ß ÷×");
  EXPECT_EQ(ToUpperSafe(ToLowerSafe(word)), "ÇOK ŒUVRE ŸŽĹ ß ÷×");
  EXPECT_EQ(ToUtf8(ToCodePoints(word + "😀")), word + "😀");
  // Each broken sequence becomes U+FFFD and reading goes on behind it: a lead byte without its
  // successor, an emoji cut short, a surrogate, and an overlong zero, which gives two. The bracket
  // after the first one is kept.
  EXPECT_EQ(ToCodePoints("\xC3(\xF0\x9F\x98 \xED\xA0\x80 \xC0\x80"), U"\uFFFD(\uFFFD \uFFFD \uFFFD\uFFFD");
  EXPECT_EQ(StringExtensions::Truncate("abcdef", 4), "abcd...");
  EXPECT_EQ(StringExtensions::Truncate("abcd", 4), "abcd");
  // The limit counts characters, not bytes, and the ending comes on top of it. "größ" has 6 bytes
  // but 4 characters, so it stays whole below.
  EXPECT_EQ(StringExtensions::Truncate("größer", 4, "!"), "größ!");
  EXPECT_EQ(StringExtensions::Truncate("größ", 4), "größ");
  EXPECT_EQ(StringExtensions::Reversed("größ"), "ßörg");
  EXPECT_EQ(StringExtensions::AsReader("ab").ReadToEnd(), "ab");
  auto stream = StringExtensions::AsStream("aß€");
  // The two ReadChar functions share the position in the stream. Each call takes a whole
  // character, even of three bytes, and the end can be read repeatedly.
  EXPECT_EQ(MemoryStreamExtensions::ReadChar(stream), U'a');
  EXPECT_EQ(StringReaderExtensions::ReadChar(stream), U'ß');
  EXPECT_EQ(StringReaderExtensions::ReadChar(stream), U'€');
  EXPECT_EQ(StringReaderExtensions::ReadChar(stream), END_OF_STREAM);
  EXPECT_EQ(MemoryStreamExtensions::ReadChar(stream), END_OF_STREAM);
  EXPECT_EQ(StringExtensions::RemoveFirst("banana", "an"), "bana");
  // The order comes from swapping each character to the front in turn, hence "cba" before "cab".
  // Equal characters are not merged, so "aa" appears twice.
  EXPECT_THAT(Utils::GetPermutations(U"abc"), ElementsAre(U"abc", U"acb", U"bac", U"bca", U"cba", U"cab"));
  EXPECT_THAT(Utils::GetPermutations(U"aa"), ElementsAre(U"aa", U"aa"));
  EXPECT_THAT(Utils::GetPermutations(U"a"), ElementsAre(U"a"));
  EXPECT_TRUE(Utils::GetPermutations(U"").empty());
  // Only positions 1 to 2, both included, are permuted; "a" and "d" stay in place.
  EXPECT_THAT(Utils::GetPermutations(U"abcd", 1, 2), ElementsAre(U"abcd", U"acbd"));
  // The 26 letters have about 4e26 permutations, so the second one must be available without
  // building them all.
  EXPECT_EQ(Utils::GetPermutations(U"abcdefghijklmnopqrstuvwxyz")[1], U"abcdefghijklmnopqrstuvwxzy");
}

TEST(MyStringReader, PiecesAndCharacters) {
  MyStringReader reader("a,b;c");
  // With false, the separator stays in the reader and is the next character; with true, it is
  // skipped.
  EXPECT_EQ(reader.ReadToSeparator(',', false), "a");
  EXPECT_EQ(reader.Read(), ',');
  EXPECT_EQ(reader.ReadToSeparator(';', true), "b");
  EXPECT_EQ(reader.Peek(), 'c');
  std::string piece;
  // False means that no separator was found, but piece still receives the rest. At the end it is
  // set to empty and doesn't keep its old text.
  EXPECT_FALSE(reader.TryReadToSeparator(piece, ';', true));
  EXPECT_EQ(piece, "c");
  EXPECT_FALSE(reader.TryReadToSeparator(piece, ';', true));
  EXPECT_EQ(piece, "");
  EXPECT_TRUE(reader.Finished());
  EXPECT_THROW(reader.Read(), std::out_of_range);
  EXPECT_TRUE(reader.Finished());
}

TEST(Numbers, PowersOfTwo) {
  // Zero and negative numbers give 0, and an exact power of two gives itself.
  for (auto [x, power] : {std::pair{-5, 0}, {0, 0}, {1, 1}, {2, 2}, {3, 4}, {1000, 1024}, {1024, 1024}}) {
    EXPECT_EQ(NextPowerOf2(x), power);
    EXPECT_EQ(NextPowerOf2(double(x)), power);
  }
  // The 1 would be lost in a double, and the result would be 1ll << 61.
  EXPECT_EQ(NextPowerOf2((1ll << 61) + 1), 1ll << 62);
  // Below 1, an exact power is not kept: 0.5 gives 1.0.
  for (auto [x, power] : {std::pair{0.3, 0.5}, {0.5, 1.0}, {0.75, 1.0}, {1.5, 2.0}, {1e20, 0x1p67}}) {
    EXPECT_EQ(NextPowerOf2(x), power) << x;
  }
}

TEST(Numbers, LargeOnesInShort) {
  TestStore log;
  // Up to 9999, the number is written in full. Larger ones are divided by 1000 and cut, not
  // rounded, until they are at most 999: 1234567 becomes 1234, then 1M. Negative numbers are not
  // shortened.
  for (auto [value, text] : {std::pair{9999ll, "9999"},
                             {10000, "10K"},
                             {12345, "12K"},
                             {999999, "999K"},
                             {1234567, "1M"},
                             {-5000000, "-5000000"},
                             {INT64_MAX, "9E"}}) {
    EXPECT_EQ(ToPostfixedString(value, 9999, 999), text);
    EXPECT_EQ(ToPostfixedString(double(value), 9999, 999), text);
  }
  EXPECT_EQ(ToPostfixedString(1.5e24, 9999, 999), "1Y");
  EXPECT_EQ(ToPostfixedString(9999, 9999, 999, ThousandsSeparators::Yes), "9,999");
  EXPECT_TRUE(log.lines.empty());
  // 9223372036854774784 is the largest double below 2^63, at which the number is capped. This is
  // also the first call here that logs something.
  EXPECT_EQ(ToPostfixedString(1e300, 9999, 999), "9223372036854774784PY");
  EXPECT_EQ(log.lines.size(), 1u);
}

TEST(Culture, NumbersForPeople) {
  const Culture& german = *Culture::Find("de-DE");
  // Fixed leaves out the thousands separators that Grouped inserts.
  EXPECT_EQ(german.Fixed(-1234.5, 2), "-1234,50");
  EXPECT_EQ(german.Grouped(-1234567.891, 2), "-1.234.567,89");
  EXPECT_EQ(Culture::Find("fr-FR")->Grouped(std::int64_t(-123456)), "-123\u202F456");
  // Widened to a double, 0.1f would show further digits, such as 0.10000000149.
  EXPECT_EQ(german.General(0.1f), "0,1");
  EXPECT_EQ(german.ParseDouble("-2,5E+3"), -2500);
  // Parsing yields no value unless the whole text is a number in the culture's own notation.
  EXPECT_FALSE(german.ParseDouble("2.5"));
  EXPECT_FALSE(german.ParseDouble("2,5x"));
  EXPECT_FALSE(german.ParseDouble(""));

  // The region can matter, as for pt-BR and pt-PT, but a bare language works too. Unknown and
  // empty locales get the English format.
  for (auto [locale, text] : {std::pair{"pt-BR", "1.234,5"},
                              {"pt-PT", "1\u00A0234,5"},
                              {"de-LI", "1.234,5"},
                              {"de-CH", "1\u2019234.5"},
                              {"nl", "1.234,5"},
                              {"en-GB", "1,234.5"},
                              {"tlh", "1,234.5"},
                              {"", "1,234.5"}}) {
    EXPECT_EQ(Culture::ForLocale(locale).Grouped(1234.5, 1), text) << locale;
  }
}

TEST(RunningStatistics, Summaries) {
  MinMaxAvDouble summary;
  // Without values the average is -1. The extremes start at the opposite ends of their type, so
  // that the first value replaces both.
  EXPECT_EQ(summary.GetAverage(), -1);
  for (double value : {1.0, 2.5, 4.0}) summary.Add(value);
  EXPECT_EQ(summary.ToString(), "[av:2.500, min:1, max:4, tot:7.500, n:3]");
  EXPECT_EQ(MinMaxAvInt().ToString(), "[av:-1, min:2147483647, max:-2147483648, n:0, tot:0]");
  EXPECT_EQ(MinMaxAvInt64().ToString(), "[av:-1, min:9223372036854775807, max:-9223372036854775808, n:0]");
  AverageDouble average;
  for (double value : {1000, 1500}) average.Add(value);
  EXPECT_EQ(average.ToString(), "[av:1,250.000, n:2, total:2,500.000]");
  std::vector<std::string> words{"a", "four"};
  EXPECT_EQ(AverageListExtensions::MinMaxAvDouble(words, std::ranges::size).ToString(1),
            "[av:2.5, min:1, max:4, tot:5, n:2]");

  LastNAverage last(3);
  for (int i = 1; i <= 4; ++i) last.Add(i);
  // Only 2, 3 and 4 are left; with the 1, the average would be 2.5.
  EXPECT_EQ(last.GetAverage(), 3);

  RollingWindow<char> window(2);
  // Add returns the value that drops out, which is nothing until the window is full.
  EXPECT_EQ(window.Add('a'), std::nullopt);
  EXPECT_EQ(window.Add('b'), std::nullopt);
  EXPECT_EQ(window.Add('c'), 'a');
  EXPECT_THAT(window.ToArray(), ElementsAre('b', 'c'));
}
