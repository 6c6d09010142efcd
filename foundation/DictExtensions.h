#pragma once

#include <utility>

// Functions for maps that the standard library lacks.
namespace DictExtensions {

// New keys start at 0.
template <class Map>
void Increment(Map& dict, const typename Map::key_type& key, const typename Map::mapped_type& incAmount) {
  dict[key] += incAmount;
}
template <class Map>
void AddAllFromDict(Map& m, const Map& other) {
  for (const auto& [key, value] : other) Increment(m, key, value);
}
// The values of `other` replace those of `m`.
template <class Map>
void SetAllFromDict(Map& m, const Map& other) {
  for (const auto& [key, value] : other) m.insert_or_assign(key, value);
}
// For maps whose values are lists.
template <class Map>
void AddToListForKey(Map& dict, const typename Map::key_type& key, typename Map::mapped_type::value_type value) {
  dict[key].push_back(std::move(value));
}
// New keys get an empty value.
template <class Map>
auto& GetValueOrNew(Map& dict, const typename Map::key_type& key) {
  return dict[key];
}

}  // namespace DictExtensions
