#pragma once

#include <stdexcept>
#include <string>
#include <typeinfo>

namespace core {

// A thing of which there is one at a time, reached from anywhere through `getInstance`. Whoever
// holds it decides how long it lives; nothing is made on the way.
template <class T>
class Single {
 public:
  static T& getInstance() {
    if (!instance_) throw std::logic_error(std::string("there is no ") + typeid(T).name());
    return *static_cast<T*>(instance_);
  }
  static bool exists() { return instance_ != nullptr; }

  // Unregisters the instance without destroying it, so that the next one can be made while a
  // handler of this one is still running.
  static void destroyInstance() { instance_ = nullptr; }

  Single(const Single&) = delete;
  Single& operator=(const Single&) = delete;

 protected:
  explicit Single(const char* refusal = "there is one already") {
    if (instance_) throw std::logic_error(refusal);
    instance_ = this;
  }
  ~Single() {
    if (instance_ == this) instance_ = nullptr;
  }

 private:
  inline static Single* instance_ = nullptr;
};

}  // namespace core
