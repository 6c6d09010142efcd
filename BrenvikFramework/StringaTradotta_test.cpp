/*
 * Checks that French marks and quotation marks get no-break spaces, and that an English text keeps
 * its plain space.
 */
#include "BrenvikFramework/StringaTradotta.h"

#include <gtest/gtest.h>

TEST(StringaTradotta, FrenchMarksStayWithTheirWord) {
  StringaTradotta question{"Ready ?", "Bereit?", "« Prêt » ? Oui !", "Sì?", "¿Sí?", "Sim?"};
  question.lingua = "fr";
  EXPECT_EQ(question.GetStringaTradotta(), "«\u00A0Prêt\u00A0»\u00A0? Oui\u00A0!");
  question.lingua = "en";
  EXPECT_EQ(question.GetStringaTradotta(), "Ready ?");
}
