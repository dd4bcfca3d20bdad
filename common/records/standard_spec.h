// Ordinary values of an estimation specification, for new projects and for what older data lack
#pragma once
#include "common/records/spec.h"

EstimationSpec StandardSpec();
void SetStandardGrades(EstimationSpec& spec);   // names of the steel grades and their hook factors
void SetStandardSplices(EstimationSpec& spec);  // with the anchor plates
