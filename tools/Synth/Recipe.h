#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <vector>

// A number that may move to another one while a note sounds, as in "900 > 300 in 0.2".
struct Glide {
  double from = 0, to = 0, seconds = 0;
  double At(double time) const;
};

// One simple sound within a voice.
struct Layer {
  enum class Wave { Sine, Triangle, Noise } wave = Wave::Sine;
  Glide pitch{1, 1};
  bool pitchFollowsNote = true;  // the pitch counts in multiples of the note's, not in Hz
  double volume = 1;
  double delay = 0, attack = 0.002, fade = 0.2;
  bool holds = false;  // stays loud as long as the note is written
  std::optional<Glide> lowpass, highpass, band;
  double wobbleRate = 0, wobbleDepth = 0;
};

using Voice = std::vector<Layer>;

struct Note {
  double start, length;  // seconds
  double frequency;
};

// A voice and the notes it plays.
struct Part {
  std::string voice;
  double volume = 1, pan = 0;
  std::vector<Note> notes;
};

// The text of a .sound file, understood. assets/sounds/README.md explains the language.
struct Recipe {
  double peak = 0.25;
  int rate = 48000;
  bool stereo = false;
  double room = 0, roomSeconds = 0.3;
  // A loop of this many seconds; what still sounds at its end goes on over its beginning.
  std::optional<double> loop;
  std::map<std::string, Voice> voices;
  std::vector<Part> parts;

  // Throws with the file, the line and a sentence when something is not understood.
  static Recipe Read(const std::filesystem::path& file);
};
