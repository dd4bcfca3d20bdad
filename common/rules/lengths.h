// Lengths that the estimation specification gives to a bar: anchorage, lap, hook. All in millimetres.
#pragma once
#include "common/records/spec.h"

struct BarInConcrete {
  int diameter = 0;
  int strength = 0;     // of the concrete
  int group = 0;        // of the bar, 0 to 4
  bool hooked = false;  // it ends in a hook
  bool inSlab = false;  // bottom bars have rules of their own there
};
double EvaluateLengthSpec(const EstimationSpec& spec, LengthSpec length, const BarInConcrete& bar);
double AnchorageLengthForSymbol(const EstimationSpec& spec, int symbol, const BarInConcrete& bar);
double HookLengthForClass(const EstimationSpec& spec, int bend, int d, int group);   // 1 to 3: 90, 135, 180 degrees
double HookLengthForAngle(const EstimationSpec& spec, int angle, int d, int group);  // in degrees
double RoundTo10(double a, double b);                                                // a * b to tens of millimetres
double RoundUpToHalf(double x);

// Sizes of bars by number. 0: none.
int DiameterToSizeIndex(int diameter);  // D10 to D51: 1 to 12
int NominalDiameterOfIndex(int index);
int FindDiameterIndex(int d, int group, const EstimationSpec& spec);              // 1 to 12, in the list of the group
int FindHighStrengthDiameterIndex(int d, int group, const EstimationSpec& spec);  // 21 and up
