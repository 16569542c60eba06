#pragma once

#include "game/shop/UserPropHandle.h"

// Props that take time off what is under way: useless where nothing is.
class LimitUseHandler : public DefaultUseHandle {
public:
    static bool shortens(int sid) { return isForBuilding(sid) || (sid >= 2041 && sid <= 2046); }
    void use(PropHandler& handler, int count) override;

private:
    static bool isForBuilding(int sid) { return sid == 2018 || sid == 2019; }
    static bool isForResearch(int sid) { return sid >= 2041 && sid <= 2043; }
};
