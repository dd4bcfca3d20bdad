#include "companions/launcher/project_dialogs.h"

#include <algorithm>

#include "common/core/number.h"
#include "common/files/damage.h"
#include "common/files/new_project.h"
#include "ui/messages.h"

using namespace ui;

namespace {

constexpr const char *kProjects = "工事", *kLibrary = "ライブラリ";  // below the folder in which the suite works
constexpr int kName = 201, kFolder = 202, kBasements = 203, kAboveGround = 204, kPenthouses = 205, kLayers = 206, kList = 301;
enum : int { kUp = 112, kDown, kEscape, kCancelButton = 2, kHintLine = 900 };
constexpr Colour kBlue = {0, 0, 191}, kRed = {255, 0, 0}, kYellow = {255, 255, 223};

// clang-format off
const KeyCommand kKeys[] = {{platform::F10, kF10}, {platform::Enter, kEnter}, {platform::Up, kUp}, {platform::Down, kDown}, {platform::Escape, kEscape}};

const Control kNewControls[] = {
    {Label,   100,          {8, 10, 56, 8}, "工事名称\tフォルダー", {0, 17}},
    {Edit,    {201, 202},   {64, 8, 264, 11}, "", {0, 17}},
    {Label,   100,          {8, 44, 56, 8}, "地下　階数\t地上　階数\t塔屋　階数\t基礎の階層", {84, 0}},
    {Edit,    {203, 206},   {52, 42, 14, 11}, "", {84, 0}},
    {Button,  kF10,          {196, 62, 62, 14}, "[F10] 登  録 "},
    {Button,  kCancelButton, {262, 62, 66, 14}, "[ESC] 取り消し"},
    {Centred, kHintLine,     {4, 82, 328, 8}},
};
const Control kOpenControls[] = {
    {Label,   100,          {8, 10, 40, 8}, "フォルダー"},
    {Edit,    kFolder,      {52, 8, 264, 11}},
    {List,    kList,        {52, 22, 264, 90}},
    {Button,  kF10,          {184, 118, 62, 14}, "[F10] 開  く "},
    {Button,  kCancelButton, {250, 118, 66, 14}, "[ESC] 取り消し"},
    {Centred, kHintLine,     {4, 138, 316, 8}},
};
// clang-format on
const Tint kTints[] = {{100, kBlue}, {kHintLine, kRed}};
const Layout kNewLayout = {"新規工事", 336, 94, kNewControls, kTints, kYellow},
             kOpenLayout = {"工事を開く", 324, 150, kOpenControls, kTints, kYellow};

const std::vector<Hint> kButtonHints = {{kF10, "※　入力データを確定します。"}, {kCancelButton, "※　入力データを取り消します。"}};
const Rules kNewRules = {
    .fields = {{kName, 65, "%s", "※　工事名称を入力して下さい。"},
               {kFolder, 200, "%s", "※　データを保存するフォルダーを入力して下さい。"},
               {kBasements, 2, "%2d", "※　地下の階数を入力して下さい。"},
               {kAboveGround, 2, "%2d", "※　地上の階数を入力して下さい。"},
               {kPenthouses, 2, "%2d", "※　塔屋の階数を入力して下さい。"},
               {kLayers, 2, "%2d", "※　基礎を配置する階層の数を入力して下さい。"}},
    .moves = {{kEnter, kLayers, kF10},
              {kEnter, {kName, kLayers}, By(+1)},
              {kUp, kF10, kLayers},
              {kUp, kCancelButton, kF10},
              {kUp, {kFolder, kLayers}, By(-1)},
              {kDown, kLayers, kF10},
              {kDown, kF10, kCancelButton},
              {kDown, {kName, kLayers}, By(+1)}},
    .hints = kButtonHints,
    .report = {},
    .takesTyped = true,
};
const Rules kOpenRules = {
    .fields = {{kFolder, 200, "%s", "※　\uE3B6\uE3B7 で選択するか、工事のフォルダーを入力して下さい。\uE3BA"}},
    .moves = {},
    .hints = kButtonHints,
    .report = {},
    .takesTyped = true,
};

std::string AsFileName(std::string name) {
  for (std::size_t at = 0; at < name.size(); ++at) {
    if (IsLeadByte(static_cast<unsigned char>(name[at])))
      ++at;  // the second byte of a character may look like one of these
    else if (std::string_view("\\/:*?\"<>|.").find(name[at]) != std::string_view::npos)
      name[at] = '_';
  }
  return name;
}

std::string FolderAbove(std::string_view folder) {
  std::size_t end = 0;
  for (std::size_t at = 0; at < folder.size(); ++at) {
    if (IsLeadByte(static_cast<unsigned char>(folder[at])))
      ++at;
    else if (folder[at] == '\\' || folder[at] == '/')
      end = at;
  }
  return std::string(folder.substr(0, end));
}

}  // namespace

bool CanBeOpened(platform::Window owner, std::string_view folder, KeyPlan& plan) {
  StoreyBlockLimits limits;
  ProjectRecord project{};
  const std::string keyPlan = PathOf(folder, "kpl.dat");
  if (!CheckFoldersAreWritable(owner, folder)) return false;
  if (!ReadKeyPlan(owner, folder, plan, limits)) {
    if (!platform::Exists(keyPlan)) ShowFileError(owner, keyPlan, FileFault::Open);
    return false;
  }
  const int version = ReadKojFile(owner, folder, project) ? ReadTakeoffVersion(owner, folder) : -1;
  if (version >= 0 && version < TakeoffOptions::kOldestVersion) {
    platform::Beep();
    platform::Box(owner, "このデータは Ver7.10 以前のデータです。\n\nデータを変更する必要があります！", "ERROR !");
  }
  return version >= TakeoffOptions::kOldestVersion;
}

