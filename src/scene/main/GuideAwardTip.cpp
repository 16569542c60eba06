/*
 * Shows the rewards of the tutorial above the running scene and, once they are confirmed, leads to
 * a new main scene. init reads the layout and fills its rows from a list in the guide's data.
 * After confirm the steps follow each other as delayed actions of this layer: the tip shrinks, the
 * award flies, and rebuild tries every half second to replace the scene until no layer lies above
 * this one.
 */
#include "scene/main/GuideAwardTip.h"

#include "decor/CCBlockMenu.h"
#include "dialogs/OnTop.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Global.h"
#include "game/guide/GuideDriver.h"
#include "game/main/MainRequests.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/prop/Prop.h"
#include "scene/main/MainScene.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of daily_award_tips_1.ccbi
constexpr int title = 1;
constexpr int menu = 100;
constexpr int buttonCaption = 101;
constexpr int rows = 4; // rows for rewards, each with a label and an icon
constexpr int firstLabel = 2;
constexpr int firstIcon = 11;
constexpr float iconWidth = 60;
constexpr float rowHeight = 62;

// Entries are separated by commas and each is later split at its colon, so "5:2,8:1" means two of
// prop 5 and one of prop 8. Without the text there are no rewards, and the tip opens with all rows
// hidden.
std::vector<std::string> guideAwards()
{
    const std::string* list = GuideDriver::data().getText("guideAward");
    return list ? str_kit::split(*list, ",") : std::vector<std::string> {};
}

} // namespace

bool GuideAwardTip::init()
{
    if (!CustomLayer::init())
        return false;
    Size size = getContentSize();
    addChild(CCBlockMenu::create(), -100);
    addChild(ColorLayer::create({ 0, 0, 0, 128 }, size.width, size.height), -1);
    Layout layout = LayoutReader::read("daily_award_tips_1.ccbi");
    m_tip = layout.root;
    m_tip->setAnchorPoint(0.5f, 0.5f);
    m_tip->setPosition(size.width / 2, size.height / 2);
    addChild(m_tip);
    setLabel(*m_tip, title, Global::translate("get_guildAward"));
    setLabel(*m_tip, buttonCaption, Global::translate("confirm"));
    m_tip->getChildByPath<MenuItem>({ menu, 1 })->setHandler({ this, &GuideAwardTip::confirm });
    addRewards();
    layout.animations->start("startTimeline");
    return true;
}

void GuideAwardTip::show() { Director::instance().getRunningScene()->addChild(Ref<Node>(this), ZOrder::notices, 204); }

void GuideAwardTip::addRewards()
{
    std::vector<std::string> awards = guideAwards();
    // Two rewards leave two rows free, so every label and icon moves down by 62 * 2 / 2 = 62; a
    // single reward leaves three free and moves them by 93.
    const float freeRows = static_cast<float>(rows) - static_cast<float>(awards.size());
    for (int row = 0; row < rows; ++row) {
        auto* icon = m_tip->getChildByTag<Sprite>(firstIcon + row);
        auto* label = m_tip->getChildByTag<Label>(firstLabel + row);
        for (Node* part : { static_cast<Node*>(icon), static_cast<Node*>(label) })
            part->setPositionY(part->getPositionY() - rowHeight * freeRows / 2); // centres the rewards if there are fewer than rows
        std::vector<int> award; // a prop and its count
        if (row < static_cast<int>(awards.size()))
            str_kit::setIntArrayContent(award, awards[static_cast<std::size_t>(row)], ":");
        // An entry that is not exactly two numbers, or whose prop is not found, only hides its own
        // row; the rows below do not move up.
        const auto* prop = award.size() == 2 ? PropFactory::instance()->getSample<Prop>(award[0]) : nullptr;
        icon->setVisible(prop != nullptr);
        label->setVisible(prop != nullptr);
        if (!prop)
            continue;
        icon->setSpriteFrame(prop->getIcon());
        // Has to follow the change of the frame, since the size is that of the new picture. Width
        // alone sets the scale, so a picture 120 wide is halved in both directions.
        icon->setScale(iconWidth / icon->getContentSize().width);
        label->setString(Global::translate(prop->getName()) + " x" + std::to_string(award[1]));
    }
}

void GuideAwardTip::confirm()
{
    // The back key leads here as well as the button. Only the first call gets through, so the
    // message is sent and the chain of actions started just once.
    if (std::exchange(m_isConfirmed, true))
        return;
    m_tip->stopAllActions();
    m_tip->runAction(scaleTo(0.5f, 0));
    MainRequests::tellPower(28);
    // The first delay is as long as the shrinking, so the award flies when the tip is gone.
    runAction(sequence(delay(0.5f), call(this, &GuideAwardTip::flyAward), delay(2), call(this, &GuideAwardTip::rebuild)));
}

void GuideAwardTip::flyAward()
{
    Point from { getContentSize().width / 2, getContentSize().height / 2 };
    Point to { 470, 70 };
    Global::globalListenerList->changePP(nullptr, 0, from, to);
}

// Waits until the player has closed what has opened over the port meanwhile, since that goes with the scene.
void GuideAwardTip::rebuild()
{
    if (!layersAbove(*this).empty())
        runAction(sequence(delay(0.5f), call(this, &GuideAwardTip::rebuild)));
    else
        Director::instance().replaceScene(MainScene::scene());
}
