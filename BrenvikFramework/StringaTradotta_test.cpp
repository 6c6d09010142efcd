#include "BrenvikFramework/StringaTradotta.h"

#include <gtest/gtest.h>

TEST(StringaTradotta, FrenchMarksStayWithTheirWord) {
  constexpr StringaTradotta QUESTION{.english = "Ready ?", .french = "Prêt ? Oui !", .lingua = "fr"};
  EXPECT_EQ(QUESTION.GetStringaTradotta(), "Prêt\u00A0? Oui\u00A0!");
  StringaTradotta english = QUESTION;
  english.lingua = "en";
  EXPECT_EQ(english.GetStringaTradotta(), "Ready ?");
}
