#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace assets {

// Makes the game's assets out of their sources. Only sources that have changed since the last run are made again, and
// assets whose source is gone are removed.
class Builder {
public:
    Builder(std::filesystem::path source, std::filesystem::path output);

    struct Result {
        int made = 0;
        std::vector<std::string> faults; // one line for each fault, beginning with the name of the file
    };
    Result run();

private:
    struct Source {
        std::filesystem::path path;
        std::string name; // the source's path in its folder; the asset has the same path, but may have another ending
        std::string content;
        std::string state; // a hash of all that the made files depend on
    };
    struct Made {
        std::string state;
        std::vector<std::string> files;
    };
    using Record = std::map<std::string, Made>; // what was made of each source, by the source's name

    std::vector<Source> findSources(std::vector<std::string>& faults);
    void joinTexts(std::vector<Source>& sources, std::vector<std::string>& faults) const;
    bool isCurrent(const Record& record, const Source& source) const;
    Made make(const Source& source) const;
    void dropRivals(Record& record, Result& result) const;
    void removeOrphans(const Record& before, const Record& now) const;

    Record readRecord() const;
    void writeRecord(const Record& record) const;

    std::filesystem::path m_source;
    std::filesystem::path m_output;
    std::vector<std::string> m_kit;
};

} // namespace assets
