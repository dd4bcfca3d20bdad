#include <QFontDatabase>
#include <QGlyphRun>
#include <QRawFont>
#include <QVarLengthArray>
#include <array>
#include <map>
#include <tuple>

#include "platform/qt/application.h"
#include "platform/qt/canvas.h"
#include "platform/qt/glyphs.h"

namespace platform {

QString FamilyOf(Face face) {
  static const QStringList wanted[] = {{u"ＭＳ ゴシック"_qs, u"MS Gothic"_qs, u"IPAGothic"_qs},
                                       {u"ＭＳ 明朝"_qs, u"MS Mincho"_qs, u"IPAMincho"_qs},
                                       {u"ＭＳ Ｐゴシック"_qs, u"MS PGothic"_qs, u"IPAPGothic"_qs}};
  static QString found[std::size(wanted)];
  QString& family = found[static_cast<int>(face)];
  for (const QString& name : wanted[static_cast<int>(face)])
    if (family.isEmpty() && QFontDatabase::hasFamily(name)) family = name;
  if (family.isEmpty()) family = QFontDatabase::families(QFontDatabase::Japanese).value(0);
  return family;
}

namespace {

constexpr char16_t kNoCharacter = 0xFFFD;
constexpr bool IsBlank(char16_t character) { return character <= u' ' || character == u'　' || character == kNoCharacter; }
constexpr bool IsHalfWidth(char16_t character) { return character < 0x80 || (character >= 0xFF61 && character <= 0xFF9F); }

struct Sign {
  quint32 glyph = 0;
  float advance = 0;  // of an em
};

class Typeface {  // the signs of one installed font, looked up once
 public:
  explicit Typeface(Face face) : family(FamilyOf(face)) {
    QFont font(family);
    font.setPixelSize(kEm);
    raw_ = QRawFont::fromFont(font, QFontDatabase::Japanese);
    height = (raw_.ascent() + raw_.descent()) / kEm;
  }
  const Sign& operator[](char16_t character) {
    Sign& sign = signs_[character];
    if (!known_[character]) {
      known_[character] = true;
      const QChar text(character);
      int count = 1;
      if (raw_.glyphIndexesForChars(&text, 1, &sign.glyph, &count) && sign.glyph) {
        QPointF advance;
        raw_.advancesForGlyphIndexes(&sign.glyph, &advance, 1);
        sign.advance = static_cast<float>(advance.x() / kEm);
      }
    }
    return sign;
  }
  const QString family;
  double height;  // of a line, in ems

 private:
  static constexpr int kEm = 1000;
  QRawFont raw_;
  std::vector<Sign> signs_ = std::vector<Sign>(0x10000);
  std::vector<bool> known_ = std::vector<bool>(0x10000);
};

struct Type {  // a font, ready to draw
  Typeface& face;
  QFont font;
  QRawFont half, full;  // the same, unless the installed font's widths are not 1 : 2
  double em, ascent;
};

Type MakeType(Typeface& face, const Font& wanted) {
  const double em = wanted.height / face.height;
  QFont font(face.family);
  font.setPixelSize(std::max(1, qRound(em)));
  font.setBold(wanted.bold);
  font.setHintingPreference(QFont::PreferNoHinting);
  const auto raw = [&](char16_t sample, double width) {
    const double natural = face[sample].advance * em;
    if (wanted.face != Face::Proportional && natural > 0) font.setStretch(std::clamp(qRound(100 * width / natural), 1, 4000));
    return QRawFont::fromFont(font, QFontDatabase::Japanese);
  };
  const double cell = wanted.width ? wanted.width : wanted.height / 2.0;
  Type type{face, font, raw(u'0', cell), raw(u'国', 2 * cell), em, 0};
  type.ascent = type.full.ascent();
  return type;
}

const Type& TypeOf(const Font& font) {
  Application();  // fonts need it
  static auto& faces = *new std::array{Typeface(Face::Gothic), Typeface(Face::Mincho), Typeface(Face::Proportional)};
  static auto& types = *new std::map<std::tuple<Face, int, int, bool>, Type>;  // both stay: the toolkit may end before them
  const std::tuple key{font.face, font.height, font.width, font.bold};
  auto found = types.find(key);
  if (found == types.end()) found = types.emplace(key, MakeType(faces[static_cast<std::size_t>(font.face)], font)).first;
  return found->second;
}

double Advance(const Type& type, const Font& font, char16_t character) {
  if (font.face == Face::Proportional) return IsUserDefined(character) ? font.height : type.face[character].advance * type.em;
  const double cell = font.width ? font.width : font.height / 2.0;
  return IsHalfWidth(character) ? cell : 2 * cell;
}

}  // namespace

void DrawCells(QPainter& painter, QPointF topLeft, QStringView text, const Font& font) {
  const Type& type = TypeOf(font);
  struct Run {
    QVarLengthArray<quint32, 256> glyphs;
    QVarLengthArray<QPointF, 256> places;
  } half, full;
  Run& narrow = type.half == type.full ? full : half;
  double x = 0;
  for (const QChar letter : text) {
    const char16_t character = letter.unicode();
    const double width = Advance(type, font, character);
    const Sign& sign = type.face[character];
    if (IsUserDefined(character)) {
      DrawGlyph(painter, {topLeft.x() + x, topLeft.y(), width, static_cast<double>(font.height)}, character,
                font.face == Face::Mincho ? Face::Mincho : Face::Gothic);
    } else if (IsBlank(character)) {
      // nothing to draw
    } else if (!sign.glyph) {
      painter.setFont(type.font);  // the toolkit finds another font that has it
      painter.drawText(topLeft + QPointF(x, type.ascent), QString(letter));
    } else {
      Run& run = IsHalfWidth(character) ? narrow : full;
      run.glyphs.append(sign.glyph);
      run.places.append({x, type.ascent});
    }
    x += width;
  }
  for (const auto& [run, raw] : {std::pair{&half, &type.half}, std::pair{&full, &type.full}}) {
    if (run->glyphs.isEmpty()) continue;
    QGlyphRun glyphs;
    glyphs.setRawFont(*raw);
    glyphs.setRawData(run->glyphs.data(), run->places.data(), static_cast<int>(run->glyphs.size()));
    painter.drawGlyphRun(topLeft, glyphs);
  }
}

double WidthOf(QStringView text, const Font& font) {
  const Type& type = TypeOf(font);
  double width = 0;
  for (const QChar letter : text) width += Advance(type, font, letter.unicode());
  return width;
}

}  // namespace platform
