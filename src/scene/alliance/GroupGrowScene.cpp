/*
 * Puts the growth of the player's alliance on a titled page that can be opened by name, and closes
 * it when the membership ends.
 */
#include "scene/alliance/GroupGrowScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "game/alliance/AllianceMembership.h"
#include "scene/EndScreen.h"
#include "scene/alliance/AllianceGrowth.h"
#include "ui/ListPlace.h"

using namespace engine;

namespace {
Delegating<GroupGrowScene> groupGrowScene("GroupGrowScene");
} // namespace

bool GroupGrowScene::init()
{
    constexpr float margin = 12;
    // The alliance is checked first, so without one init fails before the page is set up.
    if (!Alliance::own() || !PagedScreen::init("allianceGrowTitle"))
        return false;
    // A screen 800 high with a title of 80 leaves 800 - 80 - 24 = 696.
    auto growth = AllianceGrowth::create({ pageSize().width, getContentSize().height - screenTitleHeight - 2 * margin });
    growth->setPosition((getContentSize().width - pageSize().width) / 2, margin);
    addChild(growth);
    return true;
}

void GroupGrowScene::open(Object*) { initAndSlideIn(zOnTop()); }

void GroupGrowScene::change(Object*, int code)
{
    if (AllianceMembership::hasEnded(code))
        endScreen(*this, nullptr);
}
