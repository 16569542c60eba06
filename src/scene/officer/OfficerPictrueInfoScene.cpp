/*
 * Shows one kind of officer in a popup and lets the player step through the kinds of the same
 * quality. m_officer holds the kind shown; init() and turn() replace it and then call flush(),
 * which draws the card and enables the arrows by what neighbour() finds. m_officer must be set
 * before flush(), which uses it unchecked.
 */
#include "scene/officer/OfficerPictrueInfoScene.h"

#include "classLoad/ClassLoader.h"
#include "decor/GraySprite.h"
#include "dialogs/OnTop.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/officer/OfficerSystem.h"
#include "scene/officer/OfficerFAQNode.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<OfficerPictrueInfoScene> officerPictrueInfoScene("OfficerPictrueInfoScene");

constexpr int footMenu = 1;
enum Button { Last = 1, Next };

} // namespace

bool OfficerPictrueInfoScene::init(int sid)
{
    if (!PopupScreen::init("officerInfoScene.ccbi"))
        return false;
    part({ Foot })->setVisible(true);
    for (auto [button, picture] : { std::pair(Last, "left_page_1.png"), { Next, "right_page_1.png" } })
        part<MenuItemSprite>({ Foot, footMenu, button })->setDisabledImage(GraySprite::createWithSpriteFrameName(picture));
    m_officer = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(sid, 1, 1);
    flush();
    return true;
}

void OfficerPictrueInfoScene::open(Object* parameter)
{
    // Only the sid is taken from the parameter, so the officer's own level and rank don't matter
    // here. Without an OfficerInfo nothing opens.
    auto* officer = as<OfficerInfo>(parameter);
    if (officer && init(officer->getTheSid()))
        show(zOnTop());
}

MenuItem::Handler OfficerPictrueInfoScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &OfficerPictrueInfoScene::close } }, { "lastOfficerInfo", [this](Object*) { turn(-1); } },
            { "nextOfficerInfo", [this](Object*) { turn(1); } },
            { "officerGetFunc", { this, &OfficerPictrueInfoScene::officerGetFunc } } });
}

void OfficerPictrueInfoScene::change(Object*, int code)
{
    if (code == OfficerSystem::eventFieldGuide)
        flush();
}

void OfficerPictrueInfoScene::flush()
{
    constexpr float footHeight = 84;
    flushScene(*m_officer, footHeight, true);
    OfficerFAQNode::showKnown(card(), OfficerSystem::instance().isInFieldGuide(m_officer->getTheSid()));
    part<MenuItem>({ Foot, footMenu, Last })->setEnabled(neighbour(-1) != 0);
    part<MenuItem>({ Foot, footMenu, Next })->setEnabled(neighbour(1) != 0);
}

int OfficerPictrueInfoScene::neighbour(int step) const
{
    const std::vector<int>& kinds = OfficerSystem::getTheOfficerRarityArray(m_officer->getQuality());
    auto place = std::ranges::find(kinds, m_officer->getTheSid());
    // With the kinds 11, 12 and 13, a step of 1 from 12 gives 13, and from 13 it gives 0. Only
    // steps of -1 and 1 are covered by these tests of the ends. A sid that isn't in the list gives
    // 0 both ways, which disables both arrows.
    if (place == kinds.end() || (step < 0 ? place == kinds.begin() : place + 1 == kinds.end()))
        return 0;
    return *(place + step);
}

void OfficerPictrueInfoScene::turn(int step)
{
    int sid = neighbour(step);
    if (!sid)
        return;
    m_officer = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(sid, 1, 1);
    flush();
}

void OfficerPictrueInfoScene::officerGetFunc() { openScreen("OfficerAcquireScene", m_officer.get()); }
