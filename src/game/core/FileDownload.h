#pragma once

#include <atomic>
#include <functional>
#include <optional>
#include <string>

// Fetches one file over HTTP. It is written beside, checked and only then put in place.
class FileDownload {
public:
    std::string url;
    std::string path;
    std::optional<std::string> md5; // lower case; without one, every file passes
    int silenceLimit = 30; // seconds without a byte, after which the server counts as gone
    std::function<void(std::size_t bytes)> received;
    const std::atomic<bool>* cancelled = nullptr;

    bool run();

private:
    bool fetch(const std::string& target);
    bool isSound(const std::string& file) const;
};
