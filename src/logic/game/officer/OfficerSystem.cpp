// The part of OfficerSystem that reads the server's messages

#include "game/officer/OfficerSystem.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/ReadCounted.h"
#include "engine/base/Log.h"
#include "kit/ClampToInt.h"
#include "kit/FindIn.h"
#include "sample/Factories.h"

#include <algorithm>
#include <tuple>

using namespace engine;
using client::IoBuffer;
using client::readCounted;

namespace {

Delegating<OfficerSystem> officerSystem("OfficerSystem");

} // namespace

// Makes the mines once, from openOfficerMinesArray, so that table must be filled before the
// player's OfficerSystem is built. A sid for which the factory makes no mine is left out. Messages
// read later look mines up in this list and add none.
OfficerSystem::OfficerSystem()
{
    for (int sid : openOfficerMinesArray)
        if (Ref<OfficerMine> mine = OfficerEquipFactory::instance()->create<OfficerMine>(sid))
            m_theOfficerMinesArray.push_back(mine);
}

// Carries over just the search counters, because bytesRead doesn't read them: they come through
// bytesReadSearchLimits. Without this step they would fall back to the uncounted defaults.
// `before` must really be an OfficerSystem, as the cast doesn't check it.
void OfficerSystem::takeOver(const PlayerPart& before)
{
    const auto& old = static_cast<const OfficerSystem&>(before);
    m_lowSearches = old.m_lowSearches;
    m_highSearches = old.m_highSearches;
}

void OfficerSystem::bytesRead(IoBuffer& buffer)
{
    bytesReadOfficerSystem(&buffer);
    bytesReadOfficerMineData(&buffer);
    bytesReadOfficerFormationData(&buffer);
}

// The fields have no names in the message, so the order of reads is fixed. It also matters for the
// objects: places are given to officers found by id, so the officers come first, and active skills
// are set on officers in the fleet, so the places come before them.
void OfficerSystem::bytesReadOfficerSystem(IoBuffer* buffer)
{
    bytesReadBriefInfo(buffer);
    bytesReadOfficers(buffer);
    bytesReadOfficersInUse(buffer);
    // With false, the counts in the message replace the held ones. Chips that the message leaves
    // out stay, since the dictionary isn't cleared.
    updateTheOfficerChipsInfoWithNewChipsArray(getNewOfficerChipsArrayWithData(buffer), false);
    bytesReadBookShelfInfo(buffer);
    bytesReadActiveSkillEffect(buffer);
    m_guideMark = buffer->readUnsignedShort();
    m_isSkipGuide = buffer->readBoolean();
    m_isFirstGetAdvanceSearch = buffer->readBoolean();
    bytesReadShopProp(buffer);
    bytesReadOfficerChallenge(buffer);
    bytesReadOfficerFAQ(buffer);
    m_equipIsOpen = buffer->readBoolean();
}

// A negative amount of spirit is stored as 0. The three integers at the end are read and dropped,
// so that the next reader starts at its own field.
void OfficerSystem::bytesReadBriefInfo(IoBuffer* buffer)
{
    m_curExpInPool = buffer->readInt();
    m_curOfficerSpiritAmount = std::max<std::int64_t>(buffer->readLongLong(), 0);
    bytesReadOffcerBoxData(buffer);
    for (int unused = 3; unused > 0; --unused)
        buffer->readInt();
}

void OfficerSystem::bytesReadOffcerBoxData(IoBuffer* buffer)
{
    m_theOfficerBoxSidsAndTimeArray.clear();
    // The 3 is the size of an entry: two bytes for the sid and one for the times.
    readCounted(buffer, buffer->readUnsignedByte(), 3, [&] {
        int sid = buffer->readShort();
        m_theOfficerBoxSidsAndTimeArray.push_back({ sid, buffer->readUnsignedByte() });
    });
}

// The two formats differ in length and the message doesn't say which one it uses, so the caller
// must pass the right `withEquip`. A wrong one would shift all later reads.
OfficerSystem::Officers OfficerSystem::getNewOfficerArrayWithData(IoBuffer* buffer, bool withEquip)
{
    Officers officers;
    readCounted(buffer, buffer->readInt(), withEquip ? 21 : 20, [&] {
        officers.push_back(withEquip ? OfficerInfo::bytesReadOfficerInfo(buffer) : OfficerInfo::bytesReadOfficerInfoWithoutEquip(buffer));
    });
    return officers;
}

