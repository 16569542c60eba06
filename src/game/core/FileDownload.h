#pragma once

#include <atomic>
#include <functional>
#include <string>

// Fetches one file over HTTP. It is written beside, checked and only then put in place.
class FileDownload {
public:
    std::string url;
    std::string path;
    std::string md5; // lower case; a file without one never passes
    int silenceLimit = 30; // seconds without a byte, after which the server counts as gone
    std::function<void(std::size_t bytes)> received;
    const std::atomic<bool>* cancelled = nullptr;

    bool run();

private:
    bool fetch(const std::string& target);
};
