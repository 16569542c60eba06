#pragma once

#include <atomic>
#include <functional>
#include <optional>
#include <string>

// Downloads one file over HTTP into a temporary file, checks it, and only then moves it to its path.
class FileDownload {
public:
    std::string url;
    std::string path;
    std::optional<std::string> md5; // in lower case; if it is missing, any content is accepted
    int silenceLimit = 30; // seconds without new data after which the download fails
    std::function<void(std::size_t bytes)> received;
    const std::atomic<bool>* cancelled = nullptr;

    bool run();
    // Whether the last run has failed since the device couldn't write the file, mostly for lack of room.
    bool isDiskFull() const { return m_isDiskFull; }

private:
    bool fetch(const std::string& target);
    bool isSound(const std::string& file) const;

    bool m_isDiskFull = false;
};
