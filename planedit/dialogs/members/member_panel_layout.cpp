#include "planedit/dialogs/members/member_panel_layout.h"

using namespace ui;

static const Control kControls[] = {
    // clang-format off
    {Label,  100,        {3, 6, 32, 8}, "断面No.="},
    {Edit,   kSection,   {36, 4, 26, 11}},
    {Label,  100,        {3, 20, 28, 8}, "回転 ="},
    {Button, kRotation,  {36, 17, 26, 12}},
    {DrawnButton, {kUpwards, kDownwards}, {3, 33, 11, 11}, "", {12, 0}},
    {Edit,   kOffsetY,   {30, 33, 26, 11}},
    {Label,  100,        {58, 35, 8, 8}, "mm"},
    {DrawnButton, {kLeftwards, kRightwards}, {3, 98, 11, 11}, "", {12, 0}},
    {Edit,   kOffsetX,   {30, 98, 26, 11}},
    {Label,  100,        {58, 100, 8, 8}, "mm"},
    {Label,  100,        {78, 4, 60, 8}, "No.: 断面ﾘｽﾄ"},
    {List,   kList,      {77, 13, 81, 81}},
    {Label,  100,        {3, 116, 26, 8}, "ｺﾝｸﾘｰﾄ"},
    {DropDown, kConcrete, {30, 114, 46, 11}},
    {Label,  kDirectionLabel, {3, 130, 32, 8}, "長辺方向"},
    {DropDown, kDirection, {36, 128, 48, 11}},
    {CheckBox, kPriority, {3, 129, 66, 9}, "梁を優先する"},
    {CheckBox, kStud,    {3, 129, 74, 9}, "間柱として配置"},
    {Button, kCorrection, {94, 98, 64, 12}, "[F1] 端部補正"},
    {Button, kFormwork,  {94, 111, 64, 12}, "[F2] 型枠指定"},
    {Button, kExtension, {94, 124, 64, 12}, "[F3] 伸縮率  "},
    {Button, kProvisional, {94, 137, 64, 12}, "[F4] 仮断面  "},
    {Button, kActual,    {94, 150, 64, 12}, "[F5] 本断面  "},
    {Radio,  {kFoundationBeams, kSmallBeams}, {52, 141, 40, 9}, "基礎梁\t大　梁\t小　梁", {0, 10}},
    {Button, kF10,       {60, 171, 46, 13}, "OK"},
    {Button, kCancelButton, {110, 171, 48, 13}, "ｷｬﾝｾﾙ"},
    // clang-format on
};
static const Tint kTints[] = {{kList, kBlack, kWhite}};
const Layout IDD_DIALOG_7 = {"部材のセット", kPanelWidth, 187, kControls, kTints, kLightGrey, 12};
