/*
 * Parses a text recipe line by line into a Recipe. A line that starts with a space adds a layer to
 * the voice being described, while other lines are commands that open a voice, place notes or
 * change a setting. One Reader serves the main file and the files it includes, so voices and tempo
 * carry over between them. Order matters: a voice must stand above the lines that play it, and a
 * tempo affects only what follows. Helpers throw short messages, to which ReadFile adds the place.
 */
#include "tools/Synth/Recipe.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <charconv>
#include <cmath>
#include <fstream>
#include <iterator>
#include <sstream>

namespace {

using Words = std::vector<std::string>;

// Runs of whitespace count as one gap, so no word is empty and callers may look at word[0]
// unchecked.
Words Split(const std::string& text) {
  std::istringstream stream(text);
  return {std::istream_iterator<std::string>(stream), {}};
}

// The whole word must be consumed, so "0.5s" is refused. So is an empty word, which is how missing
// arguments are noticed.
double Number(const std::string& word) {
  double value = 0;
  auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
  if (error != std::errc() || end != word.data() + word.size()) {
    throw std::runtime_error(fmt::format("\"{}\" should be a number", word));
  }
  return value;
}

// Reads a number or a glide, such as "900" or "900 > 300 in 0.2".
Glide ReadGlide(const Words& words, std::size_t first = 0) {
  // With first = 1, "lowpass 900 > 300 in 0.2" has 6 - 1 = 5 words to read. A bare "lowpass"
  // leaves 0 and ends in the exception.
  std::size_t count = words.size() - first;
  if (count == 1) return {Number(words[first]), Number(words[first]), 0};
  if (count != 5 || words[first + 1] != ">" || words[first + 3] != "in") {
    throw std::runtime_error("expected one number, or a glide such as \"900 > 300 in 0.2\"");
  }
  return {Number(words[first]), Number(words[first + 2]), Number(words[first + 4])};
}

// The frequency in Hz of a note such as "C5", "F#4" or "Bb3".
double Frequency(const std::string& name) {
  constexpr int SEMITONES[] = {9, 11, 0, 2, 4, 5, 7};  // of A to G above C
  std::size_t i = 1;
  if (name.empty() || name[0] < 'A' || name[0] > 'G') throw std::runtime_error(fmt::format("\"{}\" is no note", name));
  int semitone = SEMITONES[name[0] - 'A'];
  // Signs add up, and what follows them must be the octave: "Bb3" gives 11 - 1 = 10 and octave 3.
  for (; i < name.size() && (name[i] == '#' || name[i] == 'b'); ++i) semitone += name[i] == '#' ? 1 : -1;
  double octave = Number(name.substr(i));
  // A4 is the reference, with semitone 9 and octave 4. C5 gives (0 - 9) / 12 + 5 - 4 = 0.25, so
  // 440 * 2^0.25, about 523 Hz.
  return 440 * std::exp2((semitone - 9) / 12.0 + octave - 4);
}

class Reader {
 public:
  Recipe recipe;

  void ReadFile(const std::filesystem::path& file) {
    std::ifstream stream(file);
    if (!stream) throw std::runtime_error(fmt::format("{} cannot be read", file.string()));
    std::string line;
    for (int number = 1; std::getline(stream, line); ++number) {
      try {
        ReadLine(line, file);
      } catch (const std::exception& error) {
        // An error in an included file passes through here once per level, so its message names
        // the including line first and then the inner one.
        throw std::runtime_error(fmt::format("{}:{}: {}", file.string(), number, error.what()));
      }
    }
  }

 private:
  void ReadLine(std::string line, const std::filesystem::path& file) {
    // A # only starts a comment at the beginning of a word, as it can also be part of a note, such as F#4.
    for (std::size_t i = 0; i < line.size(); ++i) {
      if (line[i] == '#' && (i == 0 || line[i - 1] == ' ')) line.resize(i);
    }
    Words words = Split(line);
    if (words.empty()) return;
    // This comes before the voice is reset, so consecutive indented lines extend the same voice.
    // Blank and comment lines have returned already and do not end it.
    if (line[0] == ' ') return AddLayer(line);
    voice = nullptr;
    const std::string& what = words[0];
    auto argument = [&](std::size_t i) { return i < words.size() ? words[i] : std::string(); };
    // The path is relative to the file that contains the line, not to the working directory.
    if (what == "use") return ReadFile(file.parent_path() / argument(1));
    if (what == "voice") {
      voice = &recipe.voices[argument(1)];
      // A second definition replaces the first. Parts store only the voice's name, so those added
      // earlier use the new layers too.
      voice->clear();
    } else if (what == "play") {
      AddPart(line.substr(4));
    } else if (what == "peak") {
      recipe.peak = Number(argument(1));
    } else if (what == "rate") {
      recipe.rate = int(Number(argument(1)));
    } else if (what == "stereo") {
      recipe.stereo = true;
    } else if (what == "room") {
      recipe.room = Number(argument(1));
      recipe.roomSeconds = Number(argument(2));
    } else if (what == "tempo") {
      // Seconds per beat: a tempo of 120 gives 0.5. Steps, starts and loops are multiplied by it
      // when they are read. The times within a layer stay in seconds.
      beat = 60 / Number(argument(1));
    } else if (what == "loop") {
      recipe.loop = Number(argument(1)) * beat;
    } else {
      throw std::runtime_error(fmt::format("\"{}\" is not known here", what));
    }
  }

