/*
 * Keeps a TCP connection to the message server and passes its messages on at a steady pace. News
 * from the connection only updates the state and tells listeners; a timer tick does the reading,
 * fills msgpool_ through the packet buffer and delivers one message. The same tick connects again
 * after a loss and sends the text that waited for the connection.
 */
#include "net/socket_client.h"

#include <utility>

#include "core/events.h"
#include "core/game.h"
#include "core/public_data.h"
#include "net/logger.h"

namespace net {
namespace {

constexpr platform::Duration TICK = std::chrono::seconds{1};
constexpr std::size_t CHUNK = 65536;
// One message is delivered a tick, so at 500 reading pauses, and at 499 it goes on.
constexpr std::size_t MOST_WAITING = 500;  // queued messages at which reading pauses

SocketData messageServer() {
  const auto& settings = core::PublicData::getInstance();
  return {settings.msg_server_ip, settings.msg_server_port};
}

}  // namespace

bool SocketData::equals(const SocketData& other) const {
  return name == other.name && host == other.host && port == other.port;
}

SocketClient::SocketClient(platform::Network& network, platform::Timers& timers,
                           std::function<std::optional<Player>()> player)
    : network_(network),
      player_(std::move(player)),
      data_(messageServer()),
      timer_(timers, TICK, [this] { timerhandler(); }),
      callbacks_(timers) {}

bool SocketClient::isActive() const {
  return connection_ && connection_->state() == platform::TcpState::Open;
}

void SocketClient::connect(const SocketData& target) {
  if (connected(target)) return;
  disconnect();
  // Set before the player is asked for, so data() names the target even if no connection is made.
  data_ = target;
  const std::optional<Player> player = player_();
  if (!player) return;
  connection_.emplace(network_, data_.host, data_.port, [this] { hearNews(); });
  connection_->send("login," + core::Game::getInstance().serverid + "," + player->sid + "," +
                    player->name);
}

// Complete messages that have arrived are still delivered; a partly received one is dropped.
void SocketClient::disconnect() {
  callbacks_.dispose();
  // Must come before the buffer and the connection are dropped. What it adds to msgpool_ is
  // delivered by ticks once a connection is open again.
  if (isActive()) receive();
  packets_.clear();
  connection_.reset();
  opened_ = false;
}

void SocketClient::clearSocket() {
  timer_.stop();
  disconnect();
  msgpool_.clear();
}

void SocketClient::timestop() {
  timer_.stop();
  // Allows one new attempt by the timer after timestart().
  is_reconnect_ = false;
  if (isActive()) disconnect();
}

void SocketClient::sendmsg(const std::string& text) {
  if (isActive()) return connection_->send(text);
  timer_.stop();
  connect(messageServer());
  // Sent by the first tick that finds the connection open.
  backfirstmsg_ = text;
  timer_.start();
}

void SocketClient::hearNews() {
  if (!isActive()) {
    // Tells a connection that was lost from one that never opened.
    const bool stood = std::exchange(opened_, false);
    if (stood)
      Logger::debug("socket close", data_.toString(), "messageSize:", callbacks_.size());
    else
      Logger::debug("socket io error", data_.host, data_.port, data_.toString());
    callbacks_.dispose();
    return notified(stood ? CLOSE : IO_ERROR);
  }
  // The first news of an open connection is its opening; later news means data.
  if (!std::exchange(opened_, true)) return notified(CONNECT);
  if (!std::exchange(is_start_, true)) timer_.start();  // polling starts with the first message
}

void SocketClient::timerhandler() {
  if (!isActive()) {
    // Only the first tick without an open connection connects; the flag then stays set until
    // timestop().
    if (!std::exchange(is_reconnect_, true)) connect(messageServer());
    return;
  }
  if (!backfirstmsg_.empty()) connection_->send(std::exchange(backfirstmsg_, {}));
  if (msgpool_.size() < MOST_WAITING) receive();
  if (!msgpool_.empty()) deliver();
}

void SocketClient::receive() {
  packets_.append(connection_->read(CHUNK));
  for (core::Fields& message : packets_.getPackets()) msgpool_.push_back(std::move(message));
}

void SocketClient::deliver() {
  const core::Fields message = std::move(msgpool_.front());
  // Taken off the queue before the event, so a listener may call clearSocket() without destroying
  // the message.
  msgpool_.pop_front();
  if (!message.json("msg").is_string()) return;
  const std::string text = message.text("msg");
  const double kind = core::toReal(core::split(text, '|').front());
  // The kind stands before the first '|': "110|x" is dropped here, and "2|x" is sent on.
  if (kind != 1 && kind != 110) core::send(core::OSTREL_MESSAGE, message);
}

void SocketClient::addCallback(const std::string& name, CallHandler handler,
                               const platform::Json& module) {
  callbacks_.addCallback(name, std::move(handler));
  modules_.addCallMod(name, module);
}

void SocketClient::removeCallback(const std::string& name, const CallHandler& handler) {
  callbacks_.removeCallback(name, handler);
}

void SocketClient::call(std::int32_t command, const BaseModel& model) {
  if (!isActive()) return;
  const std::string payload = ByteArrayUtils::convertObjectToByteArray(model);
  // The length leaves out the 8 bytes before the payload: 10 bytes of payload make a frame of 18.
  const std::string frame = ByteArrayUtils::littleEndian(command, 4) +
                            ByteArrayUtils::littleEndian(payload.size(), 4) + payload;
  connection_->send(frame);
  // Counts these frames only, not the texts, and wraps round at 32 bits.
  writeBytes_ += static_cast<std::uint32_t>(frame.size());
}

}  // namespace net
