#pragma once
#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

namespace platform::detail {

// Takes what is over off a list. It goes only when the list is whole again, since what it holds may start
// others while it goes.
template <class T, class IsOver>
void RemoveOver(std::vector<std::shared_ptr<T>>& list, IsOver isOver) {
  if (std::none_of(list.begin(), list.end(), isOver)) return;
  const auto over = std::stable_partition(list.begin(), list.end(), std::not_fn(isOver));
  const std::vector<std::shared_ptr<T>> removed(std::make_move_iterator(over),
                                                std::make_move_iterator(list.end()));
  list.erase(over, list.end());
  for (const std::shared_ptr<T>& one : removed) one->Release();
}

}  // namespace platform::detail
