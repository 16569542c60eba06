/*
 * Tracks the alliance's boxes: when they close, how many claims are left, and a record of what was
 * found in them. The server's messages set the times and counts, and takeOut also turns each find
 * worth noting into a record. Records are loaded from the device's settings on the first
 * getRecords call for an alliance, and each change is written back. They are stored under the
 * names of player and alliance, so a change of name has to go through followNewName.
 */
#include "game/alliance/AllianceBoxes.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "engine/file/Settings.h"
#include "game/alliance/Alliance.h"
#include "game/login/LoginHandle.h"
#include "game/reward/RewardLook.h"
#include "kit/ClampToInt.h"
#include "kit/str_kit.h"
#include "kit/timeKit.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

void AllianceBoxes::readPeriod(client::IoBuffer& buffer)
{
    m_boxEndTime = buffer.readInt();
    readClaims(buffer);
    // getRecords loads the stored records first, so old ones are removed from the settings too. It
    // is empty without an alliance, which keeps save from being called when key has no alliance to
    // name.
    if (isClosed() && !getRecords().empty()) {
        m_records.clear();
        save();
    }
}

void AllianceBoxes::readClaims(client::IoBuffer& buffer)
{
    m_freeAwardNum = buffer.readUnsignedByte();
    m_awardNum = buffer.readUnsignedShort();
    // The server counts boxes from 0 and the game from 1.
    m_openBox = buffer.readUnsignedByte() + 1;
}

std::vector<AwardObj> AllianceBoxes::takeOut(client::IoBuffer& buffer)
{
    std::vector<AwardObj> awards;
    int boxNo = buffer.readUnsignedByte() + 1;
    for (int i = buffer.limitCount(buffer.readUnsignedByte()); i > 0; --i) {
        AwardObj award;
        bool isAny = award.bytesReadAward(&buffer);
        // Read before the entry can be skipped, because the flag is in the message even if there
        // is no award.
        bool scorecardUsed = buffer.readBoolean();
        if (!isAny || buffer.hasFailed())
            continue;
        awards.push_back(award);
        note(award, boxNo, scorecardUsed);
    }
    readClaims(buffer);
    return awards;
}

// The boxes close one day before the next ones come: with 90000 seconds to the next boxes, 3600
// are left. The result is negative once they have closed.
int AllianceBoxes::getSecondsLeft() const { return clampToInt(std::int64_t(getSecondsToNextBoxes()) - secondsADay); }

int AllianceBoxes::getSecondsToNextBoxes() const { return clampToInt(std::int64_t(m_boxEndTime) - client::currentRectifiedTimeSeconds()); }

std::string AllianceBoxes::getTimeText() const
{
    return isClosed() ? Global::translate("alliance_box_account", str_kit::getTimeString(std::max(getSecondsToNextBoxes(), 0)))
                      : Global::translate("costTime1", str_kit::getTimeString(getSecondsLeft()));
}

// Only finds with a sid get a record: resources and the like aren't worth a line. A player who was removed from his
// alliance before the answer came has no records any more.
void AllianceBoxes::note(const AwardObj& award, int boxNo, bool scorecardUsed)
{
    constexpr std::size_t most = 200;
    if (!Alliance::own() || !AwardObj::hasSid(award.getType()) || RewardLook::ofSid(award.getPropSid()).name.empty())
        return;
    // Called for its effect: the records of the current alliance must be loaded before one is
    // added, or save would overwrite the stored ones.
    getRecords();
    // The newest record stands first, so the one dropped at the limit is the oldest.
    if (m_records.size() >= most)
        m_records.pop_back();
    m_records.insert(m_records.begin(), make<Record>(award.getPropSid(), static_cast<int>(award.getNum()), boxNo, scorecardUsed));
    save();
}

// Loads the records from the device's settings when the player belongs to another alliance than before.
const AllianceBoxes::Records& AllianceBoxes::getRecords()
{
    const Alliance* alliance = Alliance::own();
    int id = alliance ? alliance->getId() : 0;
    // Stores the new id and compares the old one, so the settings are read only when the alliance
    // changes.
    if (std::exchange(m_allianceId, id) == id)
        return m_records;
    m_records.clear();
    if (!alliance)
        return m_records;
    std::string stored = Settings::instance().getText(key());
    for (const std::string& record : stored.empty() ? std::vector<std::string>() : str_kit::split(stored, "|")) {
        std::vector<int> fields;
        str_kit::setIntArrayContent(fields, record, "*");
        // A record without exactly four fields is skipped.
        if (fields.size() == 4)
            m_records.push_back(make<Record>(fields[0], fields[1], fields[2], fields[3] != 0));
    }
    return m_records;
}

void AllianceBoxes::followNewName(const std::function<void()>& rename)
{
    // The records must be loaded while the old names still form the key. After the rename, save
    // writes them under the new key.
    bool hasRecords = !getRecords().empty();
    rename();
    if (hasRecords)
        save();
}

// Needs a player and an alliance, since both are used without a check.
std::string AllianceBoxes::key()
{
    return "alliance_box_record_" + Global::player->getName() + "_" + Alliance::own()->getName() + "_"
        + Settings::instance().getText(LoginHandle::LAST_SERVER_ID);
}

// Writes sid, number, box and flag: 5 pieces of item 1001 from box 2 with a scorecard become
// "1001*5*2*1|". getRecords expects this same order.
void AllianceBoxes::save() const
{
    std::string text;
    for (const Ref<Record>& record : m_records)
        for (auto [number, end] :
            { std::pair(record->itemSid, "*"), { record->num, "*" }, { record->boxNo, "*" }, { record->scorecardUsed, "|" } })
            text += std::to_string(number) + end;
    Settings::instance().setText(key(), text);
    Settings::instance().flush();
}
