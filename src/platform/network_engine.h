#pragma once

#include <curl/curl.h>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace platform {

class Traffic;

// What the sources of the network share.
struct NetworkEngine {
  CURLM* multi;
  std::vector<std::shared_ptr<Traffic>> traffic;
  std::vector<std::shared_ptr<Traffic>> delivery;  // `traffic` copied; reused to save allocations
  std::vector<curl_waitfd> sockets;
};

// One call or connection that the network carries. The engine owns it until it stops.
class Traffic {
 public:
  explicit Traffic(NetworkEngine& engine);
  virtual ~Traffic() { release(); }
  Traffic(const Traffic&) = delete;
  Traffic& operator=(const Traffic&) = delete;

  virtual void deliver() = 0;  // called outside curl, so that handlers may do what they like
  virtual void watch(std::vector<curl_waitfd>&) const {}

  static void start(const std::shared_ptr<Traffic>& traffic);
  void finish(CURLcode result) { result_ = result; }
  void stop();     // nothing more is delivered
  void abandon();  // like `stop`, for when the engine itself goes
  bool stopped() const { return engine_ == nullptr; }

 protected:
  void release();  // gives curl's handle back; never blocks
  std::string reason() const;

  CURL* easy_;
  std::optional<CURLcode> result_;  // set once curl has done its part

 private:
  NetworkEngine* engine_;
  char error_[CURL_ERROR_SIZE] = "";
};

}  // namespace platform
