#pragma once

#include <algorithm>
#include <functional>
#include <iterator>
#include <span>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Random.h"
#include "foundation/Enforce.h"
#include "foundation/MadeOnDemand.h"
#include "foundation/TextForm.h"

// Functions for lists that the standard library lacks. By default, they use the app's shared random number generator.
namespace ListExtensions {

// Throws for an empty list.
template <class List>
int GetRandomIndex(const List& list, Random& random = Random::Get()) {
  if (std::empty(list)) throw std::out_of_range("Nothing to choose from");
  return random.Below(int(std::size(list)));
}
template <class List>
auto& GetRandomElement(List& list, Random& random = Random::Get()) {
  return list[GetRandomIndex(list, random)];
}
template <class List>
void Shuffle(List& list, Random& random = Random::Get()) {
  random.Shuffle(list);
}
template <class List>
List Shuffled(List list, Random& random = Random::Get()) {
  random.Shuffle(list);
  return list;
}

// -1 if there is none.
template <class List, class Predicate>
int IndexOf(const List& list, Predicate predicate) {
  auto found = std::ranges::find_if(list, predicate);
  return found == std::end(list) ? -1 : int(found - std::begin(list));
}

// Applies `selector` to each element and its index. The result refers to the list, which must exist while it is read.
template <class List, class Selector>
auto Map(const List& source, Selector selector) {
  return MadeOnDemand(std::size(source),
                      [&source, selector](std::size_t i) { return std::invoke(selector, source[i], int(i)); });
}

// NaN is less than every number.
constexpr auto IS_BELOW = [](const auto& a, const auto& b) { return enforce::Compare(a, b) < 0; };

// Throws if the key is NaN, as there is no valid result then.
template <class Element, class Selector>
Element& UnlessNaN(Element& element, Selector selector) {
  auto key = std::invoke(selector, element);
  if (key != key) throw std::domain_error("The key of an element is no number");
  return element;
}
// The first element with the largest or smallest key. Throws for an empty list.
template <class List, class Selector>
auto& MaxElement(List& list, Selector selector) {
  if (std::empty(list)) throw std::out_of_range("An empty list has no largest element");
  return UnlessNaN(*std::ranges::max_element(list, IS_BELOW, selector), selector);
}
template <class List, class Selector>
auto& MinElement(List& list, Selector selector) {
  if (std::empty(list)) throw std::out_of_range("An empty list has no smallest element");
  return UnlessNaN(*std::ranges::min_element(list, IS_BELOW, selector), selector);
}

// Splits a list into groups of neighbours. The last one may be smaller.
template <class T>
std::vector<std::vector<T>> GroupSelect(const std::vector<T>& list, std::size_t groupSize) {
  std::vector<std::vector<T>> groups;
  for (std::size_t i = 0; i < list.size(); i += groupSize) {
    groups.emplace_back(list.begin() + i, list.begin() + std::min(i + groupSize, list.size()));
  }
  return groups;
}

// These remove an element and return it. They throw for an empty list.
template <class T>
T RemoveAt(std::vector<T>& list, std::size_t index) {
  T removed = std::move(list.at(index));
  list.erase(list.begin() + index);
  return removed;
}
template <class T>
T RemoveFirst(std::vector<T>& list) {
  return RemoveAt(list, 0);
}
// Removes up to `count` elements. Doesn't throw.
template <class T>
void RemoveFirst(std::vector<T>& list, std::size_t count) {
  list.erase(list.begin(), list.begin() + std::min(count, list.size()));
}
template <class T>
T RemoveLast(std::vector<T>& list) {
  return RemoveAt(list, list.size() - 1);
}
template <class T>
T PopLast(std::vector<T>& list) {
  return RemoveLast(list);
}

// A view of all elements except the last.
template <class T>
std::span<const T> WithoutLast(const std::vector<T>& list) {
  return {list.data(), list.empty() ? 0 : list.size() - 1};
}

// Only shortens a list, and never makes it longer.
template <class T>
void Resize(std::vector<T>& list, std::size_t newSize) {
  if (newSize < list.size()) list.erase(list.begin() + newSize, list.end());
}

}  // namespace ListExtensions

namespace ListUtil {

using ListExtensions::Shuffle;

template <class T>
bool EqualItems(const std::vector<T>& a, const std::vector<T>& b) {
  return a == b;
}
template <class T>
auto& GetRandomItem(std::vector<T>& list) {
  return ListExtensions::GetRandomElement(list);
}
template <class T>
T RemoveRandomItem(std::vector<T>& list) {
  return ListExtensions::RemoveAt(list, ListExtensions::GetRandomIndex(list));
}
// "[ 1 2 ]"
template <class T>
std::string ToString(const std::vector<T>& list) {
  std::string text = "[ ";
  for (const T& element : list) text.append(TextForm(element)).append(" ");
  return text + "]";
}

}  // namespace ListUtil
