/*
 * Lists each spy's rank, level, work, equipment, skills and trainings, then the counts that belong
 * to the whole spy system. A spy's entries all begin with its sid, which keeps the same piece or
 * skill of two spies apart.
 */
#include "stage/Belongings.h"

#include "game/spy/spySystem.h"
#include "sample/role/Player.h"

static Owned spies([](Player&, Belongings& all) {
    spySystem& system = spySystem::instance();
    for (const auto& spy : system.getTheSpyArray()) {
        const std::string name = "spy " + std::to_string(spy->getSid());
        all[name + "'s rank"] = spy->getRank();
        all[name + "'s level"] = spy->getLevel();
        all[name + " can be hired"] = spy->getIsCanUnlock();
        all[name + " works"] = spy->getWorkState();
        all[name + " can leave"] = spy->canLeave();
        all[name + " has news"] = spy->getIsHaveNewReport();
        // The work time is listed only on the way there or back. In other states the entry is
        // missing, while the state itself is still listed.
        if (spy->getWorkState() == spyInfo::SPY_STATE_ARRIVING || spy->getWorkState() == spyInfo::SPY_STATE_RETURNING)
            all[name + " trip ends"] = spy->getWorkTime();
        for (const auto& piece : spy->getTheEquipmentArray())
            all[name + " piece " + std::to_string(piece->getSid())] = piece->getLevel();
        for (const auto& skill : spy->getTheSkillArray()) {
            const std::string which = name + " skill " + std::to_string(skill->getSid());
            // 1 stands for a skill that the spy has, 2 for one that is at work.
            all[which] = 1 + skill->isWorking();
            all[which + " islands"] = static_cast<int>(skill->getTheIslandArray().size());
            // An end is listed only if the skill shows a time and is working.
            if (skill->getIsShowTime() && skill->isWorking())
                all[which + " ends"] = skill->getWorkTime();
        }
        // A training has no value here; the 1 marks that it was done.
        for (const auto& training : spy->getTrained())
            all[name + " training " + std::to_string(training->getSid())] = 1;
    }
    all["intelligence"] = system.getCurEnergy();
    all["spies' lessons bought"] = system.getCurAddCnt();
    all["spies' tutorial"] = system.getGuideStep();
    all["first training confirmed"] = system.getFirstTrain();
});
