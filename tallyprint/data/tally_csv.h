// The tally category by category and storey by storey as buibetu.csv, for a spreadsheet
#pragma once
#include "tallyprint/data/session.h"

bool WriteTallyCsv(Owner owner, const Session& session,
                   bool withLoss);  // into the current folder. false: the old file stays, which was told unless another take-off has begun
bool ExporterInstalled();
void StartSpreadsheetExporter();  // with that file; only after it was written
