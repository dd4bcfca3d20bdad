// Lengths that the specification gives to a bar: anchorage, lap, hook. All in millimetres.
#pragma once
#include "common/records/spec.h"

double EvaluateLengthSpec(const EstimationSpec& spec, int lengthSpec, int d, int fc, int hook, int slab, int group);
double AnchorageLengthForSymbol(const EstimationSpec& spec, int symbol, int d, int fc, int hook, int slab, int group);
double HookLengthForClass(const EstimationSpec& spec, int bend, int d, int group);
double HookLengthForAngle(const EstimationSpec& spec, int angle, int d, int group);
double RoundTo10(double a, double b);  // a * b to tens of millimetres
double RoundUpToHalf(double x);
int FindDiameterIndex(int d, int group, const EstimationSpec& spec);
int FindHighStrengthDiameterIndex(int d, int group, const EstimationSpec& spec);
