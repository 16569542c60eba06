#pragma once

#include "engine/base/Values.h"

#include <string>
#include <string_view>

namespace engine {

// Values that the program remembers between two runs, by key. flush writes the changes to the file; it is called at the
// latest when the program goes to the background or ends. The file's former content stays beside it, to be read if the
// file is damaged.
class Settings {
public:
    static Settings& instance();

    std::string getText(std::string_view key, std::string_view fallback = {}) const { return m_values->text(key, fallback); }
    int getInteger(std::string_view key, int fallback = 0) const { return static_cast<int>(m_values->number(key, fallback)); }
    bool getBool(std::string_view key, bool fallback = false) const { return m_values->flag(key, fallback); }

    void setText(const std::string& key, std::string_view text) { m_values->set(key, text); }
    void setInteger(const std::string& key, int number) { m_values->set(key, make<Integer>(number)); }
    void setBool(const std::string& key, bool truth) { m_values->set(key, make<Bool>(truth)); }
    void remove(std::string_view key);

    bool flush();
    // Why the last flush has failed; empty if it succeeded.
    std::string getFlushFailure() const;
    // Reads the settings file again and forgets changes that weren't flushed.
    void reload();

private:
    Settings();
    static std::string path();
    static std::string formerPath();

    Ref<Dictionary> m_values;
};

} // namespace engine
