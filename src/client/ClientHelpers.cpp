/*
 * Small helpers for clocks, text, digests, folders and HTTP. The clocks build on one another:
 * milliseconds include the advance, seconds are derived from them, and the rectified time adds the
 * server's gap. The advance and the gap are atomic and shared by the whole process; the text
 * helpers keep no state.
 */
#include "client/ClientHelpers.h"

#include "engine/net/HttpClient.h"

#include <openssl/evp.h>

#include <algorithm>
#include <atomic>
#include <charconv>
#include <chrono>
#include <cstdlib>
#include <filesystem>

namespace client {

namespace {

std::atomic<int> timeGap { 0 };
std::atomic<std::int64_t> clockAhead { 0 };
constexpr const char* hexDigits = "0123456789ABCDEF";

bool isPlainInUrl(unsigned char c) { return std::isalnum(c) || c == '-' || c == '.' || c == '_'; }

} // namespace

std::int64_t currentTimeMillis()
{
    auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(now).count() + clockAhead;
}

// Adds up over several calls, whereas setTimeGap replaces the gap.
void advanceClock(std::int64_t milliseconds) { clockAhead += milliseconds; }

int currentTimeSeconds() { return static_cast<int>(currentTimeMillis() / 1000); }
int currentRectifiedTimeSeconds() { return currentTimeSeconds() + timeGap; }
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
    // Unsigned, so that the shift gives 0 to 15 for bytes from 128 on, too.
    for (unsigned char byte : bytes) {
        digits += hexDigits[byte >> 4];
        digits += hexDigits[byte & 15];
    }
    return digits;
}

// Works byte by byte, so a UTF-8 character becomes several escapes: "a b/" gives "a+b%2F".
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
        // The last part has no point behind it, hence the limit.
        version.remove_prefix(std::min(part.size() + 1, version.size()));
        bool isNumber = std::all_of(part.begin(), part.end(), [](unsigned char c) { return std::isdigit(c); });
        // "1.2b" passes, since 2 is read from its last part; "1.b" and "1.0b" don't. An empty part
        // counts as a number.
        if (!isNumber && std::atoi(part.c_str()) == 0)
            return false;
    }
    return true;
}

std::string md5(std::string_view bytes)
{
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &length, EVP_md5(), nullptr);
    return charHex({ reinterpret_cast<char*>(digest), length });
}

bool createDir(const std::string& path)
{
    std::error_code error;
    // The error code decides, because the returned bool is also false where the folder already
    // exists.
    std::filesystem::create_directories(path, error);
    return !error;
}

bool staysInFolder(const std::string& path)
{
    std::filesystem::path steps(path);
    // Whole steps are compared, so "a..b" passes and "a/../b" doesn't. A zero byte is refused
    // because system calls would end the path there.
    return steps.is_relative() && steps.has_filename() && steps.filename() != "." && path.find('\0') == path.npos
        && std::find(steps.begin(), steps.end(), "..") == steps.end();
}

void http::initHttp() { engine::HttpClient::instance().setTimeouts(5, 5); }

void http::NBPost(const std::string& url, const std::string& body, engine::Callback<const engine::HttpResponse&> answer)
{
    engine::HttpClient::instance().post(url, body, std::move(answer));
}

} // namespace client
