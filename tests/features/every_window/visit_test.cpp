#include "support/play/visit.h"

#include <gtest/gtest.h>

#include "app/client.h"
#include "support/recording_painter.h"

void PrintTo(const Visit& visit, std::ostream* out) {
  *out << visit.title();
}

namespace {

using VisitTest = testing::TestWithParam<Visit>;

// A missing picture, letter or id, a reply that breaks off and a command that the practice server
// doesn't know all fail by their lines in the log.
TEST_P(VisitTest, ShowsWithoutALineInTheLog) {
  const Visit& visit = GetParam();
  Play play;
  EXPECT_NO_THROW({
    visit.arrive(play);
    visit.reach(play);
    visit.stay(play);
    RecordingPainter().record(play.client().stage);
    play.goHome();
  });
  EXPECT_EQ(play.logged(), "");
}

INSTANTIATE_TEST_SUITE_P(Every, VisitTest, testing::ValuesIn(Visit::all()),
                         [](const auto& visit) { return visit.param.title(); });

}  // namespace
