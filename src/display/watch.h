#pragma once

#include <memory>

namespace display {

// An object that others may watch. Nobody does at first, and that costs nothing.
class Watched {
 public:
  Watched(const Watched&) = delete;
  Watched& operator=(const Watched&) = delete;

 protected:
  Watched() = default;
  ~Watched() = default;
  void endWatches() { life_.reset(); }  // for a destructor that must end them early

 private:
  template <class T>
  friend class Watch;
  mutable std::shared_ptr<char> life_;
};

// Points to an object that it doesn't hold, and to nothing once that has ended: for a reply that
// comes late, or a handler that may have freed what called it.
template <class T>
class Watch {
 public:
  Watch() = default;
  explicit Watch(T& object) : object_(&object) {
    if (!object.life_) object.life_ = std::make_shared<char>();
    life_ = object.life_;
  }

  T* get() const { return life_.expired() ? nullptr : object_; }
  T* operator->() const { return get(); }
  T& operator*() const { return *get(); }
  explicit operator bool() const { return !life_.expired(); }

 private:
  T* object_ = nullptr;
  std::weak_ptr<char> life_;
};

}  // namespace display
