// Only for the sanitize preset: keeps leaks of the machine's drivers out of its reports.

#if __has_feature(address_sanitizer)

// Reports can name a driver's library only while it is loaded.
extern "C" int dlclose(void*) {
  return 0;
}

extern "C" const char* __lsan_default_suppressions() {
  return "leak:_dri.so\n"
         "leak:libEGL\n"
         "leak:libGLX\n"
         "leak:libgallium\n"
         "leak:libLLVM\n";
}

extern "C" const char* __lsan_default_options() {
  return "print_suppressions=0";
}
extern "C" const char* __ubsan_default_options() {
  return "print_stacktrace=1";
}

#endif