  void AddLayer(const std::string& line) {
    if (!voice) throw std::runtime_error("a layer belongs below a voice");
    Layer& layer = voice->emplace_back();
    std::istringstream parts(line);
    std::string part;
    for (bool first = true; std::getline(parts, part, ','); first = false) {
      Words words = Split(part);
      if (words.empty()) throw std::runtime_error("there is nothing between two commas");
      first ? SetWave(layer, words) : SetProperty(layer, words);
    }
  }

  static void SetWave(Layer& layer, Words words) {
    if (words[0] == "sine") {
      layer.wave = Layer::Wave::Sine;
    } else if (words[0] == "triangle") {
      layer.wave = Layer::Wave::Triangle;
    } else if (words[0] == "noise") {
      layer.wave = Layer::Wave::Noise;
    } else {
      throw std::runtime_error(fmt::format("a layer begins with sine, triangle or noise, not \"{}\"", words[0]));
    }
    // Without a pitch the default remains, a multiple of 1, which plays the note itself.
    if (words.size() == 1) return;
    // The first value decides for the whole glide. "sine x2 > x1 in 0.1" becomes "2 > 1 in 0.1"
    // once the x is removed, and ReadGlide then starts behind the name of the wave.
    layer.pitchFollowsNote = words[1][0] == 'x';
    for (std::string& word : words) {
      if (word[0] == 'x') word.erase(0, 1);
    }
    layer.pitch = ReadGlide(words, 1);
  }

  static void SetProperty(Layer& layer, const Words& words) {
    const std::string& name = words[0];
    if (name == "hold") {
      layer.holds = true;
    } else if (name == "lowpass") {
      layer.lowpass = ReadGlide(words, 1);
    } else if (name == "highpass") {
      layer.highpass = ReadGlide(words, 1);
    } else if (name == "band") {
      layer.band = ReadGlide(words, 1);
    } else if (name == "wobble" && words.size() == 3) {
      layer.wobbleRate = Number(words[1]);
      layer.wobbleDepth = Number(words[2]);
    } else {
      std::map<std::string, double*> numbers{
          {"volume", &layer.volume}, {"delay", &layer.delay}, {"attack", &layer.attack}, {"fade", &layer.fade}};
      // A wobble with the wrong number of values also ends here, as it is not in the map.
      if (!numbers.contains(name) || words.size() != 2) {
        throw std::runtime_error(fmt::format("\"{}\" is not understood", fmt::join(words, " ")));
      }
      *numbers[name] = Number(words[1]);
    }
  }

  // Reads a line such as "kalimba, step 0.5, volume 0.7: C5 . E5 -".
  void AddPart(const std::string& line) {
    // Without a colon this is npos, and substr then takes the whole line as settings.
    std::size_t colon = line.find(':');
    Part part;
    double step = 1, time = 0;
    std::istringstream settings(line.substr(0, colon));
    std::string setting;
    while (std::getline(settings, setting, ',')) {
      Words words = Split(setting);
      if (words.size() == 1 && part.voice.empty()) {
        part.voice = words[0];
      } else if (words.size() == 2 && words[0] == "step") {
        step = Number(words[1]) * beat;
      } else if (words.size() == 2 && words[0] == "start") {
        time = Number(words[1]) * beat;
      } else if (words.size() == 2 && words[0] == "volume") {
        part.volume = Number(words[1]);
      } else if (words.size() == 2 && words[0] == "pan") {
        part.pan = Number(words[1]);
      } else {
        throw std::runtime_error(fmt::format("\"{}\" is not understood", setting));
      }
    }
    // Cook looks voices up with at(), which would throw without a file and line, so the name is
    // checked here.
    if (!recipe.voices.contains(part.voice)) {
      throw std::runtime_error(fmt::format("there is no voice \"{}\" above this line", part.voice));
    }
    if (colon == line.npos) {
      // A part without a list of notes plays its voice once, at 440 Hz for one step.
      part.notes.push_back({time, step, 440});
    } else {
      AddNotes(part, Split(line.substr(colon + 1)), time, step);
    }
    recipe.parts.push_back(std::move(part));
  }

  // Each word takes one step, except "|", which takes no time. With a step of 0.5, "C5 . E5 -"
  // puts C5 at 0 for 0.5 seconds and E5 at 1 for 1 second. "C5+E5" starts both notes together.
  static void AddNotes(Part& part, const Words& words, double time, double step) {
    std::size_t chord = 0;  // the index of the first note of the current chord
    for (const std::string& word : words) {
      if (word == "|") continue;
      if (word == "-") {
        for (std::size_t i = chord; i < part.notes.size(); ++i) part.notes[i].length += step;
      } else {
        // A rest moves this to the end as well, so a "-" after a "." lengthens nothing.
        chord = part.notes.size();
        std::istringstream notes(word);
        std::string note;
        while (word != "." && std::getline(notes, note, '+')) part.notes.push_back({time, step, Frequency(note)});
      }
      time += step;
    }
  }

  // Points into recipe.voices, whose elements keep their address when others are added. It is null
  // unless the last command was a voice.
  Voice* voice = nullptr;
  double beat = 1;
};

}  // namespace

// Halfway through "900 > 300 in 0.2" the value is 900 * (1/3)^0.5, about 520. Constants have 0
// seconds and return early, which avoids dividing by zero.
double Glide::At(double time) const {
  if (time >= seconds) return to;
  // The change is exponential, so that it sounds even.
  return from * std::pow(to / from, time / seconds);
}

Recipe Recipe::Read(const std::filesystem::path& file) {
  Reader reader;
  reader.ReadFile(file);
  // The recipe is a member and not a local variable, so it would be copied without the move.
  return std::move(reader.recipe);
}
