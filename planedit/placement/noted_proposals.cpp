#include "planedit/placement/noted_proposals.h"

namespace plan {

namespace {

template <class R>
std::vector<R> ReadAll(const PlanState& state, const char* name) {
  platform::File file = platform::File::ReadOnly(PathOf(state.folder, name));
  std::vector<R> records(static_cast<std::size_t>(file.Size()) / sizeof(R));
  file.Read(0, std::as_writable_bytes(std::span(records)));
  return records;
}

bool Store(Owner owner, const PlanState& state, const std::vector<ProposalsRecord>& noted) {
  const std::string name = PathOf(state.folder, kProposalsFile);
  if (platform::Replace(name, std::as_bytes(std::span(noted)))) return true;
  ShowFileError(owner, name, FileFault::Write);
  return false;
}

}  // namespace

std::vector<ProposalsRecord> NotedProposals(const PlanState& state) {
  if (platform::Exists(PathOf(state.folder, kProposalsFile))) return ReadAll<ProposalsRecord>(state, kProposalsFile);
  std::vector<ProposalsRecord> noted;
  for (const CrossingBars& bars : ReadAll<CrossingBars>(state, "crossing.bar")) {  // once only these followed
    noted.push_back(ProposalsOf(state));
    noted.back().rules.crossing = bars;
  }
  return noted;
}

bool NoteProposals(Owner owner, const PlanState& state) {
  std::vector<ProposalsRecord> noted = NotedProposals(state);
  const ProposalsRecord now = ProposalsOf(state);
  if (std::ranges::find(noted, now) != noted.end()) return true;
  noted.push_back(now);
  return Store(owner, state, noted);
}

bool RenewProposals(Owner owner, const PlanState& state) { return Store(owner, state, {ProposalsOf(state)}); }

}  // namespace plan
