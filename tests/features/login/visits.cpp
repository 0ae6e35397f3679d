/*
 * Lists the login windows to be shown with sample texts: a login alert and the announcement in a
 * short and an overlong form. announcing() puts its text into the shared notice before it opens
 * the window, because that is where the announcement finds its words. The long text appears twice,
 * once at its top and once scrolled to its end.
 */
#include "core/public_data.h"
#include "features/login/panel.h"
#include "support/play/visit.h"

namespace {

std::function<void(Play&)> announcing(std::string words) {
  // The closure keeps its own copy of the text, as it runs long after announcing() has returned.
  return [words = std::move(words)](Play& play) {
    core::PublicData::getInstance().noticeinfo = words;
    play.open("qvgonggaowin");
  };
}

std::string section(const std::string& heading, const std::string& words) {
  return "<font color='#8e2016' size='50' face='title'>" + heading + "</font><br>" + words + "<br>";
}

// Has to stand before the table below: objects in one source file are initialised in order, and
// the table copies this text while it is being built.
const std::string THE_LONGEST =
    section("致天下英雄书", "汉室倾颓，群雄并起。愿主公广纳贤才，厉兵秣马，建不世之功。<br>") +
    section("今晨维护", "卯时至辰时，各区暂闭城门，整修营寨。城门重开之后，主公可照常领兵。<br>") +
    section("营中新制",
            "一、关卡、矿洞之战报，可在战场重看。<br>二、好友来信，十五日内不删。<br>"
            "三、军团仓库增设二十格。<br>") +
    section("市集换货", "声望商店每日卯时换货，售罄不补。<br>") +
    section("维护补偿", "银币五万、加速令三枚，已由驿使送到各位主公帐下，请于三日内领取。");

const Visits loginVisits{{
    {.window = "loginalert", .data = login::Message{.msg = "服务器正在维护，请稍后再来。"}},
    {.window = "qvgonggaowin", .open = announcing("新服今日开启，诚邀各位将军共襄盛举。")},
    {.window = "qvgonggaowin", .name = "long", .open = announcing(THE_LONGEST)},
    {.window = "qvgonggaowin",
     .name = "long_end",
     .open = announcing(THE_LONGEST),
     .then = [](Play& play) { play.scroll("qvgonggaowin", 2000); }},
}};

}  // namespace
