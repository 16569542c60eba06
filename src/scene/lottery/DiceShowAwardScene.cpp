/*
 * Reveals awards one by one on a pane over the running scene and lets the player close it only
 * when all have appeared. init() fills the slots and gives each a delayed action, so the whole
 * sequence is planned at once, and offerToClose() is timed to follow the last of them. The hint's
 * visibility doubles as the sign that closing is allowed.
 */
#include "scene/lottery/DiceShowAwardScene.h"

#include "decor/BalancedLines.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// The values are the tags by which nodes are looked up in the layout, so they have to agree with
// it.
enum Part { Heading = 1, Slots, Hint };
enum SlotPart { Picture = 1, Name, Badge, Frame, Count };

void fill(Node& slot, const AwardObj& award)
{
    constexpr float roomForName = 122;
    const RewardLook look = RewardLook::of(award);
    look.picture({ slot.getChildByTag<Sprite>(Picture), slot.getChildByTag<Sprite>(Frame), slot.getChildByTag<Sprite>(Badge) }, 80, 26);
    auto* name = slot.getChildByTag<Label>(Name);
    name->setString(look.name);
    // Comes after setString(), since it is the new name that has to fit.
    fit(*name, roomForName);
    setLabel(slot, Count, "x" + str_kit::getLongNumString(award.getNum()));
}

} // namespace

void DiceShowAwardScene::show(const std::vector<AwardObj>& awards)
{
    if (awards.empty())
        return;
    auto pane = createNode<DiceShowAwardScene>(awards);
    Director::instance().getRunningScene()->addChild(pane, ZOrder::notices);
    NodeTranslator::transZoomIn(pane.get());
}

bool DiceShowAwardScene::init(const std::vector<AwardObj>& awards)
{
    constexpr float pause = 0.3f, grow = 0.3f;
    if (!GlassPane::init())
        return false;
    setCloseType(TapsDoNothing); // until all prizes are shown
    const Size size = getContentSize();
    addChild(ColorLayer::create({ 0, 0, 0, 90 }, size.width, size.height), -1); // the board can still be seen behind the pane
    m_root = LayoutReader::read("activity_LuckyRoulette_showAward.ccbi").root;
    m_root->setPosition(size.width / 2, size.height / 2);
    addChild(m_root);
    m_root->getChildByTag(Heading)->runAction(sequence(delay(pause), engine::show()));
    // Awards beyond `most` aren't shown. Slot tags start at 1, so the first award goes to slot 1.
    const std::size_t count = std::min(awards.size(), most);
    for (std::size_t i = 0; i < count; ++i) {
        Node* slot = m_root->getChildByPath({ Slots, static_cast<int>(i) + 1 });
        fill(*slot, awards[i]);
        slot->setScale(0.7f);
        // A slot grows and settles in 0.6 seconds, and the next begins just then: the first at
        // 0.6, the second at 1.2, the third at 1.8.
        slot->runAction(
            sequence(delay(2 * pause + 2 * grow * static_cast<float>(i)), engine::show(), scaleTo(grow, 1.15f), scaleTo(grow, 1)));
    }
    // Half a second after the last slot has settled: with three awards that is 0.6 + 1.8 + 0.5 =
    // 2.9 seconds.
    scheduleOnce(&DiceShowAwardScene::offerToClose, 2 * pause + 2 * grow * static_cast<float>(count) + 0.5f);
    return true;
}

void DiceShowAwardScene::offerToClose()
{
    setCloseType(ZoomOut);
    m_root->getChildByTag(Hint)->setVisible(true);
}

void DiceShowAwardScene::keyBackSingleClicked()
{
    // The back key is ignored until then, as taps are.
    if (m_root->getChildByTag(Hint)->isVisible())
        close();
}
