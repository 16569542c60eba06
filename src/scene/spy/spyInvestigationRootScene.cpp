/*
 * Shows another player's port and lets the player command his spies there. The port's data comes
 * from the shared spyInvestigationData, which must be filled before the screen opens. init stacks
 * the background, the owner's head panel, the effects and the column of spies; a tap on a spy
 * opens a row of skills beside him. Orders and recalls go out as requests, and changeI removes a
 * spy from the shared data and the screen once he has left.
 */
#include "scene/spy/spyInvestigationRootScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "decor/BalancedLines.h"
#include "decor/CCBlockMenu.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/ColorLayer.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/PromptManager.h"
#include "game/login/LoginHandle.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spyInvestigationData.h"
#include "game/spy/spySystem.h"
#include "kit/str_kit.h"
#include "kit/timeKit.h"
#include "sample/role/Player.h"
#include "scene/main/HeadPanel.h"
#include "scene/main/SpyNodes.h"
#include "scene/port/ProsperousScene.h"
#include "scene/spy/SpyInvestigationScene.h"
#include "scene/spy/SpyOrder.h"
#include "scene/spy/SpyPortrait.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<spyInvestigationRootScene> spyInvestigationRootSceneClass("spyInvestigationRootScene");

constexpr int gemButton = 1;

constexpr Size iconSize { 84, 84 };

Ref<MenuItemSprite> makeButton(const Ref<Node>& picture, const MenuItem::Handler& tapped)
{
    // The picture is centred in a node of fixed size, which keeps portraits and icons of different
    // sizes to the same button area. The node serves for both the normal and the pressed state.
    auto area = Node::create();
    area->setContentSize(iconSize);
    picture->setPosition(iconSize.width / 2, iconSize.height / 2);
    area->addChild(picture);
    return MenuItemSprite::create(area, area, nullptr, tapped);
}

Ref<Sprite> makeIcon(const std::string& frame)
{
    auto icon = Sprite::createWithSpriteFrameName(frame);
    // The width sets the scale for both directions: a frame 168 wide is halved.
    icon->setScale(iconSize.width / icon->getContentSize().width);
    return icon;
}

// Makes a caption that lies across the lower edge of an icon.
Ref<Node> makeCaption(const std::string& text)
{
    constexpr float width = iconSize.width - 4;
    // Long names wrap at 76 points inside a strip 80 wide. The height is measured afterwards, so
    // the strip grows with the number of lines.
    auto label = Label::create(text, Global::globalDefaultFontBold, 15, { width - 4, 0 });
    const float height = label->getContentSize().height + 4;
    auto strip = ColorLayer::create({ 0, 0, 0, 150 }, width, height);
    strip->setPosition(2, 2);
    label->setPosition(width / 2, height / 2);
    strip->addChild(label);
    return strip;
}

// Whether any of the player's spies has laid a torpedo in this port
bool isTorpedoTicking() { return spyInvestigationData::instance().getSpyTorpedoTime() > client::currentTimeSeconds(); }

// Turns the panel's buttons into mere pictures: nobody can buy gems for another player.
void showNoButtons(Menu& buttons)
{
    constexpr float middle = 364; // x of the fields below the gems; the gems move to it
    auto* gems = buttons.getChildByTag<MenuItemSprite>(gemButton);
    gems->setNormalImage(Sprite::createWithSpriteFrameName("hud_cell.png"));
    gems->setPositionX(middle);
    buttons.setEnabled(false);
}

} // namespace

// The parameter isn't read; which port is shown depends on spyInvestigationData alone.
void spyInvestigationRootScene::open(Object*) { initAndSlideIn(zOnTop()); }

bool spyInvestigationRootScene::init()
{
    if (!GameScreen::init())
        return false;
    constexpr Color4 night { 10, 27, 41, 255 }; // shines through the head panel, which is partly transparent
    // The numbers set the depth: background at -100 to -10, head panel at 5, effects and layout at
    // 6, skills at 9 and the spies' heads at 10.
    addChild(CCBlockMenu::create(), -100);
    addChild(ColorLayer::create(night), -20);
    addChild(SpyInvestigationScene::create(), -10);
    addHead();
    addEffects();
    addChild(LayoutReader::read("spy_investigation.ccbi", this).root, 6);
    createSpyHeadList();
    return true;
}

