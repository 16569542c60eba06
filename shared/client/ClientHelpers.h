#pragma once

#include "engine/base/Callback.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {
struct HttpResponse;
}

namespace client {

// Milliseconds since 1970 by the device's clock as it was when the program began: setting it later changes nothing.
std::int64_t currentTimeMillis();
int currentTimeSeconds();
// Milliseconds since the device was switched on, including its sleep. Setting the device's clock doesn't change this.
std::int64_t elapsedMillis();
// Moves this process's clocks forward. Tests use it instead of waiting, and a server whose stored state is later than the clock.
void advanceClock(std::int64_t milliseconds);
inline int localCurrentTimeSeconds() { return currentTimeSeconds(); }
// The server's clock in seconds since 1970, worked out from the device's clock and the time gap.
int currentRectifiedTimeSeconds();
// How many seconds the game can be behind the server's clock. What begins or ends within them may already have done so.
constexpr int clockInaccuracy = 5;
// The moment that is so many seconds after "from". The seconds can come from a server or from settings, so the result
// is kept between 0 and the largest int.
int timeIn(std::int64_t seconds, int from = currentTimeSeconds());
void setTimeGap(int seconds);
int getTimeGap();

std::string strlwr(std::string text); // changes ASCII letters only
std::string charHex(std::string_view bytes); // hexadecimal digits in upper case
std::string urlEncode(std::string_view text);
// Whether each part between the points of a version is a number, or at least begins with one other than 0.
bool checkFormat(std::string_view version);
// The MD5 digest as 32 hexadecimal digits in upper case.
std::string md5(std::string_view bytes);

bool mk_dir(const std::string& path); // false if the folder can't be made or its parent is missing
bool createDir(const std::string& path); // makes missing parents, too; false for a path without "/"
// Whether a path from outside the program stays inside the folder that it is appended to.
bool staysInFolder(const std::string& path);

namespace http {
void initHttp();
// Sends the body by HTTP POST; the answer is called on the main thread.
void NBPost(const std::string& url, const std::string& body, engine::Callback<const engine::HttpResponse&> answer);
} // namespace http

} // namespace client
