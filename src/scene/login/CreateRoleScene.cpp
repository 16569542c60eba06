#include "scene/login/CreateRoleScene.h"

#include "classLoad/ClassLoader.h"
#include "decor/CCActionLight.h"
#include "decor/TransMaker.h"
#include "decor/TypedName.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/file/Settings.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginRoad.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {

Delegating<CreateRoleScene> createRoleScene("CreateRoleScene");

// Nodes of createPlayer.ccbi
constexpr int nameBox = 6;
constexpr int menu = 9;
constexpr int headItem = 3; // the tag of a head is this plus the RoleHandler::Head
constexpr int randomItem = 10;

constexpr int longestName = 100;
constexpr float step = 30; // both heads move aside by this, so that the chosen one comes to the middle
constexpr int bright = 100;
constexpr int dim = 40;

} // namespace

void CreateRoleScene::open(Object* mainScreen)
{
    Scene* stage = Director::instance().getRunningScene();
    if ((mainScreen && stage->getChildByTag(tag)) || !init())
        return;
    m_isForPlayer = mainScreen != nullptr;
    if (mainScreen) {
        stage->addChild(Ref<Node>(this), zOnTop(), tag); // lies above any screen that is open when the tutorial ends
        return NodeTranslator::transZoomIn(&root());
    }
    auto background = Sprite::create(getContentSize().height > 960 ? "Default_1136.jpg" : "Default_960.jpg");
    background->setAnchorPoint(0, 0);
    addChild(background, -2);
    Director::instance().replaceScene(Scene::createWith(Ref<CreateRoleScene>(this)));
}

bool CreateRoleScene::init()
{
    if (!FormScreen::init("createPlayer.ccbi"))
        return false;
    m_name = addBox({ nameBox }, longestName, false);
    for (int head : { RoleHandler::Man, RoleHandler::Woman })
        m_places[head - 1] = root().getChildByPath({ menu, headItem + head })->getPosition();
    for (int head : { RoleHandler::Man, RoleHandler::Woman }) {
        Node* picture = root().getChildByPath({ menu, headItem + head });
        picture->setPosition(placeOf(head));
        picture->setScale(scaleOf(head));
        CCActionLight::updateChildren(head == m_head ? bright : dim, picture);
    }
    // Random names are only made in simplified Chinese.
    bool hasNames = Settings::instance().getText(TransMaker::languageKey) == Global::CN_S;
    setShown({ menu, randomItem }, hasNames);
    if (hasNames)
        randomName();
    return true;
}

MenuItem::Handler CreateRoleScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "create", { this, &CreateRoleScene::createRole } }, { "close", { this, &CreateRoleScene::leave } },
            { "selectSex", { this, &CreateRoleScene::selectSex } }, { "randomName", { this, &CreateRoleScene::randomName } } });
}

void CreateRoleScene::randomName()
{
    if (std::string name = Global::randomName(m_head == RoleHandler::Man); !name.empty())
        m_name->setInputText(name);
}

void CreateRoleScene::selectSex(Object* item)
{
    auto* chosen = as<Node>(item);
    auto head = static_cast<RoleHandler::Head>(chosen->getTag() - headItem);
    if (head == m_head || chosen->getRunningActionCount())
        return;
    m_head = head;
    turnHeads();
}

Point CreateRoleScene::placeOf(int head) const { return m_places[head - 1] + Point { m_head == RoleHandler::Man ? step : -step, 0 }; }

float CreateRoleScene::scaleOf(int head) const { return head == m_head ? 1.1f : 0.88f; }

void CreateRoleScene::turnHeads()
{
    constexpr float seconds = 0.2f;
    for (int head : { RoleHandler::Man, RoleHandler::Woman }) {
        Node* picture = root().getChildByPath({ menu, headItem + head });
        bool isChosen = head == m_head;
        picture->runAction(together(CCActionLight::create(seconds / 2, isChosen ? dim : bright, isChosen ? bright : dim),
            scaleTo(seconds, scaleOf(head)), moveTo(seconds, placeOf(head))));
    }
}

void CreateRoleScene::createRole()
{
    std::string name = typedName(*m_name);
    if (name.empty())
        return showDialog("name cannot empty");
    if (m_isForPlayer)
        make<RoleHandler>()->name(name, m_head);
    else
        make<RoleHandler>()->create(name, m_head);
}

void CreateRoleScene::leave()
{
    PromptDialogLayer::create({}, Global::translate("leave_unnamed"),
        { Global::translate("leave_unnamed_yes"), [](Object*) { LoginRoad::returnLoginScene(); }, nullptr },
        { Global::translate("leave_unnamed_no"), {}, nullptr })
        ->show();
}

// Closes the screen when the player has a name. If the server's answer was lost, the next login brings the name.
void CreateRoleScene::change(Object*, int code)
{
    bool isNews = code == RoleHandler::eventNamed || code == LoginHandle::eventLoaded;
    if (isNews && m_isForPlayer && Global::player->getIsRoleCreated())
        removeFromParent();
}
