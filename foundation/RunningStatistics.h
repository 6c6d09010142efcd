#pragma once

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <deque>
#include <functional>
#include <limits>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "foundation/NumberExtensions.h"
#include "foundation/TextForm.h"

// Statistics that are updated with one value after the other.

// The average of all values; -1 if there are none.
template <class T>
class RunningAverage {
 public:
  using Mean = std::conditional_t<std::same_as<T, float>, float, double>;

  void Add(T value) {
    total += value;
    ++n;
  }
  Mean GetAverage() const { return n == 0 ? -1 : Mean(total) / Mean(n); }
  int Count() const { return n; }
  auto Total() const { return total; }
  // "[av:1,250.000, n:2, total:2,500.000]"
  std::string ToString() const {
    const Culture& culture = Culture::Current();
    return "[av:" + culture.Grouped(GetAverage(), 3) + ", n:" + std::to_string(n) +
           ", total:" + culture.Grouped(double(total), 3) + "]";
  }

 private:
  std::conditional_t<std::integral<T>, std::int64_t, T> total = 0;
  int n = 0;
};

using AverageInt = RunningAverage<int>;
using AverageInt64 = RunningAverage<std::int64_t>;
using AverageFloat = RunningAverage<float>;
using AverageDouble = RunningAverage<double>;

// The smallest and the largest value. Without any values, they are the largest and the smallest possible number.
template <class T>
class RunningExtremes {
 public:
  void Add(T value) {
    min = std::min(min, value);
    max = std::max(max, value);
  }
  T Min() const { return min; }
  T Max() const { return max; }

 private:
  T min = std::numeric_limits<T>::max();
  T max = std::numeric_limits<T>::lowest();
};

using MinMaxInt = RunningExtremes<int>;
using MinMaxInt64 = RunningExtremes<std::int64_t>;
using MinMaxFloat = RunningExtremes<float>;
using MinMaxDouble = RunningExtremes<double>;

// Average, minimum and maximum.
template <class T>
class RunningSummary : public RunningAverage<T>, public RunningExtremes<T> {
 public:
  void Add(T value) {
    RunningAverage<T>::Add(value);
    RunningExtremes<T>::Add(value);
  }
  // "[av:2.500, min:1, max:4, tot:7.500, n:3]"
  std::string ToString(int precision = 3) const requires std::floating_point<T> {
    auto text = [&](T number) { return NumberFormatExtensions::FormatWithMaxPrec(number, precision); };
    return "[av:" + NumberFormatExtensions::FormatWithPrec(this->GetAverage(), precision) +
           ", min:" + text(this->Min()) + ", max:" + text(this->Max()) + ", tot:" + text(this->Total()) +
           ", n:" + TextForm(this->Count()) + "]";
  }
  // "[av:1.5, min:1, max:2, n:2, tot:3]"; with 64 bits the total is left out.
  std::string ToString() const requires std::integral<T> {
    std::string total = std::same_as<T, int> ? ", tot:" + TextForm(this->Total()) : "";
    return "[av:" + TextForm(this->GetAverage()) + ", min:" + TextForm(this->Min()) + ", max:" + TextForm(this->Max()) +
           ", n:" + TextForm(this->Count()) + total + "]";
  }
};

using MinMaxAvInt = RunningSummary<int>;
using MinMaxAvInt64 = RunningSummary<std::int64_t>;
using MinMaxAvFloat = RunningSummary<float>;
using MinMaxAvDouble = RunningSummary<double>;

namespace AverageListExtensions {

// For all elements, or for the numbers that the selector returns for them.
template <class List, class Selector = std::identity>
RunningSummary<double> MinMaxAvDouble(const List& list, Selector selector = {}) {
  RunningSummary<double> summary;
  for (const auto& element : list) summary.Add(double(std::invoke(selector, element)));
  return summary;
}

}  // namespace AverageListExtensions

// The latest items, up to a maximum number.
template <class T>
class RollingWindow {
 public:
  explicit RollingWindow(std::size_t windowSize, const std::vector<T>& initialItems = {})
      : queue(initialItems.begin(), initialItems.end()), windowSize(windowSize) {}

  // Returns the oldest item if it had to be removed.
  std::optional<T> Add(T item) {
    std::optional<T> dropped;
    if (!queue.empty() && queue.size() >= windowSize) {
      dropped = std::move(queue.front());
      queue.pop_front();
    }
    queue.push_back(std::move(item));
    return dropped;
  }
  std::size_t WindowSize() const { return windowSize; }
  std::size_t Count() const { return queue.size(); }
  // Starting with the oldest.
  std::vector<T> ToArray() const { return {queue.begin(), queue.end()}; }
  const T& operator[](std::size_t index) const { return queue.at(index); }

 private:
  std::deque<T> queue;
  std::size_t windowSize;
};

// The average of the last n values; -1 if there are none.
class LastNAverage {
 public:
  explicit LastNAverage(std::size_t n) : recentValues(n) {}

  void Add(double value) { total += value - recentValues.Add(value).value_or(0); }
  double GetAverage() const { return recentValues.Count() == 0 ? -1 : total / double(recentValues.Count()); }

 private:
  double total = 0;
  RollingWindow<double> recentValues;
};
