/*
 * Shows three tabs and, in makePage(), keeps a typed reference to each page it makes. These
 * references let change() refill the pages that exist and pass over those still null, so a new
 * kind of page must be stored there too.
 */
#include "scene/officer/OfficerManagerScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/officer/OfficerSystem.h"
#include "sample/role/Bubble.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {

Delegating<OfficerManagerScene> officerManagerScene("OfficerManagerScene");

constexpr Point pagePlace { 17, 10 };

} // namespace

bool OfficerManagerScene::init()
{
    if (!PagedScreen::init("officerManager", { "officer", "officerChips", "officer_field_guide" }))
        return false;
    choose(FirstPage);
    markLetters();
    return true;
}

void OfficerManagerScene::markLetters()
{
    // The mark goes to the tab of the chips rather than into the page, so it doesn't depend on
    // m_chips being set.
    showMark(SecondPage, Global::player->isShowBubble(Bubble::officers, OfficerBubble::ReadyToJoin));
}

void OfficerManagerScene::open(Object*) { initAndSlideIn(zOnTop()); }

Ref<Node> OfficerManagerScene::makePage(Page page)
{
    Ref<Node> node;
    if (page == FirstPage)
        node = m_hired = OfficerRosterPage::create(OfficerRosterPage::Hired, pageSize());
    else if (page == SecondPage)
        node = m_chips = OfficerRosterPage::create(OfficerRosterPage::Chips, pageSize());
    else
        node = m_guide = OfficerFAQNode::create(pageSize());
    node->setPosition(pagePlace);
    return node;
}

void OfficerManagerScene::change(Object*, int code)
{
    if (OfficerSystem::changesOfficers(code)) {
        markLetters();
        for (const auto& page : { m_hired, m_chips })
            if (page)
                page->flush();
    }
    // The field guide answers to its own codes, apart from the test above, so one event can
    // refresh both it and the rosters.
    if (m_guide
        && (code == OfficerSystem::eventFieldGuide || code == OfficerSystem::eventState || code == LoginHandle::eventPlayerReplaced))
        m_guide->flush();
}
