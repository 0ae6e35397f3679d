/*
 * Looks up the channel and the edition in their tables by the codes in PublicData. Nothing is
 * cached, so a changed code shows at the next call.
 */
#include "channel/channels.h"

#include <algorithm>

#include "core/public_data.h"

namespace channel {
namespace {

template <class Row, std::size_t COUNT>
const Row* rowOf(const Row (&table)[COUNT], std::string_view code) {
  const Row* row = std::ranges::find(table, code, &Row::code);
  return row == std::end(table) ? nullptr : row;
}

}  // namespace

const Channel* thisChannel() {
  return rowOf(CHANNELS, core::PublicData::getInstance().Loginplatform);
}

const Edition* thisEdition() {
  return rowOf(EDITIONS, core::PublicData::getInstance().sifuform);
}

// Both codes must match: "yijie" on another login platform doesn't count.
bool isYijie() {
  const core::PublicData& build = core::PublicData::getInstance();
  return build.Loginplatform == "za3" && build.sifuform == "yijie";
}

}  // namespace channel
