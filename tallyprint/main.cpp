// 明細表（印刷）: the reports of the project that drv.dat names
#include "tallyprint/form.h"

int main() {
  TForm1 form;
  form.Create();
  return platform::Run();
}
