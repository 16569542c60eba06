#pragma once

#include "engine/base/Callback.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {
struct HttpResponse;
}

namespace client {

// Clocks, since 1 January 1970
std::int64_t currentTimeMillis();
int currentTimeSeconds();
// What has really passed since some moment, with the device's sleep: nobody can set this clock.
std::int64_t elapsedMillis();
// Lets the clocks run ahead, for tests that can't wait, and for a server that has been later already.
void advanceClock(std::int64_t milliseconds);
inline int localCurrentTimeSeconds() { return currentTimeSeconds(); }
// The server's clock, as far as the client knows it.
int currentRectifiedTimeSeconds();
// The time so many seconds later. Servers and players' settings can name any number: it stops at the first and the last time
// that there is.
int timeIn(std::int64_t seconds, int from = currentTimeSeconds());
void setTimeGap(int seconds);
int getTimeGap();

std::string strlwr(std::string text); // ASCII letters only
std::string charHex(std::string_view bytes); // upper case
std::string urlEncode(std::string_view text);
// False where a part between points reads as 0 and isn't a number.
bool checkFormat(std::string_view version);
// The digest as 32 upper-case digits.
std::string md5(std::string_view bytes);

// False where the folder can't be made.
bool mk_dir(const std::string& path); // one, whose parent is there
bool createDir(const std::string& path); // with all before it; a name without "/" isn't made
// Whether a path that someone else has chosen names a file below the folder that it is meant for.
bool staysInFolder(const std::string& path);

namespace http {
void initHttp();
// Posts the form and answers on the main thread.
void NBPost(const std::string& url, const std::string& body, engine::Callback<const engine::HttpResponse&> answer);
} // namespace http

} // namespace client
