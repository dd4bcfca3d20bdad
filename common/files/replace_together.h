// Several files of a folder get their new content together: all of them or none, however the program ends
#pragma once
#include <span>
#include <string>
#include <string_view>

#include "common/files/record_files.h"

std::string WorkName(std::string_view name);  // beside "u-c.dat" its new content is written: "u-c.tmp"

enum class Replacing { Done, Undone, Open };                                   // Open: neither could be; the next program that asks goes on
Replacing ReplaceTogether(Folder folder, std::span<const std::string> names);  // each has its work file
// What a killed program left; Done: nothing. A journal that is cut, or names files elsewhere, is told and put aside.
Replacing FinishReplacing(Folder folder, Owner owner = {});
void RemoveWorkFiles(Folder folder, std::span<const std::string> names);  // when they are not to replace anything
