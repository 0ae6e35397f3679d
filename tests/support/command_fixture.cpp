#include "support/command_fixture.h"

CommandFixture::CommandFixture() : centres(std::bind_front(&CommandFixture::take, this)) {
  toasted_ = bus.addEventListener(core::TOP_TIP_ALERT, [this](const core::Toast& toast) {
    toasts_ += std::to_string(int(toast.colortype)) + " " + toast.info_msg + "|";
  });
}

CommandFixture::~CommandFixture() {
  leave();
}

// Like the real channel, it drops a command while the same one waits. An urgent one waits like any
// other.
bool CommandFixture::take(const std::string& query, net::ReplyHandler handler,
                          std::function<bool()> mayLeave, bool /*urgent*/) {
  const bool waits = std::ranges::count(waiting_, query, &Waiting::query) > 0;
  if (dropsCommands || waits) return false;
  waiting_.push_back({query, std::move(handler), std::move(mayLeave)});
  return true;
}

std::string CommandFixture::commands() const {
  constexpr std::string_view USUAL = "type=3000&ac=";
  std::string all;
  for (const auto& [query, handler, mayLeave] : waiting_)
    all += query.substr(query.starts_with(USUAL) ? USUAL.size() : 0) + " ";
  return all;
}

void CommandFixture::answer(std::string_view json) {
  ASSERT_FALSE(waiting_.empty()) << "no command awaits " << json;
  net::Reply reply(platform::Json::parse(json));
  reply.result = !reply.has("errorNum");
  const net::ReplyHandler handler = std::move(waiting_.front().handler);
  waiting_.pop_front();
  platform::attempt(handler, reply);
  letNextLeave();
}

// Like the real channel, it asks each command when its turn has come.
void CommandFixture::letNextLeave() {
  while (!waiting_.empty() && waiting_.front().mayLeave && !waiting_.front().mayLeave()) {
    const net::ReplyHandler handler = std::move(waiting_.front().handler);
    waiting_.pop_front();
    net::Reply reply;
    reply.unsent = true;
    platform::attempt(handler, reply);
  }
}
