// Shows a table of the tally in the program that the system has for it. The table is the last argument.
#include "platform/charset.h"
#include "platform/desktop.h"

int main(int count, char** arguments) {
  if (count > 1) platform::OpenDocument(platform::FromUtf8(arguments[count - 1]));
  return 0;
}
