#pragma once

#include "engine/base/Values.h"

#include <string>
#include <string_view>

namespace engine {

// XML property lists, as dictionaries, arrays, texts, numbers and truth values.
class PropertyList {
public:
    // Null, and a log line with the name, where the list is damaged.
    static Ref<Object> parse(std::string_view text, const std::string& name);
    static std::string print(const Object& value);

    // Null, and a log line, where the file is missing, damaged or holds no dictionary.
    static Ref<Dictionary> readDictionary(const std::string& file);
    static bool write(const std::string& path, const Object& value);
};

} // namespace engine
