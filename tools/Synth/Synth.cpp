// Turns one recipe into a clip: synth <recipe.sound> <clip.wav>

#include <cstdint>
#include <cstdio>
#include <exception>
#include <fstream>

#include "tools/Synth/Sound.h"

namespace {

// Writes the lowest byte first, as WAV requires, whatever the machine's own order: 300 in two
// bytes becomes 44, 1.
void WriteNumber(std::ostream& file, std::uint32_t value, int bytes) {
  for (; bytes > 0; --bytes, value >>= 8) file.put(char(value));
}

void WriteClip(const std::filesystem::path& path, const Sound& sound, int rate, int channels) {
  if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path());
  std::ofstream file(path, std::ios::binary);
  // Two bytes per sample and channel, so 48000 stereo samples take 192000 bytes.
  auto size = std::uint32_t(sound.left.size() * channels * 2);
  file << "RIFF";
  // The header continues for 36 bytes after this field, followed by the samples.
  WriteNumber(file, 36 + size, 4);
  file << "WAVEfmt ";
  WriteNumber(file, 16, 4);
  WriteNumber(file, 1, 2);
  WriteNumber(file, channels, 2);
  WriteNumber(file, rate, 4);
  WriteNumber(file, rate * channels * 2, 4);
  WriteNumber(file, channels * 2, 2);
  WriteNumber(file, 16, 2);
  file << "data";
  WriteNumber(file, size, 4);
  // The detour through a signed integer is needed because converting a negative float to an
  // unsigned one is undefined. Samples must lie within -1 to 1 to fit into the two bytes.
  auto write = [&](float sample) { WriteNumber(file, std::uint32_t(std::int32_t(sample * 32767)), 2); };
  for (std::size_t i = 0; i < sound.left.size(); ++i) {
    write(channels == 2 ? sound.left[i] : (sound.left[i] + sound.right[i]) / 2);
    if (channels == 2) write(sound.right[i]);
  }
  // A stream stays failed after an error, so this one check also covers opening the file.
  if (!file.flush()) throw std::runtime_error("The clip could not be written: " + path.string());
}

}  // namespace

int main(int argumentCount, char** arguments) {
  if (argumentCount != 3) {
    std::fputs("synth <recipe.sound> <clip.wav>\n", stderr);
    return 2;
  }
  try {
    Recipe recipe = Recipe::Read(arguments[1]);
    WriteClip(arguments[2], Cook(recipe), recipe.rate, recipe.stereo ? 2 : 1);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
