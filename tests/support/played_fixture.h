#pragma once

#include <gtest/gtest.h>

#include "support/play/agreement.h"
#include "support/play/play.h"

// Plays by taps against the practice server. A line in the log fails the test, unless the test has
// taken it with `logged`.
//
//   TEST_F(PlayedFixture, TheVeteranBuysATry) {
//     enter();
//     tap("bar", "btFight");
//     ...
//     expectToAgreeWithTheServer();
//   }
struct PlayedFixture : testing::Test, Play {
  ~PlayedFixture() override { EXPECT_EQ(logged(), ""); }

  // `except` names what the client is not meant to know: {"general 601 lucky", "attribute"}.
  void expectToAgreeWithTheServer(const std::vector<std::string>& except = {}) {
    const std::string differences = lastingDifferences(*this, except);
    EXPECT_TRUE(differences.empty()) << differences;
  }

  // Now, and once he has entered the game anew.
  void expectToAgreeAlsoAtTheNextEntry(const Arrival& arrival = {}) {
    expectToAgreeWithTheServer();
    enterAgain(arrival);
    expectToAgreeWithTheServer();
  }
};
