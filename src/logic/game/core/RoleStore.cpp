/*
 * Stores short lists of number pairs as texts in the settings, with a key made of the store's
 * name, the role and the last server. has and add build on read and write, which turn a list into
 * a text such as "7*1|12*3|" and back. Each constructed store puts its name into one shared set,
 * through which keepThrough and forget reach all stores.
 */
#include "game/core/RoleStore.h"

#include "engine/file/Settings.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <map>
#include <set>

using engine::Settings;

static std::set<std::string>& names()
{
    // Made at the first call and not destroyed, so that stores which are static objects can
    // register in whatever order they are constructed.
    static auto* names = new std::set<std::string>;
    return *names;
}

RoleStore::RoleStore(std::string name)
    : m_name(std::move(name))
{
    names().insert(m_name);
}

void RoleStore::keepThrough(const std::function<void()>& rename)
{
    Settings& settings = Settings::instance();
    std::map<std::string, std::string> kept;
    // The keys contain the player's name, so the texts must be read before rename changes it;
    // afterwards keyOf gives the new keys.
    for (const std::string& name : names())
        kept[name] = settings.getText(keyOf(name));
    rename();
    for (const auto& [name, text] : kept)
        if (text != settings.getText(keyOf(name)))
            settings.setText(keyOf(name), text);
    settings.flush();
}

void RoleStore::forget(const std::string& role)
{
    for (const std::string& name : names())
        Settings::instance().remove(keyOf(name, role));
    Settings::instance().flush();
}

std::string RoleStore::keyOf(const std::string& name) { return keyOf(name, Global::player ? Global::player->getName() : ""); }

std::string RoleStore::keyOf(const std::string& name, const std::string& role)
{
    return name + "_" + role + "_" + Settings::instance().getText(LoginHandle::LAST_SERVER_ID);
}

std::vector<RoleStore::Entry> RoleStore::read() const
{
    std::vector<Entry> entries;
    for (const std::string& text : str_kit::split(Settings::instance().getText(key()), "|")) {
        std::vector<int> numbers;
        str_kit::setIntArrayContent(numbers, text, "*");
        // Skips pieces that aren't a pair, so an empty text gives an empty list.
        if (numbers.size() == 2)
            entries.push_back({ numbers[0], numbers[1] });
    }
    return entries;
}

void RoleStore::write(const std::vector<Entry>& entries) const
{
    std::string text;
    for (const Entry& entry : entries)
        text += std::to_string(entry.sid) + "*" + std::to_string(entry.count) + "|";
    Settings::instance().setText(key(), text);
    Settings::instance().flush();
}

bool RoleStore::has(int sid) const
{
    const std::vector<Entry> entries = read();
    return std::ranges::find(entries, sid, &Entry::sid) != entries.end();
}

void RoleStore::add(int sid) const
{
    // A known sid keeps its count, as some stores put a time there.
    if (has(sid))
        return;
    std::vector<Entry> entries = read();
    entries.push_back({ sid, 1 });
    write(entries);
}
