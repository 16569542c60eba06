/*
 * Puts the offer of the harbour master's service above a strip with the switch for automatic
 * building. The switch never holds the truth: flush sets it from what is paid and from the
 * player's setting, and switchSetting only sends a request when the two differ. The owner has to
 * call flush when either changes, since nothing here listens for it.
 */
#include "scene/port/AutoBuilding.h"

#include "common/ServiceSid.h"
#include "engine/draw/NineSlice.h"
#include "engine/text/Label.h"
#include "game/building/AutoBuildHandler.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/role/Player.h"
#include "scene/port/PropOffer.h"
#include "ui/Anywhere.h"

using namespace engine;

bool AutoBuilding::init()
{
    constexpr float stripHeight = 58;
    Ref<Node> offer = PropOffer::createForService(ServiceSid::harbourMaster);
    if (!Node::init() || !offer)
        return false;
    addChild(offer);
    Size size = offer->getContentSize();
    offer->setPosition(0, stripHeight);
    setContentSize(size.width, size.height + stripHeight);
    auto ground = NineSlice::createWithSpriteFrameName("ty_82.png");
    ground->setContentSize(size.width, stripHeight - 3);
    ground->setAnchorPoint(0, 0);
    addChild(ground, -1);
    auto caption = Label::create(Global::translate("auto_build"), "Helvetica-Bold", 21);
    caption->setAnchorPoint(0, 0.5f);
    caption->setPosition(18, stripHeight / 2);
    addChild(caption);
    m_switch = createControlSwitch(Global::translate("yes"), Global::translate("no"), { this, &AutoBuilding::switchSetting });
    m_switch->setScale(0.8f);
    m_switch->setAnchorPoint(0.5f, 0.5f);
    m_switch->setPosition(510, stripHeight / 2);
    addChild(m_switch, 1);
    addChild(createAnywhere({ size.width, stripHeight }, [](Object*) { // while the switch is disabled, a tap on the strip tells why
        if (!AutoBuildHandler::isPaid())
            toast("auto_build_unpaid");
    }));
    flush();
    return true;
}

void AutoBuilding::flush()
{
    m_switch->setEnabled(AutoBuildHandler::isPaid());
    m_switch->setOn(AutoBuildHandler::isPaid() && Global::player->getIsAutoBuild(), true);
}

void AutoBuilding::switchSetting()
{
    bool isOn = m_switch->isOn();
    // A switch that merely repeats the player's setting sends nothing, so setting it from code
    // can't cause a request. An unpaid service is shown as off even if the setting is on, hence
    // the second test.
    if (isOn == Global::player->getIsAutoBuild() || !AutoBuildHandler::isPaid())
        return;
    // Only switching on may have to wait.
    int wait = isOn ? AutoBuildHandler::getWait() : 0;
    if (wait == 0)
        return make<AutoBuildHandler>()->switchTo(isOn);
    // The setting must be off here, as it differed from the switch, so this brings the two
    // together again.
    m_switch->setOn(false, true);
    toast("auto_building_time_limit", wait);
}
