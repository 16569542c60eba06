// The sanitizers ask each program for these as it starts. ASAN_OPTIONS and the like can still change them.
extern "C" {

const char* __asan_default_options() { return "handle_segv=0:detect_leaks=1"; } // Java has a use for that signal

// Reading the threads' own memory crashes the leak finder now and then.
const char* __lsan_default_options() { return "print_suppressions=0:use_tls=0"; }

const char* __ubsan_default_options() { return "print_stacktrace=1"; }

const char* __lsan_default_suppressions()
{
    return // What libraries keep until the process ends
        "leak:libfontconfig\n"
        "leak:libpango\n"
        "leak:libcairo\n"
        "leak:libglib\n"
        "leak:libgobject\n"
        "leak:libEGL\n"
        "leak:libGLX\n"
        "leak:swrast_dri\n"
        "leak:libgallium\n"
        "leak:libLLVM\n"
        "leak:libSDL2\n"
        "leak:libpulse\n"
        "leak:libjvm\n"
        "leak:libdbus\n"
        "leak:libzip\n"
        "leak:libz.so\n"
        // What the C library keeps for each thread, where the leak finder doesn't look
        "leak:ld-linux\n"
        "leak:_dlerror_run\n"
        "leak:__res_context_send\n";
}

} // extern "C"
