#pragma once

#include <functional>
#include <source_location>
#include <string_view>

namespace engine {

enum class LogLevel { Debug, Info, Warning, Error };

// Writes one line to the log, formatted as printf does.
void log(LogLevel level, const char* format, ...) __attribute__((format(printf, 2, 3)));
void logInfo(const char* format, ...) __attribute__((format(printf, 1, 2)));
void logWarning(const char* format, ...) __attribute__((format(printf, 1, 2)));
void logError(const char* format, ...) __attribute__((format(printf, 1, 2)));

// An assertion that reports and goes on. Returns the condition, so that a caller that can't go on
// without it leaves: if (!check(sample, "SampleParser sample==null")) return;
bool check(bool condition, const char* message, std::source_location where = std::source_location::current());
template <class T> bool check(const T& pointer, const char* message, std::source_location where = std::source_location::current())
{
    return check(static_cast<bool>(pointer), message, where);
}

// A receiver gets all log lines in place of the error output. Tests read them with it. setLogReceiver returns the former
// receiver.
using LogReceiver = std::function<void(LogLevel, std::string_view line)>;
LogReceiver setLogReceiver(LogReceiver receiver);

} // namespace engine
