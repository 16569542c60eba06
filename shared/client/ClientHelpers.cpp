#include "client/ClientHelpers.h"

#include "client/MD5_CTX.h"
#include "client/StandingClock.h"
#include "engine/net/HttpClient.h"

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <limits>

namespace client {

namespace {

std::atomic<int> timeGap { 0 };
std::atomic<std::int64_t> clockAhead { 0 };
thread_local std::int64_t stoppedAt = 0; // milliseconds since 1970 at which a StandingClock holds this thread's clock; 0 if it runs
constexpr const char* hexDigits = "0123456789ABCDEF";

std::int64_t read(clockid_t clock)
{
    timespec time {};
    clock_gettime(clock, &time);
    return std::int64_t { time.tv_sec } * 1000 + time.tv_nsec / 1000000;
}

// The time at which the device was switched on, by the clock as it was when the program began. So setting the clock
// later doesn't change any waiting time.
std::int64_t switchedOnAt()
{
    static const std::int64_t time = read(CLOCK_REALTIME) - read(CLOCK_BOOTTIME);
    return time;
}

bool isPlainInUrl(unsigned char c) { return std::isalnum(c) || c == '-' || c == '.' || c == '_'; }

} // namespace

std::int64_t currentTimeMillis() { return stoppedAt ? stoppedAt : switchedOnAt() + elapsedMillis(); }

std::int64_t elapsedMillis() { return read(CLOCK_BOOTTIME) + clockAhead; }

StandingClock::StandingClock()
    : m_before(stoppedAt)
{
    stoppedAt = currentTimeMillis();
}

StandingClock::~StandingClock() { stoppedAt = m_before; }

void advanceClock(std::int64_t milliseconds) { clockAhead += milliseconds; }

int currentTimeSeconds() { return static_cast<int>(currentTimeMillis() / 1000); }
int currentRectifiedTimeSeconds() { return timeIn(timeGap); }
int timeIn(std::int64_t seconds, int from)
{
    constexpr std::int64_t last = std::numeric_limits<int>::max();
    return static_cast<int>(std::clamp<std::int64_t>(std::clamp(seconds, -last, last) + from, 0, last));
}
void setTimeGap(int seconds) { timeGap = seconds; }
int getTimeGap() { return timeGap; }

std::string strlwr(std::string text)
{
    for (char& c : text)
        if (c >= 'A' && c <= 'Z')
            c += 'a' - 'A';
    return text;
}

std::string charHex(std::string_view bytes)
{
    std::string digits;
    for (unsigned char byte : bytes) {
        digits += hexDigits[byte >> 4];
        digits += hexDigits[byte & 15];
    }
    return digits;
}

std::string urlEncode(std::string_view text)
{
    std::string encoded;
    for (unsigned char c : text) {
        if (isPlainInUrl(c))
            encoded += static_cast<char>(c);
        else if (c == ' ')
            encoded += '+';
        else
            encoded.append(1, '%').append(charHex({ reinterpret_cast<char*>(&c), 1 }));
    }
    return encoded;
}

bool checkFormat(std::string_view version)
{
    while (!version.empty()) {
        std::string part(version.substr(0, version.find('.')));
        version.remove_prefix(std::min(part.size() + 1, version.size()));
        bool isNumber = std::all_of(part.begin(), part.end(), [](unsigned char c) { return std::isdigit(c); });
        if (!isNumber && std::atoi(part.c_str()) == 0)
            return false;
    }
    return true;
}

std::string md5(std::string_view bytes)
{
    MD5_CTX digest;
    digest.MD5Update(bytes);
    return charHex(digest.MD5Final());
}

bool mk_dir(const std::string& path)
{
    std::error_code ignored;
    std::filesystem::create_directory(path, ignored);
    return std::filesystem::is_directory(path, ignored);
}

bool createDir(const std::string& path)
{
    if (path.find('/') == path.npos)
        return false;
    std::error_code error;
    std::filesystem::create_directories(path, error);
    return !error;
}

bool staysInFolder(const std::string& path)
{
    std::filesystem::path steps(path);
    return steps.is_relative() && steps.has_filename() && steps.filename() != "." && path.find('\0') == path.npos
        && std::find(steps.begin(), steps.end(), "..") == steps.end();
}

void http::initHttp() { engine::HttpClient::instance().setTimeouts(5, 5); }

void http::NBPost(const std::string& url, const std::string& body, engine::Callback<const engine::HttpResponse&> answer)
{
    engine::HttpClient::instance().post(url, body, std::move(answer));
}

} // namespace client
