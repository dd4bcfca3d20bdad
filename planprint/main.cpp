#include "planprint/form.h"

int main() {
  planprint::TForm1 form;
  form.Create();
  return platform::Run();
}
