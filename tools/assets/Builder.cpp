/*
 * Compares a hash of each source with the record that the last run left in the output folder, and
 * lets several threads make those that differ. The order in run() matters: findSources() fills
 * m_kit before make() reads it, and dropRivals() shortens the new record before removeOrphans()
 * compares it with the old one and writeRecord() stores it. A fault in making one source is
 * collected in the result and the others go on, but a file that can't be read or a damaged kit
 * ends the run before the record is written.
 */
#include "tools/assets/Builder.h"

#include "tools/assets/Recipes.h"
#include "tools/assets/Xml.h"

#include <algorithm>
#include <atomic>
#include <future>
#include <set>
#include <sstream>
#include <thread>

namespace fs = std::filesystem;

namespace assets {

namespace {

constexpr const char* recordName = ".made";
constexpr const char* kitFolder = "kit"; // the folder with shapes that drawings use; the game doesn't get it

// The hash is written in hexadecimal, so it has no tab or line break that could upset the record's
// fields.
std::string stateOf(const std::string& content)
{
    std::ostringstream state;
    state << std::hex << std::hash<std::string>()(content);
    return state.str();
}

// If a kit file is damaged, the build ends here, or each drawing would report it.
std::string readKit(const fs::path& path)
{
    std::string content = readFile(path);
    try {
        parseXml(content);
    } catch (const Fault& fault) {
        throw Fault(path.string() + ": " + fault.what());
    }
    return content;
}

} // namespace

Builder::Builder(fs::path source, fs::path output)
    : m_source(std::move(source))
    , m_output(std::move(output))
{
}

Builder::Result Builder::run()
{
    Result result;
    std::vector<Source> sources = findSources(result.faults);
    const Record before = readRecord();
    Record now;
    // Points into sources, which must not change until the workers are done.
    std::vector<const Source*> changed;
    for (const Source& source : sources) {
        if (isCurrent(before, source))
            now[source.name] = before.at(source.name);
        else
            changed.push_back(&source);
    }

    std::atomic<size_t> next = 0;
    std::mutex mutex;
    auto work = [&] {
        // The atomic counter gives each index to one worker only, so no source is made twice, and
        // a worker that is done early takes the next one.
        for (size_t index = next++; index < changed.size(); index = next++) {
            const Source& source = *changed[index];
            try {
                Made made = make(source);
                // The lock begins after make(), so the slow part runs in parallel and only the
                // shared record and result are guarded.
                std::lock_guard lock(mutex);
                now[source.name] = std::move(made);
                ++result.made;
            } catch (const std::exception& fault) {
                std::lock_guard lock(mutex);
                // The source gets no entry in the new record, so the next run tries it again.
                result.faults.push_back(source.path.string() + ": " + fault.what());
            }
        }
    };
    std::vector<std::future<void>> workers;
    for (size_t i = 0; i < std::min<size_t>(std::thread::hardware_concurrency(), changed.size()); ++i)
        workers.push_back(std::async(std::launch::async, work));
    // From here on all workers have ended, and the record and the result can be used without the
    // lock.
    for (auto& worker : workers)
        worker.get();

    dropRivals(now, result);
    removeOrphans(before, now);
    writeRecord(now);
    // The workers finish in a different order each time; sorting keeps the report the same.
    std::sort(result.faults.begin(), result.faults.end());
    return result;
}

std::vector<Builder::Source> Builder::findSources(std::vector<std::string>& faults)
{
    // The hash of the running program is part of each state, so a changed builder makes all assets
    // again.
    static const std::string builder = stateOf(readFile("/proc/self/exe"));
    std::vector<Source> sources;
    m_kit.clear();
    for (const auto& entry : fs::recursive_directory_iterator(m_source)) {
        fs::path name = entry.path().lexically_relative(m_source);
        if (!entry.is_regular_file() || !name.has_parent_path()) // files directly in the source folder are for people, such as README.md
            continue;
        if (*name.begin() == kitFolder)
            m_kit.push_back(readKit(entry.path()));
        else
            sources.push_back({ entry.path(), name.generic_string(), readFile(entry.path()), {} });
    }
    // Has to come before the states are worked out, as the joined files need one too.
    joinTexts(sources, faults);

    // The order in which a folder is listed isn't fixed. Without sorting, the same kit could give
    // another hash and all drawings would be made again.
    std::sort(m_kit.begin(), m_kit.end());
    std::string kit;
    for (const std::string& document : m_kit)
        kit += stateOf(document);
    // Only drawings use the kit, so a change in it leaves the other sources current.
    for (Source& source : sources)
        source.state = builder + stateOf(source.content) + (source.path.extension() == ".svg" ? stateOf(kit) : "");
    return sources;
}

// The texts of a language lie in a folder with one file for each feature. Joins them to the one file that the game
// reads, without those that are damaged.
void Builder::joinTexts(std::vector<Source>& sources, std::vector<std::string>& faults) const
{
    // Gathers the parts at the end of the list, where they can be cut off in one step after they
    // have been copied by folder.
    auto firstPart = std::stable_partition(sources.begin(), sources.end(), [](const Source& source) {
        fs::path name = source.name;
        // the file with a feature's texts has a path such as "config/en/translation/port.xml"
        return *name.begin() != "config" || std::distance(name.begin(), name.end()) != 4;
    });
    std::map<fs::path, std::vector<Source>> folders;
    for (auto part = firstPart; part != sources.end(); ++part)
        folders[part->path.parent_path()].push_back(*part);
    sources.erase(firstPart, sources.end());

    for (auto& [folder, parts] : folders) {
        // A fixed order gives the same joined text, and so the same state, as long as no part
        // changes.
        std::sort(parts.begin(), parts.end(), [](const Source& a, const Source& b) { return a.path < b.path; });
        pugi::xml_document joined;
        pugi::xml_node objects = joined.append_child("objects");
        std::set<std::string> ids;
        for (const Source& part : parts) {
            try {
                appendXml(objects, part.content, ids);
            } catch (const Fault& fault) {
                faults.push_back(part.path.string() + ": " + fault.what());
            }
        }
        // The parts in "config/en/translation" become the source "config/en/translation.xml".
        std::string name = folder.lexically_relative(m_source).generic_string() + ".xml";
        // A single file with that name gives way to the joined one, so the list never holds both.
        if (std::erase_if(sources, [&name](const Source& source) { return source.name == name; }))
            faults.push_back((m_source / name).string() + ": stands beside a folder of texts with its name");
        sources.push_back({ folder, name, printXml(joined), {} });
    }
}

bool Builder::isCurrent(const Record& record, const Source& source) const
{
    // A source is also made again if one of its files has vanished from the output. One that made
    // no files at all is current as long as its state matches.
    auto made = record.find(source.name);
    return made != record.end() && made->second.state == source.state
        && std::all_of(
            made->second.files.begin(), made->second.files.end(), [this](const std::string& file) { return fs::exists(m_output / file); });
}

Builder::Made Builder::make(const Source& source) const
{
    Made made { source.state, {} };
    for (const File& file : makeFiles(source.name, source.content, m_kit)) {
        writeFile(m_output / file.name, file.content);
        made.files.push_back(file.name);
    }
    return made;
}

void Builder::dropRivals(Record& record, Result& result) const
{
    std::map<std::string, std::string> owners;
    // The map is walked in the order of the names, so of two sources that make the same file, the
    // one whose name sorts first keeps it. The other loses its whole entry, and is thus made and
    // reported again in the next run.
    std::erase_if(record, [&](const auto& entry) {
        for (const std::string& file : entry.second.files) {
            auto [owner, isFirst] = owners.emplace(file, entry.first);
            if (isFirst)
                continue;
            result.faults.push_back((m_source / entry.first).string() + ": makes " + file + ", and so does " + owner->second);
            return true;
        }
        return false;
    });
}

void Builder::removeOrphans(const Record& before, const Record& now) const
{
    // Compares files, not sources: a file that another source makes now is kept. The earlier files
    // of a source that failed this time are removed, as it has no entry in the new record.
    std::set<std::string> kept;
    for (const auto& [source, made] : now)
        kept.insert(made.files.begin(), made.files.end());
    for (const auto& [source, made] : before) {
        for (const std::string& file : made.files) {
            if (!kept.contains(file))
                fs::remove(m_output / file);
        }
    }
}

// Reads what the last run has made. Each line has a source's state, its name and the files made of it, separated by
// tabs.
Builder::Record Builder::readRecord() const
{
    Record record;
    // Without a record, as in the first run, every source counts as changed.
    if (!fs::exists(m_output / recordName))
        return record;
    std::istringstream lines(readFile(m_output / recordName));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream fields(line);
        std::string state, name;
        std::getline(fields, state, '\t');
        std::getline(fields, name, '\t');
        Made& made = record[name];
        made.state = state;
        for (std::string file; std::getline(fields, file, '\t');)
            made.files.push_back(file);
    }
    return record;
}

void Builder::writeRecord(const Record& record) const
{
    std::string text;
    for (const auto& [name, made] : record) {
        // The order of the fields has to match readRecord(), and names must not contain tabs or
        // line breaks.
        text += made.state + '\t' + name;
        for (const std::string& file : made.files)
            text += '\t' + file;
        text += '\n';
    }
    writeFile(m_output / recordName, text);
}

} // namespace assets
