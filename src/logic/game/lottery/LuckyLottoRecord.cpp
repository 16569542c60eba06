/*
 * Keeps the lucky lotto's prizes as records for display and as plain sid and count pairs in the
 * role's store. Access goes through load(), which reads the store once, and changes end with
 * save().
 */
#include "game/lottery/LuckyLottoRecord.h"

#include "game/core/RoleStore.h"
#include "game/reward/RewardLook.h"

using namespace engine;

static const RoleStore stored("lucky_lotto_record");

const std::vector<Ref<Record>>& LuckyLottoRecord::getRecords()
{
    load();
    return m_records;
}

void LuckyLottoRecord::load()
{
    // The flag is set before reading, so an empty store isn't read again either.
    if (std::exchange(m_isLoaded, true))
        return;
    for (const RoleStore::Entry& draw : stored.read())
        m_records.push_back(make<Record>(draw.sid, draw.count, 0, false));
}

void LuckyLottoRecord::save()
{
    std::vector<RoleStore::Entry> draws;
    for (const Ref<Record>& record : m_records)
        draws.push_back({ record->itemSid, record->num });
    stored.write(draws);
}

void LuckyLottoRecord::add(const std::vector<AwardObj>& won)
{
    load();
    // Prizes for which RewardLook has no name are left out of the record.
    for (const AwardObj& award : won)
        if (!RewardLook::ofSid(award.getPropSid()).name.empty())
            m_records.push_back(make<Record>(award.getPropSid(), static_cast<int>(award.getNum()), 0, false));
    if (m_records.size() > most)
        m_records.erase(m_records.begin(), m_records.end() - most);
    save();
}

void LuckyLottoRecord::clear()
{
    // Without loading first, prizes still in the store would look like an empty list and stay
    // there.
    load();
    if (m_records.empty())
        return;
    m_records.clear();
    save();
}
