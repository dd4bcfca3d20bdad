// Lengths that the estimation specification gives to a bar: anchorage, lap, hook. All in millimetres.
#pragma once
#include "common/records/spec.h"

// `hook`: above 0, the bar ends in one. `slab`: 1, a bottom bar of a slab. `group`: 0 to 4.
double EvaluateLengthSpec(const EstimationSpec& spec, LengthSpec length, int d, int fc, int hook, int slab, int group);
double AnchorageLengthForSymbol(const EstimationSpec& spec, int symbol, int d, int fc, int hook, int slab, int group);
double HookLengthForClass(const EstimationSpec& spec, int bend, int d, int group);   // 1 to 3: 90, 135, 180 degrees
double HookLengthForAngle(const EstimationSpec& spec, int angle, int d, int group);  // in degrees
double RoundTo10(double a, double b);                                                // a * b to tens of millimetres
double RoundUpToHalf(double x);

// Sizes of bars by number. 0: none.
int DiameterToSizeIndex(int diameter);  // D10 to D51: 1 to 12
int NominalDiameterOfIndex(int index);
int FindDiameterIndex(int d, int group, const EstimationSpec& spec);              // 1 to 12, in the list of the group
int FindHighStrengthDiameterIndex(int d, int group, const EstimationSpec& spec);  // 21 and up
