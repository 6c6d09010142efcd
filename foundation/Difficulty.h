#pragma once

// The names of these values are part of the keys under which games are saved.

enum class Difficulty { Easy, Medium, Hard, Online };

// The language of a word game's words.
enum class Language { English, German, French, Italian, Spanish, Portuguese };
