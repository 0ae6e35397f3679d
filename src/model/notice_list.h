#pragma once

#include <deque>

#include "core/fields.h"
#include "core/view_control.h"

namespace model {

inline constexpr core::ViewEvent<> NOTICE_FILED{"notice_filed"};

// Messages that wait for a ticker, the oldest first. The ticker sleeps until one is filed.
class NoticeList {
 public:
  // It has "msg", "fromname" and "fromid"; hearsay has a "subid" too.
  void push(core::Fields entry) {
    entries_.push_back(std::move(entry));
    core::send(NOTICE_FILED);
  }

  bool empty() const { return entries_.empty(); }
  const core::Fields& front() const { return entries_.front(); }
  void dropFront() {
    if (!empty()) entries_.pop_front();
  }
  void frontToBack() {
    if (!empty()) entries_.push_back(front());
    dropFront();
  }

 private:
  std::deque<core::Fields> entries_;
};

}  // namespace model
