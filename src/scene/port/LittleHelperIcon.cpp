/*
 * Shows a button that opens the helper's screen and hides itself unless the tutorial check passes
 * and the setting is on. Its owner calls `flush` after either may have changed.
 */
#include "scene/port/LittleHelperIcon.h"

#include "engine/file/Settings.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/guide/GuideManager.h"
#include "ui/IconName.h"

using namespace engine;

namespace {
constexpr const char* setting = "little_helper_setting";
constexpr int menu = 1;
} // namespace

bool LittleHelperIcon::init()
{
    if (!Node::init())
        return false;
    Settings& settings = Settings::instance();
    // A setting without any text gets switched on here. This must happen before `flush` reads it
    // below; a text that is already stored is left as it is.
    if (settings.getText(setting).empty())
        settings.setBool(setting, true);
    Ref<Node> icon = LayoutReader::read("littleHelper_icon.ccbi").root;
    icon->getChildByPath<MenuItem>({ menu, 1 })->setHandler([](Object*) { openScreen("LittleHelperScene"); });
    nameIcon(*icon, {}, Global::translate("icon_helper"));
    addChild(icon);
    setPosition(530, 294); // a free place between the icons of gifts and the shortcuts
    flush();
    return true;
}

void LittleHelperIcon::flush() { setVisible(isWanted()); }

bool LittleHelperIcon::isSwitchedOn() { return Settings::instance().getBool(setting); }
bool LittleHelperIcon::isWanted() { return GuideManager::checkGuide() && isSwitchedOn(); }
