#pragma once

#include <algorithm>
#include <numeric>
#include <vector>

#include "engine/base/EngineLog.h"
#include "engine/base/Random.h"
#include "foundation/TextForm.h"

// Small operations on lists and arrays. To copy or compare these, use = and ==.
namespace BrenvikFramework {

template <class List>
using ElementOf = std::ranges::range_value_t<List>;

template <class List>
ElementOf<List> Somma(const List& list) {
  return std::accumulate(std::begin(list), std::end(list), ElementOf<List>{});
}
int ContaTrue(const auto& list) { return int(std::count(std::begin(list), std::end(list), true)); }
int ContaFalse(const auto& list) { return int(std::size(list)) - ContaTrue(list); }
// Whether all are true, or all false; both hold for an empty list.
bool IsTrue(const std::ranges::range auto& list) { return ContaFalse(list) == 0; }
bool IsArrayTrue(const std::ranges::range auto& list) { return IsTrue(list); }
bool IsFalse(const std::ranges::range auto& list) { return ContaTrue(list) == 0; }
// An empty reference or pointer is in no list.
template <class List>
bool Contains(const List& list, const ElementOf<List>& elemento) {
  if constexpr (requires { *elemento, bool(elemento); }) {
    if (!elemento) return false;
  }
  return std::ranges::find(list, elemento) != std::end(list);
}

template <class T>
void AggiungiAllArray(std::vector<T>& list, T elemento) {
  list.push_back(std::move(elemento));
}
template <class T>
void ConcatenaArray(std::vector<T>& list, std::vector<T> daAggiungere) {
  std::ranges::move(daAggiungere, std::back_inserter(list));
}
template <class T>
std::vector<T> EliminaValoriNullDaArray(std::vector<T> list) {
  std::erase_if(list, [](const T& elemento) { return !elemento; });
  return list;
}
void StampaArray(const auto& list) {
  for (const auto& elemento : list) EngineLog::Info(TextForm(elemento));
}

// An empty value when the list is empty.
template <class List>
ElementOf<List> RandomElemento(const List& list) {
  return std::empty(list) ? ElementOf<List>{} : Random::Get().Element(list);
}
template <class List>
ElementOf<List> ElementoCasuale(const List& list) {
  return RandomElemento(list);
}
void Mischia(auto& list) {
  int count = int(std::size(list));
  for (int i = 0; i + 1 < count; ++i) std::swap(list[i], list[Random::Get().Range(i, count)]);
}

// The comparison returns a value below 0 when its first argument comes first. This merge sort stays within the list
// even if the comparison contradicts itself, which std::sort does not promise.
template <class T>
void Ordina(std::vector<T>& list, const auto& metodoPerParagonare) {
  if (list.size() < 2) return;
  auto middle = list.begin() + list.size() / 2;
  std::vector<T> left(list.begin(), middle), right(middle, list.end());
  Ordina(left, metodoPerParagonare);
  Ordina(right, metodoPerParagonare);
  auto l = left.begin(), r = right.begin();
  for (auto&& element : list) {
    bool isRightFirst = l == left.end() || (r != right.end() && metodoPerParagonare(*r, *l) < 0);
    element = *(isRightFirst ? r++ : l++);
  }
}

// Moves all elements by one place. With `loop`, the one that drops out comes in again at the other end; otherwise an
// empty value does.
template <class List>
void Shift(List& list, bool loop = false, bool indietreggia = false) {
  auto begin = std::begin(list), end = std::end(list);
  if (begin == end) return;
  if (!loop) *(indietreggia ? begin : std::prev(end)) = {};
  std::rotate(begin, indietreggia ? std::next(begin) : std::prev(end), end);
}

}  // namespace BrenvikFramework