OfficerSystem::Officers OfficerSystem::getNewOfficerArrayIncludingPositionInfoWithData(IoBuffer* buffer, bool withEquip)
{
    Officers officers = getNewOfficerArrayWithData(buffer, withEquip);
    // The places follow the officers without a count of their own, one for each officer read. They
    // are matched by id, not by position. Id and location are read before the search, so an
    // unknown id doesn't shift the next pair.
    for (std::size_t i = 0; i < officers.size(); ++i) {
        int id = buffer->readInt();
        int location = buffer->readShort();
        if (OfficerInfo* officer = findIn(officers, id, &OfficerInfo::getTheId)) {
            officer->setTheLocation(location);
            officer->setIsInUse(true);
        }
    }
    return officers;
}

OfficerSystem::Officers OfficerSystem::getNewOfficerChipsArrayWithData(IoBuffer* buffer)
{
    Officers chips;
    readCounted(buffer, buffer->readUnsignedShort(), 8, [&] {
        // The sid is read in its own statement because the order in which arguments are evaluated
        // isn't fixed. Taking off chipSid gives the sid of the officer himself, and the 64-bit
        // subtraction keeps an extreme value from overflowing before it is clamped.
        int sid = buffer->readInt();
        chips.push_back(OfficerInfo::createChips(clampToInt(std::int64_t(sid) - OfficerInfo::chipSid), buffer->readInt()));
    });
    return chips;
}

void OfficerSystem::bytesReadOfficers(IoBuffer* buffer) { updateTheOfficersInfoWithNewOfficersArray(getNewOfficerArrayWithData(buffer)); }

// Updates officers with what the server has sent, but keeps their combination skills, which depend on the officers beside them.
void OfficerSystem::updateTheOfficersInfoWithNewOfficersArray(const Officers& officers)
{
    for (const Ref<OfficerInfo>& officer : officers) {
        // For a new id this makes an empty entry, which is filled below. A known officer is
        // updated in place, so m_theOfficersInUseArray, which shares the object, sees the news
        // too. Officers missing from the list stay as they are.
        Ref<OfficerInfo>& held = m_theOfficersDict[officer->getTheId()];
        if (held) {
            // Must come before the update, which would otherwise bring in the newcomer's
            // combination skills.
            officer->updateSkillInfoArrayWithAnotherComboSkillInfoArray(true, held->getTheComboSkillInfoArray());
            held->updateWithAnotherOfficerInfo(*officer);
        } else {
            held = officer;
        }
    }
}

void OfficerSystem::removeTheOfficerInfoWithId(int id)
{
    // The fleet list holds its own reference, so erasing from the dictionary alone would leave the
    // officer in the fleet.
    std::erase_if(m_theOfficersInUseArray, [id](const auto& officer) { return officer->getTheId() == id; });
    m_theOfficersDict.erase(id);
}

void OfficerSystem::updateTheOfficerChipsInfoWithNewChipsArray(const Officers& chips, bool add)
{
    for (const Ref<OfficerInfo>& gained : chips) {
        Ref<OfficerInfo>& held = m_theOfficerChipsDict[gained->getTheSid()];
        // Taken before the update, which brings in the values of `gained`. With 30 chips held and
        // 12 gained, the result is 42 if `add` is true and 12 if it is false.
        int before = held && add ? held->getChipsNumber() : 0;
        if (!held)
            // a new object, since the award show keeps `gained` to tell how many chips the player has just won
            held = make<OfficerInfo>();
        held->updateWithAnotherOfficerInfo(*gained);
        held->setChipsNumber(clampToInt(std::int64_t(before) + gained->getChipsNumber()));
    }
}

void OfficerSystem::updateTheOfficerChipsInfoWithSummonedOfficerArray(const Officers& officers)
{
    for (const Ref<OfficerInfo>& officer : officers) {
        // The reverse of the step in getNewOfficerChipsArrayWithData: adding chipSid to the
        // officer's sid gives the key of his chips.
        OfficerInfo* chips = getTheOfficersArray(clampToInt(std::int64_t(officer->getTheSid()) + OfficerInfo::chipSid));
        if (!chips)
            continue;
        // With 50 chips and a need of 30, 20 are left. With 30 chips none are left and the entry
        // goes, so that getTheOfficersArray returns null. `chips` may dangle after the erase and
        // isn't used again.
        int left = clampToInt(std::int64_t(chips->getChipsNumber()) - officer->getChipsNumberNeededToGetOfficer());
        chips->setChipsNumber(left);
        if (left < 1)
            m_theOfficerChipsDict.erase(chips->getTheSid());
    }
}

