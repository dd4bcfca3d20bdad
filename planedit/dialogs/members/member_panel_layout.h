// The controls and keys of the member set
#pragma once
#include "planedit/dialogs/plan_dialog.h"

constexpr int kSection = 201, kOffsetY = 202, kOffsetX = 203, kPriority = 210, kList = 300, kConcrete = 400, kDirection = 401, kStud = 402;
constexpr int kRotation = 500, kUpwards = 501, kDownwards = 502, kLeftwards = 503, kRightwards = 504;
constexpr int kCorrection = 510, kFormwork = 511, kExtension = 512, kProvisional = 513, kActual = 514;
constexpr int kFoundationBeams = 521, kGirders = 522, kSmallBeams = 523, kDirectionLabel = 151;
// Keys of IDA_ACCEL_7
enum : int { kF1 = 101, kF2, kF3, kF4 = 105, kF5, kUpKey = 113, kDownKey, kLeftKey, kRightKey, kPageDown, kPageUp, kAltA = 1001 };

constexpr int kPanelWidth = 319, kPanelHalf = 160;  // dialog units; the right half is for the build-out
extern const ui::Layout IDD_DIALOG_7;
