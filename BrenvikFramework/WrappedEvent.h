#pragma once

#include "engine/core/Event.h"

// An event that knows how many listen to it: those bound in the scene and those added by code.
template <class... Arguments>
class WrappedEvent : public Event<Arguments...> {
 public:
  int GetPersistentEventCount() const { return this->BoundCount(); }
  int GetRuntimeEventCount() const { return this->AddedCount(); }
  int GetEventCount() const { return GetPersistentEventCount() + GetRuntimeEventCount(); }

  void Invoke(Arguments... arguments) const { this->Raise(arguments...); }
  // Returns the number that RemoveRuntimeListener takes.
  int AddRuntimeListener(typename Event<Arguments...>::Listener function) { return this->Add(std::move(function)); }
  void RemoveRuntimeListener(int id) { this->Remove(id); }
  // Those bound in the scene stay.
  void ClearRuntimeListeners() { this->RemoveAdded(); }
};

template <class... Arguments>
using EventoWrapped = WrappedEvent<Arguments...>;
