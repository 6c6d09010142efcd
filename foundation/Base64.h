#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// The alphabet for packed texts, and the conversion of numbers with up to 30 bits to five of its characters.
namespace Base64 {

inline constexpr std::string_view base64Chars = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

// The value of a character. Throws if it is not in the alphabet.
unsigned ValueOf(char character);

// With the highest digit first.
std::string UIntToBase64String(std::uint32_t value);
std::uint32_t Base64ToUInt32(std::string_view text);

}  // namespace Base64
