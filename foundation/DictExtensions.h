#pragma once

#include <utility>

// What the app does with maps beyond the standard library.
namespace DictExtensions {

// A key that is new begins at 0.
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
// Of a map whose values are lists.
template <class Map>
void AddToListForKey(Map& dict, const typename Map::key_type& key, typename Map::mapped_type::value_type value) {
  dict[key].push_back(std::move(value));
}
// A key that is new gets an empty value.
template <class Map>
auto& GetValueOrNew(Map& dict, const typename Map::key_type& key) {
  return dict[key];
}

}  // namespace DictExtensions
