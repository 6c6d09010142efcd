#pragma once

#include <cstddef>
#include <iterator>
#include <type_traits>

// A list whose elements are computed from their index when they are read, so that it needs no memory for them.
template <class Make>
class MadeOnDemand {
 public:
  using value_type = std::decay_t<std::invoke_result_t<const Make&, std::size_t>>;

  class const_iterator {
   public:
    using iterator_category = std::input_iterator_tag;
    using value_type = MadeOnDemand::value_type;
    using difference_type = std::ptrdiff_t;
    using pointer = const value_type*;
    using reference = value_type;

    const_iterator() = default;
    const_iterator(const MadeOnDemand& list, std::size_t index) : list(&list), index(index) {}

    value_type operator*() const { return (*list)[index]; }
    const_iterator& operator++() {
      ++index;
      return *this;
    }
    const_iterator operator++(int) { return {*list, index++}; }
    bool operator==(const const_iterator& other) const { return index == other.index; }

   private:
    const MadeOnDemand* list = nullptr;
    std::size_t index = 0;
  };

  MadeOnDemand(std::size_t count, Make make) : count(count), make(std::move(make)) {}

  value_type operator[](std::size_t index) const { return make(index); }
  std::size_t size() const { return count; }
  bool empty() const { return count == 0; }
  const_iterator begin() const { return {*this, 0}; }
  const_iterator end() const { return {*this, count}; }

 private:
  std::size_t count;
  Make make;
};
