#include "gridprint/form.h"

int main() {
  TForm1 form;
  form.Create();
  return platform::Run();
}
