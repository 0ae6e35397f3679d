#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <functional>
#include <list>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

namespace tests {

// The server's end of one connection. Its calls block, and return early when the server ends.
class Peer {
 public:
  explicit Peer(int socket) : socket_(socket) {}
  std::string read();                  // what comes next; nothing once the client has gone
  bool write(std::string_view bytes);  // false if he has gone
  void hangUp();
  void pause(std::chrono::milliseconds time);
  int socket() const { return socket_; }

 private:
  friend class TcpServer;
  const int socket_;
  std::mutex guard_;
  std::condition_variable ending_;
  bool ended_ = false;
  std::atomic<bool> served_ = false;
  std::thread thread_;
};

// A real server on a loopback port, any free one unless it is named. Each connection is served in
// its own thread, and closed when `serve` returns.
class TcpServer {
 public:
  explicit TcpServer(std::function<void(Peer&)> serve, int port = 0);
  ~TcpServer();
  int port() const { return port_; }

 private:
  void accept();
  static void end(Peer& peer);

  const std::function<void(Peer&)> serve_;
  int listener_;
  int port_;
  std::list<Peer> peers_;
  std::thread thread_;
};

struct Reply {
  std::string body{};
  int status = 200;
  std::string headers{};                       // further lines, each with its "\r\n"
  std::chrono::milliseconds delay{0};          // before the first byte
  std::size_t breakAfter = std::string::npos;  // hangs up after so many bytes of the body
};

// Answers each HTTP request with what the function makes of its raw bytes. The function runs in the
// server's threads.
class HttpServer {
 public:
  explicit HttpServer(std::function<Reply(const std::string& request)> answer, int port = 0);

  int port() const { return server_.port(); }
  std::string address(const std::string& path = "/") const;
  std::vector<std::string> requests() const;  // all so far, byte for byte

 private:
  void serve(Peer& peer);

  const std::function<Reply(const std::string&)> answer_;
  mutable std::mutex guard_;
  std::vector<std::string> requests_;
  TcpServer server_;
};

}  // namespace tests
