#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

// Computes many independent pieces on several threads. Each result is immediately saved as a line of a text file, so
// that a computation that was stopped can be continued. Returns all results in the order of the pieces.
std::vector<std::string> RunResumably(const std::filesystem::path& file, int pieces, int threads,
                                      const std::function<std::string(int piece)>& compute);

// Adds a result to the file. It replaces any earlier one for the same piece.
void KeepResult(const std::filesystem::path& file, int piece, const std::string& result);