// Shows the port's owner where the main screen shows the player. The owner's resources stay secret.
void spyInvestigationRootScene::addHead()
{
    const auto& port = spyInvestigationData::instance();
    Ref<Node> screen = LayoutReader::read("mainUI.ccbi").root;
    // The whole main layout is loaded for the sake of one panel, so its other parts are hidden.
    for (const Ref<Node>& part : screen->getChildren())
        part->setVisible(part->getTag() == headPanel);
    addChild(screen, 5);
    Node* panel = screen->getChildByTag(headPanel);
    showNoButtons(*panel->getChildByTag<Menu>(HeadPanel::Buttons));
    auto text = [panel](int label) { return panel->getChildByTag<Label>(label); };
    text(HeadPanel::Name)->setString(port.getTargetName());
    fit(*text(HeadPanel::Name), 168);
    text(HeadPanel::Level)->setString(std::to_string(port.getTargetLv()));
    // The loop counts through the tags, so the resources from Gems to Uranium must keep
    // consecutive numbers.
    for (int resource = HeadPanel::Gems; resource <= HeadPanel::Uranium; ++resource)
        text(resource)->setString("???");
    // The function gets the label passed in and captures nothing, so it doesn't depend on this
    // screen.
    keepFresh(Ref<Node>(text(HeadPanel::Clock)), [](Node& label) {
        std::tm now = timeKit::parseGMTime(Global::getSystemTime());
        as<Label>(&label)->setString(formatText("%02d:%02d", now.tm_hour, now.tm_min));
    });
    text(HeadPanel::Prosperity)->setString(formatText("%d/%d", port.getTargetProsperous(), port.getTargetProsperousMax()));
    // The colour follows the percentage: 30 of 120 gives 25. The maximum with 1 prevents a
    // division by zero.
    text(HeadPanel::Prosperity)
        ->setColor(ProsperousScene::getColor(
            static_cast<float>(port.getTargetProsperous()) * 100 / static_cast<float>(std::max(port.getTargetProsperousMax(), 1))));
    fit(*text(HeadPanel::Prosperity), 62);
    text(HeadPanel::Power)->setString(str_kit::getNumString(port.getTargetCombat()));
    Node* frame = panel->getChildByTag(HeadPanel::Frame);
    setLabel(*frame, HeadPanel::Energy, Global::translate("energy"));
    frame->getChildByTag<Sprite>(HeadPanel::Rank)->setSpriteFrame("ui_ruins_" + std::to_string(port.getTargetRank()) + ".png");
    auto head = Player::createRoleHeadNode(port.getTargetHead(), port.getTargetHeadFrame(), iconSize);
    head->setPosition(138, 177);
    frame->addChild(head);
}

void spyInvestigationRootScene::addEffects()
{
    float x = 40;
    for (const Ref<ShortcutNode>& effect :
        { Ref<ShortcutNode>(createNode<SpyDestructionNodeCopy>()), Ref<ShortcutNode>(createNode<SpyTorpedoNodeCopy>()) }) {
        effect->setPosition(x, 20);
        addChild(effect, 6);
        x += 100;
    }
}

// Builds the column anew from the ids in the shared data, so it can be called again after a spy
// has left. An id without a spy is skipped and leaves no gap, because y moves on only after a head
// is added.
void spyInvestigationRootScene::createSpyHeadList()
{
    constexpr float distance = 116, top = 230;
    if (m_spies)
        m_spies->removeFromParent();
    auto menu = Menu::create();
    float y = getContentSize().height - top;
    for (int id : spyInvestigationData::instance().getTheSpyIdArray()) {
        const spyInfo* spy = spySystem::instance().getOneSpyById(id);
        if (!spy)
            continue;
        auto head = makeButton(createSpyPortrait(*spy), [this, id](Object*) { openSpySkillList(id); });
        head->setPosition(getContentSize().width - 66, y);
        // The spy's id becomes the head's tag, by which openSpySkillList finds it.
        menu->addChild(head, 0, id);
        y -= distance;
    }
    m_spies = menu;
    addChild(menu, 10);
}

