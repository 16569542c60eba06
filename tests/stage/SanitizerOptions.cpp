// The sanitizers call these functions for their options when a program starts. ASAN_OPTIONS and similar variables can
// still change them.
extern "C" {

const char* __asan_default_options() { return "handle_segv=0:detect_leaks=1"; } // Java uses SIGSEGV itself

// Without use_tls=0, the leak finder reads the memory of other threads and crashes now and then.
const char* __lsan_default_options() { return "print_suppressions=0:use_tls=0"; }

const char* __ubsan_default_options() { return "print_stacktrace=1"; }

const char* __lsan_default_suppressions()
{
    return // Memory that libraries keep until the process ends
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
        // Memory that the C library keeps for each thread, in places where the leak finder doesn't look
        "leak:ld-linux\n"
        "leak:_dlerror_run\n"
        "leak:__res_context_send\n";
}

} // extern "C"
