/*
 * Runs real TCP and HTTP servers inside the test process. One thread accepts connections and gives
 * each a thread of its own; the HTTP layer cuts the incoming bytes into requests, notes them and
 * writes the replies. The end goes in a fixed order: the accepting thread is joined first, so that
 * the list of peers stands still while their threads are woken and joined.
 */
#include "support/server.h"

#include <arpa/inet.h>
#include <cstdlib>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

namespace tests {

std::string Peer::read() {
  std::string bytes(65536, '\0');
  const ssize_t size = ::recv(socket_, bytes.data(), bytes.size(), 0);
  bytes.resize(size > 0 ? size : 0);
  return bytes;
}

bool Peer::write(std::string_view bytes) {
  while (!bytes.empty()) {
    // Without MSG_NOSIGNAL a client that has gone would raise SIGPIPE and end the whole test run.
    const ssize_t size = ::send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    if (size <= 0) return false;
    bytes.remove_prefix(size);
  }
  return true;
}

void Peer::hangUp() {
  ::shutdown(socket_, SHUT_RDWR);
}

void Peer::pause(std::chrono::milliseconds time) {
  std::unique_lock lock(guard_);
  ending_.wait_for(lock, time, [&] { return ended_; });
}

TcpServer::TcpServer(std::function<void(Peer&)> serve, int port)
    : serve_(std::move(serve)), listener_(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  address.sin_port = htons(static_cast<std::uint16_t>(port));
  socklen_t size = sizeof address;
  auto* where = reinterpret_cast<sockaddr*>(&address);
  const int again = 1;  // also while connections of an earlier run are still fading away
  ::setsockopt(listener_, SOL_SOCKET, SO_REUSEADDR, &again, sizeof again);
  if (::bind(listener_, where, size) || ::listen(listener_, 128) ||
      ::getsockname(listener_, where, &size)) {
    ::close(listener_);
    throw std::runtime_error("port " + std::to_string(port) + " is taken");
  }
  port_ = ntohs(address.sin_port);
  thread_ = std::thread([this] { accept(); });
}

TcpServer::~TcpServer() {
  ::shutdown(listener_, SHUT_RDWR);
  thread_.join();
  ::close(listener_);
  for (Peer& peer : peers_) end(peer);
}

void TcpServer::end(Peer& peer) {
  {
    // Set under the lock, or a pause() that has just checked the flag but doesn't sleep yet would
    // miss the notice and wait out its time.
    const std::lock_guard lock(peer.guard_);
    peer.ended_ = true;
  }
  peer.ending_.notify_all();
  peer.hangUp();
  peer.thread_.join();
  ::close(peer.socket_);
}

void TcpServer::accept() {
  for (int socket; (socket = ::accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;) {
    peers_.remove_if([](Peer& peer) {
      // One reading decides both steps: with two, a peer could be removed while its thread is
      // still joinable, which ends the program.
      const bool served = peer.served_;  // a connection may end at any moment
      if (served) end(peer);
      return served;
    });
    // A list keeps its elements in place, so the thread's reference stays good while others come
    // and go.
    Peer& peer = peers_.emplace_back(socket);
    peer.thread_ = std::thread([this, &peer] {
      serve_(peer);
      peer.hangUp();
      peer.served_ = true;
    });
  }
}

// server_ is declared last: its threads start when the other members exist, and are joined before
// those go.
HttpServer::HttpServer(std::function<Reply(const std::string&)> answer, int port)
    : answer_(std::move(answer)), server_([this](Peer& peer) { serve(peer); }, port) {}

std::string HttpServer::address(const std::string& path) const {
  return "http://127.0.0.1:" + std::to_string(server_.port()) + path;
}

std::vector<std::string> HttpServer::requests() const {
  const std::lock_guard lock(guard_);
  return requests_;
}

void HttpServer::serve(Peer& peer) {
  std::string bytes;
  const auto readTo = [&](std::size_t size) {
    while (bytes.size() < size) {
      const std::string more = peer.read();
      if (more.empty()) return false;
      bytes += more;
    }
    return true;
  };
  while (true) {
    std::size_t end;
    while ((end = bytes.find("\r\n\r\n")) == std::string::npos)
      if (!readTo(bytes.size() + 1)) return;
    end += 4;
    // Looks in the head alone, so that a body with these words can't mislead it. A head of 80
    // bytes that announces 5 gives an end of 85.
    const std::size_t length = bytes.substr(0, end).find("Content-Length: ");
    if (length != std::string::npos) end += std::strtoul(&bytes[length + 16], nullptr, 10);
    if (!readTo(end)) return;
    const std::string request = bytes.substr(0, end);
    // What is left begins the next request on this connection.
    bytes.erase(0, end);
    {
      const std::lock_guard lock(guard_);
      requests_.push_back(request);
    }
    const Reply reply = answer_(request);
    peer.pause(reply.delay);
    peer.write("HTTP/1.1 " + std::to_string(reply.status) + " Answer\r\nContent-Length: " +
               std::to_string(reply.body.size()) + "\r\n" + reply.headers + "\r\n");
    peer.write(std::string_view(reply.body).substr(0, reply.breakAfter));
    if (reply.breakAfter < reply.body.size()) return;
  }
}

}  // namespace tests
