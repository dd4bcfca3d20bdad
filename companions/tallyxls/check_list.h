// The quantities of a take-off by storey and member, for the estimator to look over in a spreadsheet
#pragma once
#include <map>
#include <span>
#include <string>

#include "common/records/key_plan.h"
#include "common/records/results.h"

class CheckList {
 public:
  void Read(const DetailPageMap& map, int slots, std::span<const TakeoffDetailRecord> details);  // one volume after the other
  bool Empty() const { return lines_.empty(); }
  std::string Table(const KeyPlan& plan) const;  // comma-separated, as spreadsheets read it

 private:
  struct Member {
    int storey, category;  // その他 comes last
    std::string symbol;
    auto operator<=>(const Member&) const = default;
  };
  struct Line {
    int places = 0;
    double concrete = 0, formwork = 0;
  };
  std::map<Member, Line> lines_;
  Member member_ = {};  // the heading and the member that hold for the next line, also on another page
};
