#pragma once

#include "engine/base/Values.h"

#include <string>
#include <string_view>

namespace engine {

// What the program remembers between two runs, by key. Changes are kept with flush, at the latest when
// the program goes to the background or ends. What was there before stays beside the file and takes its
// place if it is damaged.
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
    // Why the last flush has failed; empty where it has not.
    std::string getFlushFailure() const;
    // Reads the file again and forgets what was not flushed.
    void reload();

private:
    Settings();
    static std::string path();
    static std::string formerPath();

    Ref<Dictionary> m_values;
};

} // namespace engine
