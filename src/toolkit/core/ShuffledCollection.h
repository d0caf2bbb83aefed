#pragma once

#include <algorithm>
#include <vector>

#include "toolkit/core/ListExtensionMethods.h"

namespace toolkit {

// Hands out the elements in random order, each once before any comes again.
template <class T>
class ShuffledCollection {
 public:
  // With the flag, a new round doesn't start with the element that ended the last one, as long as
  // there is another. A plain `T()` counts as the one before the first.
  explicit ShuffledCollection(std::vector<T> elements,
                              bool preventShuffleStartsWithLastElement = false)
      : _elements(std::move(elements)),
        _preventShuffleStartsWithLastElement(preventShuffleStartsWithLastElement) {
    Shuffle();
  }

  // There must be an element.
  T GetNextElement() {
    if (_currentShuffleListIndex == _elements.size()) {
      Shuffle();
      _currentShuffleListIndex = 0;
    }
    _lastReturnedElement = _list[_currentShuffleListIndex++];
    return _lastReturnedElement;
  }
  int LeftElements() const { return static_cast<int>(_elements.size() - _currentShuffleListIndex); }
  const std::vector<T>& List() const { return _list; }

 private:
  void Shuffle() {
    _list = _elements;
    if (_preventShuffleStartsWithLastElement && _list.size() > 1) {
      auto last = std::find(_list.begin(), _list.end(), _lastReturnedElement);
      if (last != _list.end()) {
        // The first is drawn from all the others.
        std::iter_swap(last, _list.end() - 1);
        Swap(_list, 0, engine::Random::Range(0, static_cast<int>(_list.size()) - 1));
        toolkit::Shuffle(_list, 1);
        return;
      }
    }
    toolkit::Shuffle(_list);
  }

  std::vector<T> _elements;
  std::vector<T> _list;
  size_t _currentShuffleListIndex = 0;
  T _lastReturnedElement{};
  bool _preventShuffleStartsWithLastElement;
};

}  // namespace toolkit
