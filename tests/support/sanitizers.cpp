// What the search for leaks needs to know; it is part of every program that is built with it.

// The graphics driver and others leak a little for each run. Their leaks can only be told from ours
// by name, and the names are gone once a library is closed.
extern "C" int dlclose(void*);
extern "C" int dlclose(void*) {
  return 0;
}

extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libEGL\nleak:libGLX\nleak:libgallium\nleak:_dri.so\nleak:libLLVM\n"
         "leak:libdbus\nleak:libfontconfig\nleak:libglib\n";
}

// It takes some thread-local memory of libraries for that of an older C library, and then crashes
// in one run of fifty ("Tracer caught signal 11"). It finds that memory without this, too.
extern "C" const char* __asan_default_options();
extern "C" const char* __asan_default_options() {
  return "intercept_tls_get_addr=0";
}
