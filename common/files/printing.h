// Reports come from many files, one after the other: while they are printed, nothing begins that would change these
#pragma once
#include "platform/file.h"

platform::File BeginPrinting();  // printed until it is closed, or the program has ended
bool ReportsArePrinted();
