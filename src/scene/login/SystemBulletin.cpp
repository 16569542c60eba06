/*
 * Frames the bulletin, which the device draws in a web view of its own above a dimmed screen.
 * init() brings that view up and onExit() takes it down, so the two go together whether the
 * button, the back key or eventClosed removes the screen.
 */
#include "scene/login/SystemBulletin.h"

#include "decor/CCBlockMenu.h"
#include "engine/draw/ColorLayer.h"
#include "engine/layout/LayoutReader.h"
#include "extHelper/User.h"
#include "game/core/Bulletin.h"

using namespace engine;

bool SystemBulletin::init()
{
    if (!GameScreen::init())
        return false;
    const Size& size = getContentSize();
    addChild(CCBlockMenu::create(), -100);
    addChild(ColorLayer::create({ 0, 0, 0, 128 }, size.width, size.height), -1);
    Ref<Node> panel = LayoutReader::read("system_bulletin_node.ccbi", this).root;
    panel->setAnchorPoint(0.5f, 0.5f);
    panel->setPosition(size.width / 2, size.height / 2);
    addChild(panel);
    // Comes last, so that a failed GameScreen::init() leaves no web view behind.
    User::showSystemBulletinWebViewWithFrameInJava();
    return true;
}

void SystemBulletin::onExit()
{
    User::removeSystemBulletinWebViewInJava();
    GameScreen::onExit();
}

MenuItem::Handler SystemBulletin::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "closeNode", { this, &SystemBulletin::close } } });
}

void SystemBulletin::change(Object*, int code)
{
    if (code == Bulletin::eventClosed)
        close();
}
