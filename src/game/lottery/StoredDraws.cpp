/*
 * Turns a list of draws into one settings text and back: sid 12 with count 3 is written as 12*3|.
 * A write replaces the whole text under the key, so whoever adds a draw has to pass the earlier
 * ones again.
 */
#include "game/lottery/StoredDraws.h"

#include "engine/file/Settings.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"

using engine::Settings;

std::string StoredDraws::key() const
{
    return m_name + "_" + (Global::player ? Global::player->getName() : "") + "_"
        + Settings::instance().getText(LoginHandle::LAST_SERVER_ID);
}

std::vector<StoredDraws::Draw> StoredDraws::read() const
{
    std::vector<Draw> draws;
    for (const std::string& entry : str_kit::split(Settings::instance().getText(key()), "|")) {
        std::vector<int> numbers;
        str_kit::setIntArrayContent(numbers, entry, "*");
        // An entry that doesn't give exactly two numbers is skipped.
        if (numbers.size() == 2)
            draws.push_back({ numbers[0], numbers[1] });
    }
    return draws;
}

void StoredDraws::write(const std::vector<Draw>& draws) const
{
    std::string text;
    for (const Draw& draw : draws)
        text += std::to_string(draw.sid) + "*" + std::to_string(draw.count) + "|";
    Settings::instance().setText(key(), text);
    Settings::instance().flush();
}
