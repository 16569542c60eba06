#pragma once

#include "engine/base/Values.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Reads and writes XML property lists as dictionaries, arrays, texts, numbers and booleans.
class PropertyList {
public:
    // Null, and a line in the log with this name, if the list is damaged.
    static Ref<Object> parse(std::string_view text, const std::string& name);
    static std::string print(const Object& value);

    // Null, and a line in the log, if the file is missing, is damaged or holds no dictionary.
    static Ref<Dictionary> readDictionary(const std::string& file);
    // The dictionary in the file, and behind that of a downloaded file the packaged one's, without damaged ones.
    static std::vector<Ref<Dictionary>> readVersions(const std::string& file);
    static bool write(const std::string& path, const Object& value);
};

} // namespace engine
