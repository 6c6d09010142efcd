#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// The alphabet of packed texts, and numbers of up to 30 bits as five characters of it.
namespace Base64 {

inline constexpr std::string_view base64Chars = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

// The value of a character; throws when it is not in the alphabet.
unsigned ValueOf(char character);

// The highest digit stands first.
std::string UIntToBase64String(std::uint32_t value);
std::uint32_t Base64ToUInt32(std::string_view text);

}  // namespace Base64