// ---- both ---------------------------------------------------------------------------------------------------------

void ProjectDialog::EvCommand(int key) {
  switch (key) {
    case kF10: FlashButton(kF10); return CmOk();
    case kEnter: return EnterField();
    case kEscape: FlashButton(kCancelButton); return CmCancel();
    default: Follow(key);
  }
}

void ProjectDialog::Command(int id) {
  if (id == kF10) CmOk();
  if (id == kCancelButton) CmCancel();
}

bool ProjectDialog::Open(const std::string& folder) { return opened_ = OpenProject(Handle(), folder, kLibrary, Owner().Handle()); }
void ProjectDialog::Report() { platform::Post(Owner().Handle(), {UM_LAUNCHER_CHILD_DONE, opened_}); }

// ---- a new project ------------------------------------------------------------------------------------------------

NewProjectDialog::NewProjectDialog(Dialog& launcher) : ProjectDialog(launcher, kNewLayout, kKeys, kNewRules) {}

void NewProjectDialog::ShowSpec() {
  SetEntry(kName, "");
  SetEntry(kFolder, "");
  SetEntry(kBasements, " 0");
  SetEntry(kAboveGround, " 1");
  SetEntry(kPenthouses, " 0");
  SetEntry(kLayers, " 1");
}

bool NewProjectDialog::TakeEntry(int id, std::string& text) {
  if (id == kName && text.empty()) return Refuse(id, "工事名称を入力して下さい。");
  if (id == kFolder && text.empty()) return Refuse(id, "フォルダーを入力して下さい。");
  if (id < kBasements) return true;
  const int least = id == kAboveGround || id == kLayers ? 1 : 0, count = Number(text);
  if (count >= least && count <= kMostStoreys && text.find('-') == text.npos) return true;
  return Refuse(id, Format("階数は、%d～%d 以内で入力して下さい。", least, kMostStoreys));
}

void NewProjectDialog::EvEntered(int id) {
  if (id == kName && Entry(kFolder) == proposed_) SetEntry(kFolder, proposed_ = PathOf(kProjects, AsFileName(Entry(kName))));
  ProjectDialog::EvEntered(id);
}

bool NewProjectDialog::StoreSpec() {
  for (int id = kName; id <= kLayers; ++id) {
    std::string text = Entry(id);
    if (id == kFolder && text.empty()) SetEntry(id, text = PathOf(kProjects, AsFileName(Entry(kName))));
    if (!TakeEntry(id, text)) return false;
  }
  const NewProject project = {.folder = Entry(kFolder),
                              .libraryFolder = kLibrary,
                              .buildingName = Entry(kName),
                              .basements = Number(Entry(kBasements)),
                              .aboveGround = Number(Entry(kAboveGround)),
                              .penthouses = Number(Entry(kPenthouses)),
                              .foundationLayers = Number(Entry(kLayers))};
  const int storeys = project.basements + project.aboveGround + project.penthouses;
  if (storeys > kMostStoreys) return Refuse(kAboveGround, Format("階数の合計は、%d 以内で入力して下さい。", kMostStoreys));
  if (project.foundationLayers > storeys) return Refuse(kLayers, Format("基礎の階層は、%d 以内で入力して下さい。", storeys));
  if (CreateProject(Handle(), project)) return Open(project.folder);
  Focus(kFolder);
  return false;
}

// ---- an existing one ----------------------------------------------------------------------------------------------

OpenProjectDialog::OpenProjectDialog(Dialog& launcher, std::string folder)
    : ProjectDialog(launcher, kOpenLayout, kKeys, kOpenRules), folder_(std::move(folder)) {}

void OpenProjectDialog::ShowSpec() {
  SetEntry(kFolder, folder_);
  List(folder_.empty() ? kProjects : FolderAbove(folder_));
}

void OpenProjectDialog::List(const std::string& folder) {
  listed_.clear();
  for (const std::string& name : platform::FoldersIn(folder.empty() ? "." : folder)) {
    const std::string inside = folder.empty() ? name : PathOf(folder, name);
    if (HoldsProject(inside)) listed_.push_back(inside);
  }
  Fill(kList, listed_);
  const auto shown = std::ranges::find(listed_, Entry(kFolder));
  if (shown != listed_.end()) Select(kList, static_cast<int>(shown - listed_.begin()));
}

void OpenProjectDialog::EvCommand(int key) {
  const int step = key == kDown ? 1 : key == kUp ? -1 : 0, line = Selected(kList) + step;
  if (key == kEnter && (Focused() == kFolder || Focused() == kList)) return CmOk();
  if (step == 0) return ProjectDialog::EvCommand(key);
  if (line < 0 || line >= static_cast<int>(listed_.size())) return platform::Beep();
  Select(kList, line);
  EvSelChange(kList);
}

void OpenProjectDialog::EvSelChange(int) { SetEntry(kFolder, listed_[static_cast<std::size_t>(Selected(kList))]); }
void OpenProjectDialog::EvDoubleClick(int) { CmOk(); }

bool OpenProjectDialog::StoreSpec() {
  const std::string folder = Entry(kFolder);
  if (HoldsProject(folder)) {
    KeyPlan plan{};
    if (CanBeOpened(Handle(), folder, plan)) return Open(folder);
    Focus(kFolder);
    return false;
  }
  List(folder);
  return listed_.empty() ? Refuse(kFolder, "このフォルダーには、工事データがありません。") : false;  // now one of those can be chosen
}
