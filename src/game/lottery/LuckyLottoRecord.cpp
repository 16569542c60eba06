/*
 * Keeps the lotto's winnings in memory and mirrors them in the settings as one text of sid*count
 * entries, each closed by a bar. The public methods load before they do anything else, so that a
 * later save can't replace the stored entries with an incomplete list.
 */
#include "game/lottery/LuckyLottoRecord.h"

#include "engine/file/Settings.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

static std::string key()
{
    return "lucky_lotto_record_" + (Global::player ? Global::player->getName() : "") + "_"
        + Settings::instance().getText(LoginHandle::LAST_SERVER_ID);
}

const std::vector<Ref<Record>>& LuckyLottoRecord::getRecords()
{
    load();
    return m_records;
}

// Not before somebody asks: while the player is read, the settings still name the server that he comes from.
void LuckyLottoRecord::load()
{
    // Sets the flag before reading, so that the stored entries are appended just once.
    if (std::exchange(m_isLoaded, true))
        return;
    for (const std::string& entry : str_kit::split(Settings::instance().getText(key()), "|")) {
        std::vector<int> numbers; // sid and count
        str_kit::setIntArrayContent(numbers, entry, "*");
        if (numbers.size() == 2)
            m_records.push_back(make<Record>(numbers[0], numbers[1], 0, false));
    }
}

void LuckyLottoRecord::save()
{
    std::string text;
    for (const Ref<Record>& record : m_records)
        text += std::to_string(record->itemSid) + "*" + std::to_string(record->num) + "|";
    Settings::instance().setText(key(), text);
    Settings::instance().flush();
}

void LuckyLottoRecord::add(const std::vector<AwardObj>& won)
{
    load();
    // Awards whose look has no name are left out.
    for (const AwardObj& award : won)
        if (!RewardLook::ofSid(award.getPropSid()).name.empty())
            m_records.push_back(make<Record>(award.getPropSid(), static_cast<int>(award.getNum()), 0, false));
    // The newest are at the end: of 203 records, the first 3 go.
    if (m_records.size() > most)
        m_records.erase(m_records.begin(), m_records.end() - most);
    save();
}

void LuckyLottoRecord::clear()
{
    load();
    if (m_records.empty())
        return;
    m_records.clear();
    save();
}
