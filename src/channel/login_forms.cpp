/*
 * Builds the two forms of a channel's login from the tables in channels.h and the token in
 * PublicData. checkForm() and loginForm() choose what is special to each, and formOf() puts it
 * around the token's named parts.
 */
#include "channel/login_forms.h"

#include "channel/channels.h"
#include "core/convert.h"
#include "core/game.h"
#include "core/public_data.h"

namespace channel {
namespace {

// Builds the members that both forms share. `before` and `after` go around the token's parts.
net::Form formOf(const Channel& channel, const char* md, const net::Form& before,
                 const net::Form& after) {
  std::string_view sns = channel.sns.empty() ? channel.code : channel.sns;
  TokenLayout layout = channel.layout;
  if (channel.code == "za3") {
    // An edition that isn't listed falls back to the defaults of Edition: sns "za3" and the parts
    // Uid and Token.
    const Edition edition = thisEdition() ? *thisEdition() : Edition{};
    sns = edition.sns;
    layout = edition.layout;
  }
  net::Form form{{"ac", std::string(channel.ac)}, {"md", md}, {"sns", std::string(sns)}};
  form.insert(form.end(), before.begin(), before.end());
  auto parts = core::splitToKeep(core::PublicData::getInstance().platform_token, ',');
  parts.resize(layout.size());  // a part that the token lacks is sent empty
  // For "hulao" the token "a,b,c,d" gives accessToken=a, channelId=c and gamecode=d; b has no name
  // and is skipped.
  for (std::size_t at = 0; at < layout.size(); ++at)
    if (!layout[at].empty()) form.emplace_back(layout[at], parts[at]);
  form.insert(form.end(), after.begin(), after.end());
  form.emplace_back("version", core::Game::getInstance().clientVersion());
  return form;
}

}  // namespace

std::optional<net::Form> checkForm() {
  const Channel* channel = thisChannel();
  if (!channel || isYijie()) return std::nullopt;
  // For "lenove" the member "token" is "1", while the parts of the real token still follow from
  // formOf().
  const std::string token = channel->checkToken.empty()
                                ? core::PublicData::getInstance().platform_token
                                : std::string(channel->checkToken);
  return formOf(*channel, "checklogin", {{"token", token}}, {});
}

std::optional<net::Form> loginForm() {
  const Channel* channel = thisChannel();
  if (!channel) return std::nullopt;
  const core::PublicData& login = core::PublicData::getInstance();
  const core::Game& game = core::Game::getInstance();
  // The account is the whole token for "kuaiyong", empty for "yijie", and AnySDKUseInfo otherwise.
  const std::string email = channel->tokenIsAccount ? login.platform_token
                            : isYijie()             ? ""
                                                    : login.AnySDKUseInfo;
  return formOf(*channel, "login", {{"email", email}, {"ios", std::to_string(game.osIndex)}},
                {{"serverid", game.serverid}});
}

}  // namespace channel
