/*
 * Turns printf-style calls into finished lines and hands each to the current receiver, or to
 * stderr if there is none. The variadic functions format first, without the lock; write then holds
 * the mutex while it delivers, so lines from several threads don't mix. The same mutex guards the
 * exchange of the receiver.
 */
#include "engine/base/Log.h"

#include <cstdarg>
#include <cstdio>
#include <mutex>
#include <string>
#include <utility>

namespace engine {

namespace {

std::recursive_mutex& logMutex()
{
    static auto* mutex = new std::recursive_mutex; // never deleted, since lines are still logged while the process ends
    return *mutex;
}

LogReceiver& receiver()
{
    static auto* current = new LogReceiver;
    return *current;
}

std::string formatLine(const char* format, va_list arguments)
{
    // Measuring uses up the argument list, so the second pass, which fills the line, needs a copy
    // of its own. A format error gives a negative length and thus an empty line.
    va_list again;
    va_copy(again, arguments);
    int length = std::vsnprintf(nullptr, 0, format, arguments);
    std::string line(length > 0 ? length : 0, '\0');
    std::vsnprintf(line.data(), line.size() + 1, format, again);
    va_end(again);
    return line;
}

void write(LogLevel level, const std::string& line)
{
    static constexpr const char* marks[] = { "D", "I", "W", "E" };
    // The mutex is recursive so that a receiver can itself log on this thread without blocking
    // forever.
    std::lock_guard lock(logMutex());
    if (receiver())
        receiver()(level, line);
    else
        std::fprintf(stderr, "%s %s\n", marks[static_cast<int>(level)], line.c_str());
}

} // namespace

// A macro, because va_start works only inside the variadic function itself.
#define ENGINE_LOG_ARGUMENTS(level, format)                                                                                                \
    va_list arguments;                                                                                                                     \
    va_start(arguments, format);                                                                                                           \
    write(level, formatLine(format, arguments));                                                                                           \
    va_end(arguments)

void log(LogLevel level, const char* format, ...) { ENGINE_LOG_ARGUMENTS(level, format); }

void logInfo(const char* format, ...) { ENGINE_LOG_ARGUMENTS(LogLevel::Info, format); }

void logWarning(const char* format, ...) { ENGINE_LOG_ARGUMENTS(LogLevel::Warning, format); }

void logError(const char* format, ...) { ENGINE_LOG_ARGUMENTS(LogLevel::Error, format); }

bool check(bool condition, const char* message, std::source_location where)
{
    if (condition)
        return true;
    logError("Assert failed: %s", message);
    logError("%s function:%s line:%u", where.file_name(), where.function_name(), static_cast<unsigned>(where.line()));
    return false;
}

LogReceiver setLogReceiver(LogReceiver next)
{
    // Waits for a delivery on another thread to end, so the former receiver is no longer running
    // there once this returns.
    std::lock_guard lock(logMutex());
    return std::exchange(receiver(), std::move(next));
}

} // namespace engine
