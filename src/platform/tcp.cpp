#include "platform/tcp.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

#include "platform/attempt.h"
#include "platform/network_engine.h"

namespace platform {
namespace {

// A peer that is gone must not end the client with SIGPIPE.
#ifdef MSG_NOSIGNAL
constexpr int SEND_FLAGS = MSG_NOSIGNAL;
#else
constexpr int SEND_FLAGS = 0;  // curl has set SO_NOSIGPIPE
#endif

bool wouldBlock() {
  return errno == EAGAIN || errno == EWOULDBLOCK || errno == EINTR;
}

}  // namespace

// Curl looks the name up and connects; from then on the socket is ours alone. If curl kept it, it
// would close the socket as stale at the first HTTP call after two minutes.
class TcpConnection::Link final : public Traffic {
 public:
  Link(NetworkEngine& engine, const std::string& host, int port, std::function<void()> news)
      : Traffic(engine), news_(std::move(news)) {
    const std::string address = "http://" + host + ":" + std::to_string(port);
    curl_easy_setopt(easy_, CURLOPT_URL, address.c_str());
    curl_easy_setopt(easy_, CURLOPT_CONNECT_ONLY, 1L);
    curl_easy_setopt(easy_, CURLOPT_PROXY, "");
  }
  ~Link() override { hangUp(); }

  void deliver() override {
    const bool changed = state_ == TcpState::Connecting ? connected() : arrived();
    if (changed && news_) attempt(news_);
  }

  void watch(std::vector<curl_waitfd>& sockets) const override {
    // Input isn't watched while there are unread bytes: they would end every wait at once.
    const int events = (unread_ ? 0 : CURL_WAIT_POLLIN) | (unsent_.empty() ? 0 : CURL_WAIT_POLLOUT);
    if (state_ == TcpState::Open && events)
      sockets.push_back({socket_, static_cast<short>(events), 0});
  }

  void send(std::string_view bytes) {
    if (state_ == TcpState::Closed) return;
    unsent_ += bytes;
    if (state_ == TcpState::Open) flush();
  }

  std::string read(std::size_t atMost) {
    std::string bytes(atMost, '\0');
    const ssize_t size = state_ == TcpState::Open ? ::recv(socket_, bytes.data(), atMost, 0) : 0;
    bytes.resize(size > 0 ? size : 0);
    unread_ = false;
    return bytes;
  }

  TcpState state() const { return state_; }
  const std::string& closedBecause() const { return closedBecause_; }

  void hangUp() {
    if (socket_ >= 0) ::close(std::exchange(socket_, -1));
  }

 private:
  bool connected() {
    if (!result_) return false;
    curl_socket_t socket = CURL_SOCKET_BAD;
    curl_easy_getinfo(easy_, CURLINFO_ACTIVESOCKET, &socket);
    if (*result_ != CURLE_OK) return close(reason());
    socket_ = ::fcntl(socket, F_DUPFD_CLOEXEC, 0);
    if (socket_ < 0) return close(std::strerror(errno));
    release();
    state_ = TcpState::Open;
    flush();
    return true;
  }

  bool arrived() {
    flush();
    if (unread_) return false;
    char next = 0;
    const ssize_t size = ::recv(socket_, &next, 1, MSG_PEEK);
    if (size == 0) return close("Closed by the peer");
    if (size < 0) return wouldBlock() ? false : close(std::strerror(errno));
    return unread_ = true;
  }

  void flush() {
    while (!unsent_.empty()) {
      const ssize_t size = ::send(socket_, unsent_.data(), unsent_.size(), SEND_FLAGS);
      if (size < 0 && wouldBlock()) return;
      // After an error the unsent bytes are dropped, but the socket stays open: what the peer has
      // sent can still be read, and `arrived` then notices the close.
      unsent_.erase(0, size < 0 ? std::string::npos : size);
    }
  }

  bool close(std::string because) {
    closedBecause_ = std::move(because);
    state_ = TcpState::Closed;
    hangUp();
    stop();
    return true;
  }

  const std::function<void()> news_;
  TcpState state_ = TcpState::Connecting;
  std::string closedBecause_;
  curl_socket_t socket_ = CURL_SOCKET_BAD;
  std::string unsent_;
  bool unread_ = false;
};

TcpConnection::TcpConnection(Network& network, const std::string& host, int port,
                             std::function<void()> news)
    : link_(std::make_shared<Link>(*network.engine_, host, port, std::move(news))) {
  Traffic::start(link_);
}

TcpConnection::~TcpConnection() {
  link_->stop();
  link_->hangUp();
}

TcpState TcpConnection::state() const {
  return link_->state();
}

const std::string& TcpConnection::reason() const {
  return link_->closedBecause();
}

void TcpConnection::send(std::string_view bytes) {
  link_->send(bytes);
}

std::string TcpConnection::read(std::size_t atMost) {
  return link_->read(atMost);
}

}  // namespace platform
