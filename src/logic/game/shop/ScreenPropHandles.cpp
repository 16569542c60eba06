/*
 * Using one of these props sends no order from here but opens a screen, which may get one integer:
 * the prop's sid or the number of a horn. Where the screen depends on the player's level, VIP
 * level, alliance or workshop, that is checked first, and a toast or dialog takes the screen's
 * place if the check fails.
 */
#include "game/shop/ScreenPropHandles.h"

#include "common/OpeningLevels.h"
#include "common/PortSite.h"
#include "game/alliance/Alliance.h"
#include "game/building/BuildingSite.h"
#include "game/chat/HornHandler.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/officer/Recruitment.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {

void openFor(const char* screen, int value)
{
    // Keeps the Integer alive until openScreen returns, since the call gets only a bare pointer.
    auto parameter = make<Integer>(value);
    openScreen(screen, parameter.get());
}

void openOfficerSearch()
{
    if (Global::player->getLevel() < OpeningLevels::officers)
        return toast("commander_level_require", OpeningLevels::officers);
    openRecruitment(RecruitPage::Search);
}

} // namespace

void openWorkshop()
{
    if (!Global::player->getIsland()->getBuildingByIndex(PortSite::workshop))
        return toast("need_to_unlock_buildshop");
    openBuilding("PropBuildingScene", PortSite::workshop, Building::Workshop, true);
}

int HornUseHandle::kindOf(int sid)
{
    // The first match wins: a sid that equals sidOf(3), but not sidOf(1) or sidOf(2), gives 3.
    for (int kind = 1; kind <= 4; ++kind)
        if (HornHandler::sidOf(kind) == sid)
            return kind;
    return 0;
}

bool HornUseHandle::isAllowed()
{
    return Global::player->getLevel() >= OpeningLevels::horns && Global::player->getUser_state() >= OpeningLevels::vipForHorns;
}

void HornUseHandle::use(PropHandler& handler, int)
{
    int sid = handler.getPropSid();
    // The dialog names the prop by a key built from its sid: 57 gives "sample_prop_name_57".
    if (!isAllowed())
        return showDialog("world_horn_use_limit", Global::translate("sample_prop_name_" + std::to_string(sid)));
    openFor("UseHornLayer", kindOf(sid));
}

void ExchangeRealityPropHandler::use(PropHandler& handler, int) { openFor("SendPlayerRealityInfo", handler.getPropSid()); }

void JumpPagePropHandler::use(PropHandler& handler, int)
{
    // These numbers must match the jump page types in the static data; another type opens nothing.
    enum Page { Officers = 1, RedEnvelopes = 2, Workshop = 3 };
    switch (PropFactory::instance()->getSample<Prop>(handler.getPropSid())->getJumpPageType()) {
    case Officers:
        return openOfficerSearch();
    case RedEnvelopes:
        return Alliance::own() ? openFor("AllianceRedEnvelopesScene", handler.getPropSid()) : toast("Not_have_Alliance");
    case Workshop:
        return openWorkshop();
    }
}
