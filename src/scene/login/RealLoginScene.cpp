#include "scene/login/RealLoginScene.h"

#include "engine/base/Log.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"

using namespace engine;

Ref<Scene> RealLoginScene::scene() { return Scene::createWith(createNode<RealLoginScene>()); }

void RealLoginScene::initScene()
{
    pending("RealLoginScene::initScene");
    const Size& size = getContentSize();
    auto background = Sprite::create(size.height > 1000 ? "Default_1136.jpg" : "Default_960.jpg");
    background->setAnchorPoint(0, 0);
    addChild(background);
    auto shade = ColorLayer::create({ 8, 24, 40, 170 }, size.width, 120);
    shade->setPosition(0, size.height / 2 - 60);
    addChild(shade);
    auto notice = Label::create(Global::translate("login_pending"), Global::globalDefaultFont, 26, { 560, 0 });
    notice->setPosition(size.width / 2, size.height / 2);
    addChild(notice);
}

void RealLoginScene::initEditBox(RealLoginScene*) { pending("RealLoginScene::initEditBox"); }
