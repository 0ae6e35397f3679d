#include "platform/network.h"

#include <algorithm>
#include <utility>

#include "platform/network_engine.h"

namespace platform {

Traffic::Traffic(NetworkEngine& engine) : easy_(curl_easy_init()), engine_(&engine) {
  curl_easy_setopt(easy_, CURLOPT_PRIVATE, this);
  curl_easy_setopt(easy_, CURLOPT_ERRORBUFFER, error_);
  // Without this, cancelling blocks until the system's name look-up ends: up to half a minute.
  curl_easy_setopt(easy_, CURLOPT_QUICK_EXIT, 1L);
}

void Traffic::start(const std::shared_ptr<Traffic>& traffic) {
  traffic->engine_->traffic.push_back(traffic);
  curl_multi_add_handle(traffic->engine_->multi, traffic->easy_);
}

void Traffic::release() {
  if (!easy_) return;
  if (engine_) curl_multi_remove_handle(engine_->multi, easy_);
  curl_easy_cleanup(std::exchange(easy_, nullptr));
}

void Traffic::stop() {
  if (stopped()) return;
  release();
  auto& traffic = std::exchange(engine_, nullptr)->traffic;
  const auto place =
      std::find_if(traffic.begin(), traffic.end(), [&](const auto& t) { return t.get() == this; });
  // Keeps this object alive until the list is consistent again: destroying its handlers may stop
  // other traffic, which changes the list.
  const std::shared_ptr<Traffic> last = std::move(*place);
  traffic.erase(place);
}

void Traffic::abandon() {
  release();
  engine_ = nullptr;
}

std::string Traffic::reason() const {
  return *error_ ? error_ : curl_easy_strerror(result_.value_or(CURLE_OK));
}

Network::Network() : engine_(std::make_unique<NetworkEngine>()) {
  curl_global_init(CURL_GLOBAL_DEFAULT);
  engine_->multi = curl_multi_init();
}

Network::~Network() {
  const auto traffic = std::move(engine_->traffic);
  for (const auto& one : traffic) one->abandon();
  curl_multi_cleanup(engine_->multi);
}

void Network::update() {
  int left = 0;
  curl_multi_perform(engine_->multi, &left);
  while (const CURLMsg* message = curl_multi_info_read(engine_->multi, &left)) {
    Traffic* traffic = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &traffic);
    traffic->finish(message->data.result);
  }
  // Iterates over a copy, since handlers start and stop traffic. The copy also keeps an object
  // alive while its own handler stops it.
  engine_->delivery = engine_->traffic;
  for (const auto& traffic : engine_->delivery)
    if (!traffic->stopped()) traffic->deliver();
  engine_->delivery.clear();
}

void Network::wait(Duration atMost, std::span<const int> descriptors) {
  auto& sockets = engine_->sockets;
  sockets.clear();
  for (const auto& traffic : engine_->traffic) traffic->watch(sockets);
  for (const int descriptor : descriptors) sockets.push_back({descriptor, CURL_WAIT_POLLIN, 0});
  // Rounded up, because a wait of less than a millisecond would become a busy loop.
  const auto time = std::chrono::ceil<std::chrono::milliseconds>(
      std::clamp<Duration>(atMost, Duration{0}, std::chrono::hours{1}));
  curl_multi_poll(engine_->multi, sockets.data(), static_cast<unsigned>(sockets.size()),
                  static_cast<int>(time.count()), nullptr);
}

void Network::wake() {
  curl_multi_wakeup(engine_->multi);
}

}  // namespace platform
