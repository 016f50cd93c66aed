// Linked into every program that is built with the sanitizers.
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libfontconfig\n"  // keeps its configuration until the process ends
         "leak:libdbus\n";       // asked by SDL for an input method
}