void spyInvestigationRootScene::closeSkillList()
{
    if (m_skills)
        m_skills->removeFromParent();
    m_skills = nullptr;
    // Without this reset, the next tap on the same spy would count as a second one and open
    // nothing.
    m_chosen = 0;
}

// A second tap on the same spy closes the list of his skills.
void spyInvestigationRootScene::openSpySkillList(int spyId)
{
    constexpr float distance = 96;
    // This must be read before closeSkillList, which sets m_chosen back to 0.
    bool wasOpen = m_chosen == spyId;
    closeSkillList();
    const spyInfo* spy = spySystem::instance().getOneSpyById(spyId);
    const Node* head = m_spies->getChildByTag(spyId);
    if (wasOpen || !spy || !head)
        return;
    m_chosen = spyId;
    auto menu = Menu::create();
    Point place = head->getPosition() - Point { 12, 0 };
    auto add = [&](const std::string& frame, const std::string& name, const MenuItem::Handler& tapped) {
        auto button = makeButton(makeIcon(frame), tapped);
        // Each button moves place another 96 to the left, so the first lies 108 left of the head
        // and the second 204.
        button->setPosition(place = place - Point { distance, 0 });
        button->addChild(makeCaption(name), 1);
        menu->addChild(button);
    };
    for (int sid : { spySkill::Sabotage, spySkill::Torpedo, spySkill::GreatSabotage })
        if (const spySkill* skill = spy->getSkillBySid(sid))
            add(skill->getImageName(), Global::translate(skill->getName()), [this, order = make<SpyOrder>(spyId, sid)](Object*) {
                // A second torpedo is refused while one is ticking in the port, no matter which
                // spy laid it. The check is made at the tap, as the torpedo may have been laid
                // after the list was opened.
                if (order->skill == spySkill::Torpedo && isTorpedoTicking())
                    return PromptManager::instance()->addMsgInstance(Global::translate("mineBoom have"));
                closeSkillList();
                order->ask();
            });
    add("spy_back.png", Global::translate("spy_call_home"), [this, spyId](Object*) { spyBack(spyId); });
    m_skills = menu;
    addChild(menu, 9);
}

void spyInvestigationRootScene::spyBack(int spyId)
{
    const spyInfo* spy = spySystem::instance().getOneSpyById(spyId);
    const spySkill* torpedo = spy ? spy->getSkillBySid(spySkill::Torpedo) : nullptr;
    // The question is asked only while this spy's own torpedo is at work. Otherwise he is called
    // home at once.
    if (!torpedo || !torpedo->isWorking())
        return sureSpyBack(spyId);
    PromptDialogLayer::ask(
        Global::translate("spy_back_torpedo_tip"), "confirm", [held = Weak<spyInvestigationRootScene>(this), spyId](Object*) {
            if (Ref<spyInvestigationRootScene> screen = held.lock())
                screen->sureSpyBack(spyId);
        });
}

void spyInvestigationRootScene::sureSpyBack(int spyId)
{
    closeSkillList();
    // This only sends the request. The head stays in the column until changeI hears that the spy
    // has left.
    make<SpyHandler>()->stopPatrolOrInvestigation(spyId);
}

void spyInvestigationRootScene::changeI(Object*, int code, int spyId)
{
    auto& port = spyInvestigationData::instance();
    // Events about spies who aren't in this port are ignored.
    if (code != spySystem::eventLeft || !port.isThere(spyId))
        return;
    port.removeSpy(spyId);
    // The skill list goes even if it belongs to another spy, because the heads move up when the
    // column is rebuilt and the row would no longer line up.
    closeSkillList();
    if (port.getTheSpyIdArray().empty())
        return close();
    createSpyHeadList();
}

// Closes after a new login: the game knows nothing of the port then, and the spies there may have been beaten meanwhile.
void spyInvestigationRootScene::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced)
        close();
}
