#pragma once

#include <cmath>
#include <string>

#include "foundation/TextForm.h"

// An average in which each new value makes the older ones count less.
class WeightedAverage {
 public:
  // Each new value multiplies the weight of all earlier ones by `mul`.
  explicit WeightedAverage(float mul, float initialVal = 0, int nTimesToSeedWithInitialVal = 0) : mul(mul) {
    for (int i = 0; i < nTimesToSeedWithInitialVal; ++i) Add(initialVal);
  }
  // The weight of a value is halved by `numIterationsToHalf` further values.
  static WeightedAverage FromNumIterationsToHalf(int numIterationsToHalf) {
    return WeightedAverage(float(std::pow(0.5, 1.0 / numIterationsToHalf)));
  }

  void Add(float v) {
    av = av * mul + v;
    control = control * mul + 1;
  }
  bool HaveAverage() const { return control > 0; }
  // NaN before the first value.
  float Average() const { return av / control; }
  void Reset() { av = control = 0; }

  std::string ToString() const {
    return "[av:" + (HaveAverage() ? TextForm(Average()) : "NA") + ", mul:" + TextForm(mul) + "]";
  }

 private:
  float av = 0;
  float mul;
  float control = 0;
};
