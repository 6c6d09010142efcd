/*
 * Pins down the packed text format in both directions, along with its errors, the 30-bit numbers
 * and the JSON form of SerializableNullable. The format tests compare with literal texts, because
 * a writer and a reader that changed together would still agree with each other. If one of these
 * texts no longer matches, existing data can't be read anymore.
 */
#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "foundation/Base64.h"
#include "foundation/Base64Reader.h"
#include "foundation/Base64Writer.h"
#include "foundation/SerializableNullable.h"

namespace {

// Runs `write` on a new writer and completes the text, so no bits carry over from one case to the
// next.
template <class Write>
std::string Packed(Write write) {
  Base64Writer writer;
  write(writer);
  return writer.OutputToString();
}

}  // namespace

// Players have saved games with such texts.
TEST(PackedText, HasTheStoredForm) {
  struct Case {
    std::string_view text;
    std::function<void(Base64Writer&)> write;
    std::function<bool(Base64Reader&)> reads;
  };
  // The less obvious rows: 1.0f has the bits 0x3F800000, whose lowest 18 are 0, hence "AAA" at the
  // start. -9 in 42 bits loses its sign and is read as 2^42 - 9, while -1 in all 64 bits is
  // restored. With the flag after it, that makes 65 set bits: ten full characters and five bits,
  // which are 31 or 'f'.
  const Case CASES[] = {
      {"", [](auto&) {}, [](auto&) { return true; }},
      {"", [](auto& w) { w.Add(255, 0); }, [](auto& r) { return r.ReadULong(0) == 0; }},
      {"L", [](auto& w) { w.Add(true), w.Add(5, 3); }, [](auto& r) { return r.ReadBool() && r.ReadInt(3) == 5; }},
      {"/",
       [](auto& w) {
         for (int i = 0; i < 6; ++i) w.Add(true);
       },
       [](auto& r) { return r.ReadInt(6) == 63; }},
      {"G", [](auto& w) { w.AddSigned(-3, 4); }, [](auto& r) { return r.ReadSignedInt(4) == -3; }},
      {"H", [](auto& w) { w.AddSigned(3, 4); }, [](auto& r) { return r.ReadSignedInt(4) == 3; }},
      {"A", [](auto& w) { w.AddSigned(0, 4); }, [](auto& r) { return r.ReadSignedInt(4) == 0; }},
      {"8q", [](auto& w) { w.Add(0xABC, 12); }, [](auto& r) { return r.ReadUInt(12) == 0xABC; }},
      {"/H", [](auto& w) { w.Add(1, 1), w.Add(0xFF, 8); }, [](auto& r) { return r.ReadBit() && r.ReadInt(8) == 0xFF; }},
      {"AAAg/A", [](auto& w) { w.AddSignedFloat(1); }, [](auto& r) { return r.ReadSignedFloat() == 1; }},
      {"3//////B", [](auto& w) { w.Add(-9, 42), w.Add(1, 6); },
       [](auto& r) { return r.ReadLong(42) == (1ll << 42) - 9 && r.ReadInt(6) == 1; }},
      {"//////////f", [](auto& w) { w.Add(-1ll, 64), w.Add(true); },
       [](auto& r) { return r.ReadLong(64) == -1 && r.ReadBool(); }},
  };
  for (const Case& c : CASES) {
    EXPECT_EQ(Packed(c.write), c.text);
    // Reads the expected text instead of the writer's output, so an error in the writer can't hide
    // one in the reader.
    Base64Reader reader{std::string(c.text)};
    EXPECT_TRUE(c.reads(reader)) << c.text;
  }
}

TEST(PackedText, KeepsPositionsAndTimers) {
  Clock::Get().DriveByHand(NEVER);
  TimerExcludingAppPauses timer;
  Clock::Get().Advance(2.5);
  std::string text = Packed([&](Base64Writer& w) {
    w.Add(Vec2{1.5f, -2e-30f});
    w.Add(Quaternion{0.1f, 0.2f, 0.3f, 0.4f});
    // The six floats before it fill exactly 32 characters. This single bit moves the following
    // fields off the character boundaries.
    w.Add(std::optional<Vec2>());
    w.Add(std::optional(Vec3{7, 8, 9}));
    w.AddSignedFloat(-12.345f, 100, 16);
    w.Add(std::optional(timer));
    w.Add(std::optional<TimerExcludingAppPauses>());
  });
  // Must not show up in the timer that is read below.
  Clock::Get().Advance(60);
  Base64Reader r(text);
  EXPECT_EQ(r.ReadVector2(), (Vec2{1.5f, -2e-30f}));
  EXPECT_EQ(r.ReadQuaternion(), (Quaternion{0.1f, 0.2f, 0.3f, 0.4f}));
  EXPECT_EQ(r.ReadNullableVector2(), std::nullopt);
  EXPECT_EQ(r.ReadNullableVector3(), (Vec3{7, 8, 9}));
  // -1234.5 was rounded to the even -1234.
  EXPECT_EQ(r.ReadSignedFloat(100, 16), -12.34f);
  EXPECT_NEAR(r.ReadTimerExcludingAppPauses()->Seconds(), 2.5, 1e-5);
  EXPECT_FALSE(r.ReadTimerExcludingAppPauses());
}

TEST(PackedText, DamagedTextsAreRefused) {
  // Two characters hold 12 bits, so the 13th needs a third character.
  EXPECT_THROW(Base64Reader("AA").ReadInt(13), std::out_of_range);
  EXPECT_THROW(Base64Reader("A-").ReadInt(12), std::invalid_argument);
  // The first byte of a two-byte UTF-8 character, which is negative where char is signed.
  EXPECT_THROW(Base64Reader("\xC3\xA9").ReadInt(6), std::invalid_argument);
}

TEST(Base64, NumbersOfThirtyBits) {
  EXPECT_EQ(Base64::UIntToBase64String(0), "AAAAA");
  // The highest two bits are lost.
  EXPECT_EQ(Base64::UIntToBase64String(0xC0000041), "AAABB");
  EXPECT_EQ(Base64::Base64ToUInt32("/AABB"), 63u << 24 | 65);
  EXPECT_THROW(Base64::Base64ToUInt32("AAAA"), std::out_of_range);
}

TEST(SerializableNullable, KeepsEmptyApartFromZero) {
  using Number = SerializableNullable<int>;
  EXPECT_EQ(ToJson(Number(0)), R"({"v":0,"hasValue":true})");
  EXPECT_EQ(FromJson<Number>(ToJson(Number(0))).Value(), 0);
  // An empty value must survive the JSON text as empty, not as 0.
  Number empty = FromJson<Number>(ToJson(Number(std::optional<int>())));
  std::optional<int> plain = empty;
  EXPECT_FALSE(plain);
  EXPECT_THROW(empty.Value(), std::logic_error);
}
