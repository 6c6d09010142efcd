#include "services/SharedTracking.h"

std::vector<std::unique_ptr<ITracking>>& SharedTracking::Sinks() {
  static std::vector<std::unique_ptr<ITracking>> sinks;
  return sinks;
}

void SharedTracking::Initialize(const std::vector<Maker>& trackingTypes) {
  if (isInitialized) return;
  isInitialized = true;
  for (const Maker& make : trackingTypes) {
    try {
      std::unique_ptr<ITracking> sink = make();
      if (isSandboxBroken && !sink->trackIfSandboxBroken()) continue;
      // Stored first, as the events to which it has already subscribed still call it if Initialize fails.
      Sinks().push_back(std::move(sink));
      Sinks().back()->Initialize();
    } catch (...) {
      Log::CurrentException();
    }
  }
}

Routine SharedTracking::WaitForInitializedCo(float timeout) {
  co_await WaitUntilWithTimeout(timeout, [] { return isInitialized; });
}

void SharedTracking::Clear() {
  Sinks().clear();
  isInitialized = false;
}
