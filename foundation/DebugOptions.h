#pragma once

#include <string>

// Switches and buttons for the developers of games. This build has no panel for them, so these functions do nothing. To
// add a panel, implement them.
class DebugOptions {
 public:
  static constexpr bool IsDebugPanelVisible = false;
  static void ShowBugReportSheet([[maybe_unused]] bool takeScreenshot, [[maybe_unused]] const std::string& content) {}

  // A group of options.
  class Category {
   public:
    void Add([[maybe_unused]] const std::string& name, const auto& /*getter*/, const auto& /*setter*/) {}
    void AddFromMethod([[maybe_unused]] const std::string& name, const auto& /*callback*/) {}
  };
  Category CreateCategory([[maybe_unused]] const std::string& name) { return {}; }

  void Add([[maybe_unused]] const std::string& name, const auto& /*getter*/, const auto& /*setter*/,
           [[maybe_unused]] const std::string& category) {}
  void AddFromMethod([[maybe_unused]] const std::string& name, const auto& /*callback*/,
                     [[maybe_unused]] const std::string& category) {}
  void RemoveOptions() {}
  void ActuallyRegisterMe() {}
};
