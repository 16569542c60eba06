#include "gallery/GamePage.h"

#include "engine/draw/SpriteFrameCache.h"
#include "game/building/BuildingSite.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginTarget.h"
#include "sample/role/Player.h"
#include "scene/core/LoadResourceScene.h"
#include "scene/main/MainScene.h"
#include "scene/settings/OptListScene.h"
#include "scene/settings/OptNoticeScene.h"
#include "stage/Assets.h"

using namespace engine;

namespace {

// Waits for a player, then shows something.
class Door : public Node {
public:
    explicit Door(std::function<void(Node&)> open)
        : m_open(std::move(open))
    {
    }
    void update(float) override
    {
        if (!m_hasKnocked) {
            LoginTarget target;
            target.account = target.password = "practice";
            LoginHandle::instance().login(target);
            m_hasKnocked = true;
        }
        if (!Global::player)
            return;
        unscheduleUpdate();
        m_open(*getParent());
    }

private:
    std::function<void(Node&)> m_open;
    bool m_hasKnocked = false;
};

void asPlayer(Layer& stage, std::function<void(Node&)> open)
{
    prepareOnlineGame(stage);
    useGameData();
    for (const char* sheet : LoadResourceScene::sharedResources())
        if (std::string_view(sheet).ends_with(".plist"))
            SpriteFrameCache::instance().addSheet(sheet);
    auto door = make<Door>(std::move(open));
    door->scheduleUpdate();
    stage.addChild(door);
}

std::function<void(Layer&)> building(const char* screen, int site, int type)
{
    return [=](Layer& stage) {
        asPlayer(stage, [=](Node&) {
            auto which = make<BuildingSite>(site, type);
            openScreen(screen, which.get());
        });
    };
}

Page mainScreen("Main screen", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(MainScene::create()); }); });
Page options("Options", [](Layer& stage) { asPlayer(stage, [](Node&) { OptListScene::create()->show(100); }); });
Page optionNotices("Options notices", [](Layer& stage) { asPlayer(stage, [](Node&) { OptNoticeScene::create()->show(100); }); });
Page optionGame("Options game", [](Layer& stage) { asPlayer(stage, [](Node&) { OptSettingScene::create()->show(100); }); });
Page optionPurchases("Options purchases", [](Layer& stage) { asPlayer(stage, [](Node&) { OptPurchaseScene::create()->show(100); }); });
Page optionLanguage("Options language", [](Layer& stage) { asPlayer(stage, [](Node&) { openScreen("ChoiceLanguageBorder"); }); });
Page roles("Role switch", [](Layer& stage) { asPlayer(stage, [](Node&) { openScreen("ChangePlayerBorder"); }); });
Page yard("Building yard", building("ChuanWuScene", 10, 6));
Page research("Building research", building("TechnologyScene", 2, 8));
Page workshop("Building workshop", building("PropBuildingScene", 5, 9));
Page newMine("Building new mine", building("CreateBuildingScene", 20, 0));

} // namespace
