#include "companions/calcpad/calcpad.h"

#include "common/core/text.h"
#include "ui/programs.h"

using namespace ui;

namespace {

constexpr int kNumber = 200, kFrame = 201, kEnd = 2;  // the other controls and commands are the characters themselves
constexpr Colour kBlack = {}, kWhite = {255, 255, 255}, kGrey = {192, 192, 192};

// clang-format off
const Control kControls[] = {
    {Frame,  kFrame,     {6, 6, 100, 14}},
    {Label,  kNumber,    {10, 9, 92, 8}},
    {Button, {'7', '9'}, {6, 26, 22, 14}, "７\t８\t９", {26, 0}},
    {Button, '/',        {84, 26, 22, 14}, "÷"},
    {Button, {'4', '6'}, {6, 44, 22, 14}, "４\t５\t６", {26, 0}},
    {Button, '*',        {84, 44, 22, 14}, "×"},
    {Button, {'1', '3'}, {6, 62, 22, 14}, "１\t２\t３", {26, 0}},
    {Button, '-',        {84, 62, 22, 14}, "－"},
    {Button, '0',        {6, 80, 22, 14}, "０"},
    {Button, '.',        {32, 80, 22, 14}, "．"},
    {Button, '=',        {58, 80, 22, 14}, "＝"},
    {Button, '+',        {84, 80, 22, 14}, "＋"},
    {Button, 'C',        {6, 98, 48, 14}, "Ｃ　消去"},
    {Button, kEnd,       {58, 98, 48, 14}, "ESC 終了"},
};
const KeyCommand kKeys[] = {
    {'0', '0'}, {'1', '1'}, {'2', '2'}, {'3', '3'}, {'4', '4'}, {'5', '5'}, {'6', '6'}, {'7', '7'}, {'8', '8'}, {'9', '9'},
    {'.', '.'}, {'+', '+'}, {'-', '-'}, {'*', '*'}, {'/', '/'}, {'=', '='}, {'c', 'C'}, {'C', 'C'},
    {platform::PadPlus, '+'}, {platform::PadMinus, '-'}, {platform::Enter, '='}, {platform::Delete, 'C'}, {platform::Escape, kEnd},
};
// clang-format on
const Tint kTints[] = {{kNumber, kBlack}, {kFrame, kBlack, kWhite}};
const Layout kLayout = {kCalculatorTitle, 112, 118, kControls, kTints, kGrey};

}  // namespace

Calcpad::Calcpad() : Dialog(nullptr, kLayout, kKeys) {}

void Calcpad::EvInitDialog() { Command('C'); }

void Calcpad::Command(int id) {
  if (id == kEnd) return Close();
  calculator_.Press(static_cast<char>(id));
  std::string text = calculator_.Shown();
  PadLeft(22, text);
  SetText(kNumber, text);
}

void Calcpad::Report() { platform::Quit(); }
