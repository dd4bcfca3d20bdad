// A file of results whole in memory
#pragma once
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "common/files/record_files.h"

// `room`: where its bytes go, which may be fewer. false: missing or unreadable, which was told.
bool LoadWhole(Owner owner, Folder folder, const std::string& name, const std::function<std::span<std::byte>(std::size_t bytes)>& room);
void TellReadError(Owner owner, const std::string& name);

template <class R>
std::optional<std::vector<R>> LoadRecords(Owner owner, Folder folder, const std::string& name) {
  std::vector<R> records;
  const bool loaded = LoadWhole(owner, folder, name, [&](std::size_t bytes) {
    records.resize(bytes / sizeof(R));
    return std::as_writable_bytes(std::span(records));
  });
  return loaded ? std::optional(std::move(records)) : std::nullopt;
}
template <class R>
bool LoadRecord(Owner owner, Folder folder, const std::string& name, R& record) {  // of a shorter file the rest stays
  return LoadWhole(owner, folder, name, [&](std::size_t) { return std::as_writable_bytes(std::span(&record, 1)); });
}
