#include "gallery/GamePage.h"

#include "scene/campaign/CheckPointFightSetting.h"
#include "scene/campaign/CheckPointScene.h"
#include "scene/campaign/StoryScene.h"

using namespace engine;

namespace {

Page chart("Campaign chart", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(StoryScene::create()); }); });
Page chapter("Campaign chapter", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(CheckPointScene::create(1)); }); });
Page fight("Campaign fight", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(CheckPointFightSetting::create(1101)); }); });

} // namespace
