/*
 * Lists everything around the officers: themselves, their chips, formations, shop, reading, mine
 * and duels. Nearly all of it comes from the one OfficerSystem, which has to be up to date before
 * this runs. Several entries pack more than one value into a number or add up a list, so a
 * difference in them tells that something changed but not always what.
 */
#include "stage/Belongings.h"

#include "client/ClientHelpers.h"
#include "game/campaign/StorySceneRules.h"
#include "game/officer/OfficerSystem.h"
#include "sample/role/Player.h"

static Owned officers([](Player&, Belongings& all) {
    OfficerSystem& system = OfficerSystem::instance();
    for (const auto& officer : system.getTheOfficersArray()) {
        const std::string name = "officer " + std::to_string(officer->getTheId());
        // Officer sid 12 with rank 3 and level 45 gives 12345. The parts stay apart as long as the
        // rank is below 10 and the level below 100.
        all[name] = officer->getTheSid() * 1000 + officer->getRank() * 100 + officer->getLevel();
        all[name + " exp"] = officer->getCurExp();
        all[name + " place"] = officer->getTheLocation();
        // Counts the active skills. An officer whose combination skills are all inactive gets 0,
        // one without such skills gets no entry.
        for (const OfficerInfo::Skill& skill : officer->getTheComboSkillInfoArray())
            all[name + " combination"] += skill.isActive;
    }
    for (const auto& chips : system.getTheOfficerChipsArray())
        all["chips " + std::to_string(chips->getTheSid())] = chips->getChipsNumber();
    for (const auto& formation : system.getTheOfficerFormationArray()) {
        const std::string name = "formation " + std::to_string(formation->getSid());
        // Level 4 and activated gives 41.
        all[name] = formation->getLv() * 10 + formation->getIsActivate();
        all[name + " exp"] = formation->getCurExp();
        for (const auto& member : formation->getFormationConstituteArray())
            all[name + " members"] += member->getIsActivate();
    }
    for (const auto& box : system.getTheOfficerBoxSidsAndTimeArray())
        all["box " + std::to_string(box.sid)] = box.times;
    for (const auto& good : system.getTheOfficerShopPropArray())
        all["officers' good " + std::to_string(good->getId())] = good->getIsCanBuy();
    // A shelf for which the system returns null has no entries.
    for (int shelf : { 101, 102, 103 })
        if (BookShelfInfo* reading = system.getBookShelfInfo(shelf)) {
            all["reading " + std::to_string(shelf)] = 1;
            // Once the reading's time has come, its end is no longer listed, but the 1 above stays
            // for as long as the shelf has its record.
            if (reading->getEndTime() > client::currentTimeSeconds())
                all["reading " + std::to_string(shelf) + " ends"] = reading->getEndTime();
        }
    // Adds up the sids of an officer's chips, so their order doesn't matter: 301 and 305 give 606.
    for (const auto& officer : system.getTheOfficersArray())
        for (const auto& chip : officer->getEquipInfoArray())
            all["officer " + std::to_string(officer->getTheId()) + " super chips"] += chip->getSid();
    for (const auto& material : system.getTheOfficerEquipMaterialArray())
        all["officers' material " + std::to_string(material->getSid())] = material->getCount();
    // Without a mine at work the pointer is null, and both entries are 0 instead of being left
    // out.
    const OfficerMine* mine = system.getWorkingMine();
    all["officers' mine"] = mine ? mine->getSid() : 0;
    all["officers' mine ends"] = mine ? mine->getTheEndTime() : 0;
    all["super chips open"] = system.getEquipIsOpen();
    all["deep digs"] = system.getMineDigCurCount();
    all["duels"] = system.getOfficerChallengeCurrentCount();
    // The chapters come from the rules and not from the player's record, so each has an entry.
    for (int duel : OfficerChallengeRules::chapterArray)
        all["duel " + std::to_string(duel)] = system.getOfficerChallengeStar(duel);
    all["officers' ships"] = system.getLeadershipIncreased();
    all["feats"] = system.getCurExpInPool();
    all["officer spirit"] = system.getCurOfficerSpiritAmount();
    all["shop renewals"] = system.getOfficerShopFlushCnt();
    all["field guide"] = static_cast<int>(system.getTheOfficerFAQArray().size());
    all["free searches"] = system.getIsFirstGetAdvanceSearch();
    // Mark 3 with the guide skipped gives 7.
    all["officers' tutorial"] = system.getOfficerSystemGuideMark() * 2 + system.getIsOfficerSystemSkipGuide();
});
