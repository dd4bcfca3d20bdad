#include "gridedit/own_words.h"

#include <algorithm>

namespace {

template <class T, std::size_t N>
void Take(T (&to)[N], const T (&from)[N]) {
  std::copy(from, from + N, to);
}

}  // namespace

void TakeKeyPlan(KeyPlan& file, const KeyPlan& edited) {
  constexpr int kProofListInMincho = 1;  // the other bits of the print fonts are those of the estimation specification
  file.basements = edited.basements;
  file.aboveGround = edited.aboveGround;
  file.penthouses = edited.penthouses;
  file.foundationLayers = edited.foundationLayers;
  Take(file.storeyName, edited.storeyName);
  Take(file.height, edited.height);
  Take(file.foundationDepth, edited.foundationDepth);
  Take(file.concrete, edited.concrete);
  Take(file.columnConcrete, edited.columnConcrete);
  file.concreteCopy = edited.concreteCopy;
  file.columnConcreteCopy = edited.columnConcreteCopy;
  file.x = edited.x;
  file.y = edited.y;
  Take(file.tallyName, edited.tallyName);
  Take(file.concreteName, edited.concreteName);
  Take(file.formworkName, edited.formworkName);
  file.haunchDivisor = edited.haunchDivisor;
  file.printFonts = (file.printFonts & ~kProofListInMincho) | (edited.printFonts & kProofListInMincho);
  file.jointSpans = edited.jointSpans;
  file.proofDate = edited.proofDate;
  file.foundationKind = edited.foundationKind;
  file.saved = edited.saved;
}
