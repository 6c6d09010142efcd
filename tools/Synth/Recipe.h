#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <vector>

// A number that can change during a note, as in "900 > 300 in 0.2".
struct Glide {
  double from = 0, to = 0, seconds = 0;
  double At(double time) const;
};

// A simple sound that is part of a voice.
struct Layer {
  enum class Wave { Sine, Triangle, Noise } wave = Wave::Sine;
  Glide pitch{1, 1};
  bool pitchFollowsNote = true;  // the pitch is a multiple of the note's, and not in Hz
  double volume = 1;
  double delay = 0, attack = 0.002, fade = 0.2;
  bool holds = false;  // stays at full volume for the length of the note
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

// The parsed content of a .sound file. assets/sounds/README.md explains the format.
struct Recipe {
  double peak = 0.25;
  int rate = 48000;
  bool stereo = false;
  double room = 0, roomSeconds = 0.3;
  // The length of a loop in seconds. Sounds that have not ended by then continue at its beginning.
  std::optional<double> loop;
  std::map<std::string, Voice> voices;
  std::vector<Part> parts;

  // If the file contains an error, it throws an exception with the file, the line and a sentence.
  static Recipe Read(const std::filesystem::path& file);
};
