#include "platform/network_watch.h"

#ifdef __linux__
#include <linux/rtnetlink.h>
#include <sys/socket.h>
#include <unistd.h>
#endif

namespace platform {
namespace {

// A socket to which the system reports every change of an address; -1 where it doesn't.
int openNews() {
#ifdef __linux__
  const int socket = ::socket(AF_NETLINK, SOCK_RAW | SOCK_CLOEXEC | SOCK_NONBLOCK, NETLINK_ROUTE);
  sockaddr_nl changes{};
  changes.nl_family = AF_NETLINK;
  changes.nl_groups = RTMGRP_IPV4_IFADDR | RTMGRP_IPV6_IFADDR;
  if (socket < 0 ||
      ::bind(socket, reinterpret_cast<const sockaddr*>(&changes), sizeof changes) == 0)
    return socket;
  ::close(socket);
#endif
  return -1;
}

}  // namespace

NetworkWatch::NetworkWatch(Timers& timers, std::function<void()> changed)
    : news_(openNews()),
      look_(timers, std::chrono::seconds{1}, [this, changed = std::move(changed)] {
        if (hasNews()) changed();
      }) {
  if (news_ >= 0) look_.start();
}

NetworkWatch::~NetworkWatch() {
#ifdef __linux__
  if (news_ >= 0) ::close(news_);
#endif
}

// Also takes the reports away: what has changed doesn't matter.
bool NetworkWatch::hasNews() const {
  bool any = false;
#ifdef __linux__
  char report[4096];
  while (::recv(news_, report, sizeof report, 0) > 0) any = true;
#endif
  return any;
}

}  // namespace platform
