// The font library keeps its tables until the process ends. The memory checks need not tell it every time.
#ifdef __SANITIZE_ADDRESS__
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig"; }
#endif
