// What a take-off was made of (d-dia.dat): its results belong to it
#pragma once
#include "common/records/results.h"

struct TakeoffMarkRecord {
  CountedDiametersRecord counted;
  I32 storeys;  // with the foundation storey; 0: an older version noted neither these nor the plan
  U32 plan;     // a number that tells the members, their sections and the grid; 0: none
};
static_assert(Image<TakeoffMarkRecord, 348> && offsetof(TakeoffMarkRecord, storeys) == 340);
