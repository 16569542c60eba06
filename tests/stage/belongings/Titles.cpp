/*
 * Lists the title worn and the state and progress of each title.
 */
#include "game/social/TittleSystemManager.h"
#include "stage/Belongings.h"

static Owned titles([](Player&, Belongings& all) {
    const auto& manager = TittleSystemManager::instance();
    all["title worn"] = manager.getUsingSid();
    for (const auto& title : manager.getTittleInfoArray()) {
        std::string name = "title " + std::to_string(title->getSid());
        all[name] = title->getIsCanUse();
        all[name + " progress"] = title->getCurrentProgresses();
        // A title with a time of 0 or less gets no end.
        if (title->getTime() > 0)
            all[name + " ends"] = title->getTime();
    }
});
