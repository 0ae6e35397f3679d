// Turns `dlclose` into a successful no-op, so that LeakSanitizer can still match library names
// with its suppressions.
extern "C" int dlclose(void*);
extern "C" int dlclose(void*) {
  return 0;
}

extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libEGL\nleak:libGLX\nleak:libgallium\nleak:_dri.so\nleak:libLLVM\n"
         "leak:libdbus\nleak:libfontconfig\nleak:libglib\n";
}
