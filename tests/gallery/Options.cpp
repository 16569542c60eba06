/*
 * Registers pages for the settings panels. The template panel() serves classes that can be created
 * and shown directly, and screen() serves those opened by name. Both return a function that does
 * nothing until the gallery fills the page.
 */
#include "gallery/GamePage.h"

#include "game/core/Openable.h"
#include "scene/settings/OptListScene.h"
#include "scene/settings/OptNoticeScene.h"
#include "scene/settings/VideoTimeNode.h"

using namespace engine;

namespace {

// Screen is known when compiling, so the closure needs no capture. The class must offer a static
// create() without arguments whose result has show(int).
template <class Screen> std::function<void(Layer&)> panel()
{
    return [](Layer& stage) { asPlayer(stage, [](Node&) { Screen::create()->show(100); }); };
}
std::function<void(Layer&)> screen(const char* name)
{
    return [name](Layer& stage) { asPlayer(stage, [name](Node&) { openScreen(name); }); };
}

Page options("Options", panel<OptListScene>());
Page recording("Recording", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(createNode<VideoTimeNode>()); }); });
Page notices("Options notices", panel<OptNoticeScene>());
Page behaviour("Options game", panel<OptSettingScene>());
Page purchases("Options purchases", panel<OptPurchaseScene>());
Page languages("Options language", screen("ChoiceLanguageBorder"));
Page heads("Options heads", screen("HeadSettingScene"));
Page help("Options help", screen("FAQScene"));
Page roles("Role switch", screen("ChangePlayerBorder"));

} // namespace
