// The toolkit's application object. No program makes it: it comes into being where it is first needed.
#pragma once
class QApplication;

namespace platform {

QApplication& Application();

}  // namespace platform
