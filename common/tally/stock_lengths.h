// Bars that are cut from stock lengths of half metres
#pragma once
#include <optional>

#include "common/records/buildout.h"
#include "common/records/settings.h"
#include "common/records/spec.h"

int LongBarColumn(const TakeoffOptions& options);  // from this diameter on, 1 to 12; 0: no stock lengths

// What a diameter, 0 to 11, loses in cutting, in 0.1 %. None: its stock lengths are counted whole
std::optional<int> LossRateOf(const EstimationSpec& spec, int group, int diameter, int longBarColumn);

// Metres of bars of a build-out line, as its list shows them and the tally counts them
double BuildoutBarMetres(const BuildoutLineRecord& line, int longBarColumn);