void OfficerSystem::bytesReadOfficersInUse(IoBuffer* buffer)
{
    // The old fleet is cleared first, so an officer whom the message no longer names keeps neither
    // place nor combination skills. The dictionary shares these objects and sees the change.
    for (const Ref<OfficerInfo>& officer : m_theOfficersInUseArray) {
        officer->setTheLocation(0);
        officer->setIsInUse(false);
        officer->resetComboSkills();
    }
    m_theOfficersInUseArray.clear();
    readCounted(buffer, buffer->readUnsignedShort(), 6, [&] {
        int id = buffer->readInt();
        int location = buffer->readShort();
        // An unknown id is skipped after its six bytes have been read, so the next entry still
        // starts in the right place.
        OfficerInfo* officer = getTheOfficerInfoWithId(id);
        if (!officer)
            return;
        officer->setTheLocation(location);
        officer->setIsInUse(true);
        officer->resetComboSkills();
        m_theOfficersInUseArray.emplace_back(officer);
    });
}

void OfficerSystem::bytesReadActiveSkillEffect(IoBuffer* buffer)
{
    m_leadershipIncreased = buffer->readInt();
    // The message names skills but not their owners, so each one is offered to all officers in the
    // fleet.
    readCounted(buffer, buffer->readInt(), 2, [&] {
        int sid = buffer->readShort();
        for (const Ref<OfficerInfo>& officer : m_theOfficersInUseArray)
            officer->setOneSkillInfoDictWithSkillSid_Description_IsActive_IsComboSkill(sid, "", true, true, true);
    });
}

OfficerInfo* OfficerSystem::getTheOfficerInfoWithId(int id) const { return findIn(m_theOfficersDict, id); }
OfficerInfo* OfficerSystem::getTheOfficersArray(int chipSid) const { return findIn(m_theOfficerChipsDict, chipSid); }

void OfficerSystem::bytesReadSearchLimits(IoBuffer* buffer)
{
    // A count from 0 to 10000 is taken as it is. Others give way to the default: a low total of
    // 10001 becomes 20, a high total of -1 becomes 2.
    auto read = [buffer](int uncounted) {
        int count = buffer->readInt();
        return count < 0 || count > 10000 ? uncounted : count;
    };
    // The message sends the total before the current count, the reverse of the order in Searches.
    m_lowSearches.total = read(uncountedLow.total);
    m_lowSearches.current = read(uncountedLow.current);
    m_highSearches.total = read(uncountedHigh.total);
    m_highSearches.current = read(uncountedHigh.current);
}

void OfficerSystem::bytesReadShopProp(IoBuffer* buffer)
{
    m_shopPropFlushTime = buffer->readInt();
    m_theOfficerShopPropArray.clear();
    int id = 0;
    readCounted(buffer, buffer->readUnsignedShort(), 9, [&] {
        auto good = make<OfficerShopProp>();
        // The number goes up for goods that are left out as well. If the second of three is
        // unknown, the kept ones have ids 0 and 2, so an id is no index into the array and
        // getShopProp has to search.
        good->setId(id++);
        good->bytesRead(buffer);
        const SampleFactory* factory = OfficerFactory::instance();
        if (good->getType() == OfficerShopProp::Item)
            factory = PropFactory::instance();
        // Leaves out goods that the static data doesn't know, since no screen could show them.
        if (factory->getSample(good->getPropSid()))
            m_theOfficerShopPropArray.push_back(good);
    });
    m_shopFlushCnt = buffer->readUnsignedByte();
}

OfficerShopProp* OfficerSystem::getShopProp(int id) const { return findIn(m_theOfficerShopPropArray, id, &OfficerShopProp::getId); }

void OfficerSystem::bytesReadBookShelfInfo(IoBuffer* buffer)
{
    readCounted(buffer, buffer->readByte(), 6, [&] {
        int sid = buffer->readShort();
        // An unknown shelf still has four bytes in the message, which must be read to reach the
        // next entry.
        if (BookShelfInfo* shelf = getBookShelfInfo(sid))
            shelf->byteRead(buffer);
        else
            buffer->readInt();
    });
}

