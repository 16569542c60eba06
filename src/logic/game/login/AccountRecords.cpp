#include "game/login/AccountRecords.h"

#include "engine/file/Settings.h"
#include "kit/str_kit.h"

using engine::Settings;

namespace {

constexpr const char* settingsKey = "AccountRecord";
constexpr const char* separator = "|";
constexpr std::size_t mostNames = 25;

void store(const std::vector<std::string>& names)
{
    std::string text;
    for (const std::string& name : names)
        text += str_kit::escape(name, separator) + separator;
    Settings::instance().setText(settingsKey, text);
    Settings::instance().flush();
}

} // namespace

std::vector<std::string> AccountRecords::get()
{
    std::string text = Settings::instance().getText(settingsKey);
    if (text.empty())
        return {};
    std::vector<std::string> names = str_kit::split(text, separator);
    for (std::string& name : names)
        name = str_kit::unescape(name, separator);
    return names;
}

void AccountRecords::put(const std::string& account)
{
    std::vector<std::string> names = get();
    std::erase(names, account);
    names.insert(names.begin(), account);
    names.resize(std::min(names.size(), mostNames));
    store(names);
}

void AccountRecords::remove(const std::string& account)
{
    std::vector<std::string> names = get();
    std::erase(names, account);
    store(names);
}
