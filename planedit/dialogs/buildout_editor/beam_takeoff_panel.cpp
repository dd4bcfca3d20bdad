#include "planedit/dialogs/buildout_editor/beam_takeoff_panel.h"

#include "common/buildout/beam_buildout_bars.h"
#include "common/core/number.h"
#include "plan/bodies/bodies.h"
#include "plan/model/buildout_words.h"
#include "planedit/dialogs/buildout/beam_figure.h"

using namespace beam_figure;

namespace {

Lie LieOf(const plan::Beam& beam) {
  if (plan::ShapeOf(beam) == MemberShape::Arc) return Lie::Arc;
  return plan::OutlineOf(beam).cls == plan::LineClass::Vertical ? Lie::AlongY : Lie::Other;
}

}  // namespace

Cad_Fg::Cad_Fg(Cad_Fks& host) : TakeoffPanel(host, kLayout, {kFaces, kFaces + 3}), beam_(job_.First<plan::Beam>()), entered_(beam_) {
  plan::CompleteBuildout(entered_, !job_.IsBatch() && LieOf(beam_) != Lie::Arc);
}

plan::MemberFigures Cad_Fg::Figures() const {
  takeoff::BeamBuildout figures = job_.Figures().Of(beam_);
  std::ranges::transform(entered_.buildoutThickness, figures.thickness.begin(), [](int mm) { return takeoff::WithinReach(mm); });
  figures.TakePiece(job_.FirstHit().piece, job_.FirstHit().atStart);
  return figures;
}

std::string Cad_Fg::SectionName() const { return Text(kName); }

void Cad_Fg::ShowSpec() {
  const BeamSectionRecord* section = state_.now.sections.Of(beam_);
  SetText(kHeading, "【梁タイプ】");
  ShowSection(*this, section);
  if (section && HasHaunches(*section) && LieOf(beam_) != Lie::Arc) {  // an arc keeps its radius and rise in these words
    SetText(kHaunches, Format("ﾊﾝﾁL=%d", plan::ToMm(beam_.haunchStart)));
    SetText(kHaunches + 1, Format("ﾊﾝﾁR=%d", plan::ToMm(beam_.haunchEnd)));
  }
  ShowLength(*this, job_.IsBatch() ? std::nullopt : std::optional(std::get<takeoff::BeamBuildout>(Figures()).Length()));
  ShowFormwork(*this, state_.keyPlan, LieOf(beam_),
               {{{beam_.side1Formwork, beam_.soffit1Width, beam_.soffit1Formwork},
                 {beam_.side2Formwork, beam_.soffit2Width, beam_.soffit2Formwork}}});
  for (int face = 0; face < 4; ++face) ShowFace(face, entered_.buildoutThickness[face]);
  ShowEnds();
}

void Cad_Fg::ShowStored() {
  std::ranges::copy(beam_.buildoutThickness, entered_.buildoutThickness);
  ShowSpec();
}

void Cad_Fg::ShowEnds() { ShowSides(*this, LieOf(beam_), entered_, !job_.IsBatch()); }

void Cad_Fg::EvEntered(int id) {
  entered_.buildoutThickness[id - kFaces] = Number(Entry(id));
  Focus(id < kFaces + 3 ? id + 1 : kTakeOff);
}

void Cad_Fg::Command(int id) {
  if (!TakeRunThrough(*this, id, entered_)) return TakeoffPanel::Command(id);
  TakeRunThrough(*this, id, beam_);  // the boxes count without new lines, as those of the host
  ShowEnds();
}

void Cad_Fg::CmTakeoff() {
  const bool thick = std::ranges::any_of(entered_.buildoutThickness, [](int thickness) { return thickness != 0; });
  constexpr const char* kJointOnly = "特記事項にデータが入力されています。\n\n土間スラブの打継ぎ補強として鉄筋を拾いますか？";
  if (thick || (entered_.buildoutMode != 0 && platform::Ask(Handle(), kJointOnly, "確　認！")))
    return takeoff::RulesOutJoint(entered_) ? RunTakeoff() : ChooseStirrups();
  if (!AskToClear(kNoSizes, kFaces)) return;
  entered_ = beam_;
  plan::CompleteBuildout(entered_, false);
  ShowEnds();
}

void Cad_Fg::ChooseStirrups() {
  if (stirrups_ && stirrups_->Shown()) return void(stirrups_->Focus(stirrups_->Focused()));
  chosen_ = entered_;
  stirrups_ = std::make_unique<Cad_Fgs>(*this, chosen_);
  host_.PutOverLines(*stirrups_);
  stirrups_->Create();
}

int Cad_Fg::EvMessage(ui::Message message) {
  if (message.number != UM_STIRRUP_CLOSED || host_.IsEditing()) return 0;
  entered_.buildoutMode = chosen_.buildoutMode;
  std::ranges::copy(chosen_.slabThickness, entered_.slabThickness);
  RunTakeoff();
  return 1;
}

void Cad_Fg::RunTakeoff() {
  if (takeoff::RulesOutJoint(entered_)) entered_.buildoutMode = takeoff::BeamBuildout::kNoJoint;
  job_.TakeOff(entered_, host_.Choices());
  ShowLines();
}

void Cad_Fg::EvPaint(ui::Canvas& canvas) { Draw(canvas, beam_.soffit1Formwork != 0 || beam_.soffit2Formwork != 0); }
