// Prints the estimation specification
#include "specprint/form.h"

int main() {
  specprint::TForm1 form;
  form.Create();
  return platform::Run();
}