BookShelfInfo* OfficerSystem::getBookShelfInfo(int shelfSid)
{
    // Shelves are made when first asked for and then kept, so later calls return the same object.
    // If the factory makes none, the entry stays null and the next call tries again.
    Ref<BookShelfInfo>& shelf = m_bookShelves[shelfSid];
    if (!shelf)
        shelf = OfficerFactory::instance()->create<BookShelfInfo>(shelfSid);
    return shelf.get();
}

void OfficerSystem::bytesReadOfficerFAQ(IoBuffer* buffer)
{
    m_theOfficerFAQArray.clear();
    readCounted(buffer, buffer->readUnsignedShort(), 2, [&] { m_theOfficerFAQArray.push_back(buffer->readUnsignedShort()); });
}

void OfficerSystem::bytesReadOfficerChallenge(IoBuffer* buffer)
{
    m_officerChallengeCurrentCount = buffer->readUnsignedByte();
    readCounted(buffer, buffer->readUnsignedByte(), 3, [&] {
        // Read before the assignment, whose right side is evaluated first: a read inside the
        // brackets would take the stars' byte for the stage. Duels that the message doesn't name
        // keep their stars.
        int stage = buffer->readUnsignedShort();
        m_challengeStars[stage] = buffer->readUnsignedByte();
    });
}

void OfficerSystem::bytesReadOfficerMineData(IoBuffer* buffer)
{
    m_mineDigCurCount = buffer->readInt();
    // The mine's sid and start are in the message only if this flag is true. The start is read
    // even for an unknown mine, to keep the later fields in place.
    if (buffer->readBoolean()) {
        OfficerMine* mine = getMineBySid(buffer->readUnsignedShort());
        int start = buffer->readInt();
        if (mine)
            mine->startDigging(client::timeIn(officerMineDigMaxTime, start));
    }
    m_theOfficerEquipMaterialArray.clear();
    readCounted(buffer, buffer->readUnsignedByte(), 6, [&] {
        int sid = buffer->readUnsignedShort();
        int count = buffer->readInt();
        if (auto material = Ref<OfficerEquipMaterial>::cast(OfficerEquipMaterial::createAmount(sid, count)))
            m_theOfficerEquipMaterialArray.push_back(material);
    });
    // Sorts by type, then sid, then the larger count first: 9 and 5 become -9 and -5. The count is
    // widened before the minus sign, since the lowest int has no positive counterpart.
    std::ranges::stable_sort(m_theOfficerEquipMaterialArray, {},
        [](const auto& material) { return std::tuple(material->getType(), material->getSid(), -std::int64_t(material->getCount())); });
}

OfficerMine* OfficerSystem::getMineBySid(int sid) const { return findIn(m_theOfficerMinesArray, sid, &OfficerMine::getSid); }
OfficerMine* OfficerSystem::getWorkingMine() const { return findIn(m_theOfficerMinesArray, true, &OfficerMine::getIsWorking); }

bool OfficerSystem::isMineFull() const
{
    const OfficerMine* mine = getWorkingMine();
    // False if no mine is at work. A mine whose end is exactly now already counts as full.
    return mine && mine->getTheEndTime() <= client::currentRectifiedTimeSeconds();
}

void OfficerSystem::bytesReadOfficerFormationData(IoBuffer* buffer)
{
    readCounted(buffer, buffer->readUnsignedByte(), 9, [&] {
        int sid = buffer->readUnsignedShort();
        Ref<OfficerFormation> formation = OfficerFormationFactory::instance()->create<OfficerFormation>(sid);
        // The record is read into a temporary object and thrown away, so that the next formation
        // is read from its proper start.
        if (!check(formation != nullptr, "a formation without a template")) {
            OfficerFormation().bytesRead(buffer);
            return;
        }
        formation->bytesRead(buffer);
        // The list isn't cleared beforehand, so a message can bring single formations: each
        // replaces the one with its sid, and the others stay.
        std::erase_if(m_theOfficerFormationArray, [sid](const auto& held) { return held->getSid() == sid; });
        m_theOfficerFormationArray.push_back(formation);
    });
    std::ranges::stable_sort(m_theOfficerFormationArray, {}, [](const auto& formation) { return formation->getOrder(); });
}

OfficerFormation* OfficerSystem::getOfficerFormationByOrder(int order) const
{
    return findIn(m_theOfficerFormationArray, order, &OfficerFormation::getOrder);
}
