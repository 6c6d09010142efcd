#pragma once

#include <string>

// Switches and buttons that games offer to their developers. This build has no panel that shows them, so everything
// here does nothing; a build with one only needs to fill it in.
class DebugOptions {
 public:
  static constexpr bool IsDebugPanelVisible = false;
  static void ShowBugReportSheet([[maybe_unused]] bool takeScreenshot, [[maybe_unused]] const std::string& content) {}

  // Options that stand together.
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
