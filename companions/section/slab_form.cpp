// Slabs: suspended, of the foundation, on the ground; cantilevers with their edge strip
#include <algorithm>
#include <cstddef>

#include "common/bars/slab_section.h"
#include "companions/section/form.h"

namespace {

using R = SlabSectionRecord;
using C = CantileverSectionRecord;
constexpr Choice kUses[] = {{kSuspendedSlab, "一般床"}, {kFoundationSlab, "基礎床（耐圧版）"}, {kSlabOnGround, "土間床"}};
using Rows = std::vector<Row>;
constexpr Choice kKinds[] = {
    {kPlainSlab, "一般"}, {kZonedSlab, "端部・中央別"}, {kBentSlab, "端部・中央別（ベンド）"}, {kCantileverSlab, "片持ち"}};
constexpr Choice kVariants[] = {{kPlainTip, "標準"}, {kHalfAtBottom, "下端筋は半分の長さ"}, {kDropAtTip, "先端に段差"}};

SlabKind KindOf(const SectionImage& section) { return section.As<R>().kindCode.Kind(); }
bool IsPlain(const SectionImage& section) { return KindOf(section) == kPlainSlab; }
bool IsZoned(const SectionImage& section) { return KindOf(section) == kZonedSlab || KindOf(section) == kBentSlab; }
bool IsCantilever(const SectionImage& section) { return KindOf(section) == kCantileverSlab; }
bool IsPanel(const SectionImage& section) { return !IsCantilever(section); }
bool HasDrop(const SectionImage& section) { return IsCantilever(section) && section.As<R>().kindCode.Variant() == kDropAtTip; }

// Each of the two sets of bars has twelve codes, and a pitch for each
constexpr int kMain = 0, kOther = 12;
constexpr int Code(int word) { return At(offsetof(R, barCode), word); }
constexpr int Pitch(int word) { return At(offsetof(R, barPitch), word); }

constexpr Cell Size(int at) { return {.kind = Cell::Millimetres, .at = at}; }
constexpr Cell Mesh(int word) { return {.kind = Cell::Mesh, .at = Code(word), .pitch = Pitch(word), .plain = true}; }
constexpr Row Zones(const char* label, int word) { return {label, {Mesh(word), Mesh(word + 1), Mesh(word + 2)}, IsZoned}; }

Rows BarsOfSet(int set) {
  // clang-format off
  return {
      {"短辺方向　上端筋", {Mesh(set + 0)}, IsPlain},
      {"　　　　　下端筋", {Mesh(set + 3)}, IsPlain},
      {"長辺方向　上端筋", {Mesh(set + 6)}, IsPlain},
      {"　　　　　下端筋", {Mesh(set + 9)}, IsPlain},
      Row{.label = "", .applies = IsZoned, .heads = {"端部", "中央", "周辺部"}},
      Zones("短辺方向　上端筋", set + 0),
      Zones("　　　　　下端筋", set + 3),
      Zones("長辺方向　上端筋", set + 6),
      Zones("　　　　　下端筋", set + 9),
      {"短辺方向　上端筋", {Mesh(set + 0)}, IsCantilever},
      {"　　　　　下端筋", {Mesh(set + 3)}, IsCantilever},
      {"長辺方向　上端筋", {Mesh(set + 1)}, IsCantilever},
      {"　　　　　下端筋", {Mesh(set + 4)}, IsCantilever},
      {"先端の長さ 上、下", {Size(At(offsetof(C, bars[0].top.tipLength), set)), Size(At(offsetof(C, bars[0].bottom.tipLength), set))}, IsCantilever},
      {"先端補強筋",       {{.kind = Cell::Bars, .at = At(offsetof(C, sizes[0].tipBars), set), .plain = true}}, IsCantilever}};
  // clang-format on
}

constexpr int kStripWidth = offsetof(C, bars[0].stripWidth), kStripBars = offsetof(C, bars[0].stripBars),
              kStripTies = offsetof(C, bars[0].stripTies), kStripStirrups = offsetof(C, bars[0].stripStirrups),
              kStripPiece = offsetof(C, sizes[0].stripStirrupPiece), kStripPitch = offsetof(C, sizes[0].stripStirrupPitch);
constexpr Cell Band(int band) {
  return {.kind = Cell::Corner, .at = At(kStripWidth, band), .with = At(offsetof(C, sizes[0].stripDepth), band)};
}
bool HasEdgeStrip(const SectionImage& section) {
  const int words[] = {kStripWidth, At(kStripWidth, 1), kStripPitch, kStripBars, At(kStripBars, 1), kStripTies};
  return IsCantilever(section) && std::ranges::any_of(words, [&](int at) { return section.Word(at) != 0; });
}

Rows operator+(Rows above, const Rows& below) {
  above.insert(above.end(), below.begin(), below.end());
  return above;
}

// clang-format off
const Rows kSizes = {
    {"区分",             {{.kind = Cell::OneOf, .at = offsetof(R, kindCode), .choices = kUses, .digit = 100}}},
    {"種類",             {{.kind = Cell::OneOf, .at = offsetof(R, kindCode), .choices = kKinds, .digit = 10}}},
    {"厚さ",             {Size(offsetof(R, thickness))}, IsPanel, Always},
    {"厚さ　元端、先端", {Size(offsetof(C, rootThickness)), Size(offsetof(C, tipThickness))}, IsCantilever, Always},
    {"ハンチ　高さ、幅", {Size(offsetof(R, haunchDepth)), Size(offsetof(R, haunchWidth))}, IsPanel}};
const Rows kEdges = {
    {"受け筋",           {{.kind = Cell::Bars, .at = offsetof(R, supportEdgeBars), .plain = true}}},
    {"幅止筋",           {{.kind = Cell::Pitched, .at = offsetof(R, gridBarDiameter), .pitch = offsetof(R, gridBarPitch), .plain = true}}, IsPanel},
    {"端部雑　幅x高さ",  {Band(0), Band(1)}, IsCantilever},
    {"　　　　主筋",     {{.kind = Cell::Bars, .at = kStripBars, .with = At(kStripBars, 1), .plain = true}}, IsCantilever},
    {"　　　　肋筋、長さ", {{.kind = Cell::Hoops, .at = kStripStirrups, .pitch = kStripPitch, .with = kStripPiece, .plain = true, .single = true,
                             .hint = "※　径@ピッチを入力して下さい。　例：D10@200"},
                            {.kind = Cell::PieceLength, .at = kStripPiece}}, IsCantilever},
    {"　　　　幅止筋",   {{.kind = Cell::Ties, .at = kStripTies, .pitch = offsetof(C, sizes[0].stripTiePitch), .plain = true}}, IsCantilever},
    {"端部雑の集計区分", {{.kind = Cell::TallyGroup, .at = offsetof(C, stripTallyGroup)}}, IsCantilever, HasEdgeStrip},
    {"集計区分",         {{.kind = Cell::TallyGroup, .at = offsetof(R, tallyGroup)}}}};
const Rows kCantileverDetails = {
    {"片持ちの形状",       {{.kind = Cell::OneOf, .at = offsetof(R, kindCode), .choices = kVariants, .digit = 1}}, IsCantilever},
    {"段差の手前の厚さ",   {Size(offsetof(C, dropThickness))}, HasDrop, Always},
    {"段差の幅",           {Size(offsetof(C, dropWidth))}, HasDrop, Always},
    {"端部雑　肋筋の形状", {{.kind = Cell::HoopShape, .at = kStripStirrups, .most = 6}}, IsCantilever},
    {"　　　　ピース数",   {{.kind = Cell::PieceCount, .at = kStripPiece}}, IsCantilever},
    Row{"その他の鉄筋"}};
// clang-format on
const Rows kRows = kSizes + BarsOfSet(kMain) + kEdges, kDetails = kCantileverDetails + BarsOfSet(kOther);

void KeepOnlyWhatAllKindsHave(R& slab) {
  const R old = slab;
  slab = {};
  slab.name = old.name;
  slab.thickness = old.thickness;
  slab.kindCode = old.kindCode - old.kindCode.Variant();
  slab.supportEdgeBars = old.supportEdgeBars;
  slab.tallyGroup = old.tallyGroup;
}

void FollowEntry(SectionImage& now, const SectionImage& before) {
  R& slab = now.As<R>();
  if (IsCantilever(now) != IsCantilever(before)) {
    KeepOnlyWhatAllKindsHave(slab);
    if (IsCantilever(now)) now.As<C>().tipThickness = slab.thickness;
  } else if (IsZoned(now) != IsZoned(before)) {  // each zone begins with the bars of the whole panel
    const auto follow = [&](auto& words) {
      for (auto& set : words)
        for (auto& zones : set) zones[1] = zones[2] = IsZoned(now) ? int(zones[0]) : 0;
    };
    follow(slab.barCode);
    follow(slab.barPitch);
  } else if (HasDrop(before) && !HasDrop(now)) {
    C& cantilever = now.As<C>();
    cantilever.dropThickness = cantilever.dropWidth = 0;
  } else if (HasEdgeStrip(now) && !HasEdgeStrip(before)) {
    Follow(now.As<C>().stripTallyGroup, 0, slab.tallyGroup);
  }
}

Sketch DrawSlab(const SectionImage& section, int) {
  constexpr int kWidth = 1200, kCover = 30;
  const C& slab = section.As<C>();
  const int root = slab.rootThickness, tip = IsCantilever(section) ? int(slab.tipThickness) : root;
  Sketch sketch;
  if (root <= 0 || tip <= 0) return sketch;
  if (HasDrop(section) && slab.dropThickness > tip) {
    const int step = kWidth - std::min<int>(slab.dropWidth, kWidth / 2), drop = slab.dropThickness - tip;
    const int bottom = slab.dropThickness;
    sketch.concrete.push_back({{0, 0}, {step, 0}, {step, drop}, {kWidth, drop}, {kWidth, bottom}, {0, root}});
    sketch.measures = {{.from = 0, .to = root, .upright = true}, {.from = drop, .to = bottom, .upright = true, .far = true}};
    return sketch;
  }
  sketch.concrete.push_back({{0, 0}, {kWidth, 0}, {kWidth, tip}, {0, root}});
  const int across = IsCantilever(section) ? 1 : 6;  // the long way: seen from their ends
  const auto code = [&](int word) { return section.Word(Code(word)); };
  const auto pitch = [&](int word) { return section.Word(Pitch(word)); };
  if (code(0)) sketch.rods.push_back({{0, kCover}, {kWidth - kCover, kCover}});
  if (code(3)) sketch.rods.push_back({{0, root - kCover}, {kWidth - kCover, tip - kCover}});
  for (const int layer : {0, 3}) {
    const int word = across + layer, step = pitch(word);
    for (int x = step / 2; code(word) && step >= 10 && x < kWidth; x += step) {
      const int bottom = root + (tip - root) * x / kWidth;
      sketch.bars.push_back({{x, layer ? bottom - kCover - 14 : kCover + 14}, code(word) / 100});
    }
  }
  sketch.measures = {{.from = 0, .to = root, .upright = true}};
  if (tip != root) sketch.measures.push_back({.from = 0, .to = tip, .upright = true, .far = true});
  return sketch;
}

std::vector<int> Taken(const SectionImage& section) {
  const R& slab = section.As<R>();
  return {slab.thickness, slab.kindCode.Use()};
}

}  // namespace

const Form kSlabForm = {
    kRows, kDetails, Taken, [](SectionImage& section, int tallyGroup) { section.As<R>().tallyGroup = tallyGroup; }, FollowEntry, DrawSlab};
