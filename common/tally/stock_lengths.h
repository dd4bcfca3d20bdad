// Bars that are cut from stock lengths of half metres
#pragma once
#include "common/records/buildout.h"
#include "common/records/settings.h"

int LongBarColumn(const TakeoffOptions& options);  // from this diameter on, 1 to 12; 0: no stock lengths

// Metres of bars of a build-out line, as its list shows them and the tally counts them
double BuildoutBarMetres(const BuildoutLineRecord& line, int longBarColumn);
