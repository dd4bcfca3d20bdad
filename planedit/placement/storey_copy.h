// The members of one storey are copied into others, with their build-out, and fitted to the sections and the supports there
#pragma once
#include "planedit/placement/project.h"

namespace plan {

class StoreyCopy {
 public:
  StoreyCopy(const Project& project, int kinds) : source_(project.state.now), from_(project.state.currentStorey), kinds_(kinds) {}  // of the current storey, which is saved

  bool Into(Project& project, PlanHost& host, int storey);  // false: told, and its file is as before

 private:
  template <class Row>
  bool CopyMembers(Project& project, PlanHost& host, const MemberTable<Row>& from, MemberTable<Row>& to);

  const StoreyTables source_;
  const int from_, kinds_;
};

}  // namespace plan
