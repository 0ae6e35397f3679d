#include "core/public_data.h"
#include "features/login/panel.h"
#include "support/play/visit.h"

namespace {

void openAnnouncement(Play& play) {
  core::PublicData::getInstance().noticeinfo = "新服今日开启，诚邀各位将军共襄盛举。";
  play.open("qvgonggaowin");
}

const Visits loginVisits{{
    {.window = "loginalert", .data = login::Message{.msg = "服务器正在维护，请稍后再来。"}},
    {.window = "qvgonggaowin", .open = openAnnouncement},
}};

}  // namespace
