/*
 * Opens each list twice in one session, first with a refusal and then with an empty list as the
 * reply, and looks for the sentence that says there is nobody. The sentence may appear only the
 * second time.
 */
#include "support/played_fixture.h"

namespace {

// A list says that there is nobody only where the server has said so, and not after a refusal.
struct EmptyList {
  const char *window, *command;
  const char* nobody;  // what it says then
  const char* empty;   // the reply that says so
  std::function<void(Play&)> open{};
};
void PrintTo(const EmptyList& list, std::ostream* out) {
  *out << list.window << " " << list.command;
}

std::function<void(Play&)> theLogOf(std::string page, std::string button) {
  return [=](Play& play) {
    play.open(page);
    play.tap(page, button);
  };
}

// One window can serve two commands, which is why a row is described by both.
const EmptyList EMPTY_LISTS[] = {
    {"friendQV", "fd_list", "只欠知己", R"({"ret":0,"list":[]})"},
    {"myfriend", "fd_list", "尚无好友可邀", R"({"ret":0,"list":[]})"},
    {"qiuzuxinxi", "zd_applylist", "眼下无人求组", R"({"ret":0,"list":""})"},
    {"qvjingjirizhiwin", "s_rodeo_log", "尚无人前来挑战", R"({"ret":0,"log":[]})",
     theLogOf("jingjiWin", "button_rizhi")},
    {"qvjingjirizhiwin", "z_jsrh_deklog", "尚无人前来挑战", R"({"ret":0,"log":[]})",
     theLogOf("qvjiangshanruhuawin", "rizhi_btn")},
};

struct EmptyListTest : PlayedFixture, testing::WithParamInterface<EmptyList> {
  bool saysThatThereIsNobody(const std::string& reply) {
    const EmptyList& list = GetParam();
    // The reply must be set before the window opens and sends its command.
    answerNext(list.command, reply);
    list.open ? list.open(*this) : open(list.window);
    const bool says = text(list.window).find(list.nobody) != std::string::npos;
    // Going home closes the list, so the next call has to ask the server again.
    goHome();
    return says;
  }
};

TEST_P(EmptyListTest, SaysSoOnlyIfTheServerDoes) {
  enter({.player = "newcomer"});
  // The refusal comes first, so that no earlier empty list can account for the sentence.
  EXPECT_FALSE(saysThatThereIsNobody(R"({"ret":1})"));
  EXPECT_TRUE(saysThatThereIsNobody(GetParam().empty));
}

INSTANTIATE_TEST_SUITE_P(Every, EmptyListTest, testing::ValuesIn(EMPTY_LISTS));

}  // namespace
