// The tally category by category and storey by storey as buibetu.csv, for a spreadsheet
#pragma once
#include "tallyprint/data/session.h"

bool WriteTallyCsv(Owner owner, const Session& session, bool withLoss);  // into the current folder. false: told, the old file stays
bool ExporterInstalled();
void StartSpreadsheetExporter();  // with that file; only after it was written
