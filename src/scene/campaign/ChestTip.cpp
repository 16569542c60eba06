#include "scene/campaign/ChestTip.h"

#include "decor/GraySprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "parser/Factories.h"
#include "sample/prop/AwardObjBag.h"
#include "scene/GlassPane.h"
#include "scene/NodeTranslator.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int titleLabel = 1;
constexpr int textLabel = 2;
constexpr int buttonMenu = 3;
constexpr int buttonLabel = 4;
constexpr int rewardsPlace = 5;
constexpr int grounds[] { 100, 101 }; // of the panel and of the rewards
constexpr int mostRows = 3;
constexpr float columnWidth = 270;
constexpr float rowHeight = 112;

void addReward(Node& place, const AwardObj& award, std::size_t index)
{
    Ref<Node> cell = LayoutReader::read("fight_award_item.ccbi").root;
    RewardLook look = RewardLook::of(award);
    look.picture({ cell->getChildByTag<Sprite>(1) }, 84);
    cell->getChildByTag<Label>(2)->setString(look.name);
    cell->getChildByTag<Label>(3)->setString(str_kit::getLongNumString(award.getNum()));
    constexpr float gap = 4;
    cell->setScale(1 - 2 * gap / columnWidth);
    cell->setPosition(columnWidth * static_cast<float>(index % 2) + gap, -rowHeight * static_cast<float>(index / 2 + 1));
    place.addChild(cell);
}

// No higher than the rewards need it
void fitHeight(Node& panel, std::size_t rewards)
{
    float spare = static_cast<float>(mostRows - std::clamp(static_cast<int>(rewards + 1) / 2, 1, mostRows)) * rowHeight;
    for (int tag : { titleLabel, textLabel, rewardsPlace })
        panel.getChildByTag(tag)->setPositionY(panel.getChildByTag(tag)->getPositionY() - spare);
    for (int tag : grounds) {
        Node* ground = panel.getChildByTag(tag);
        ground->setContentSize(ground->getContentSize().width, ground->getContentSize().height - spare);
        ground->setPositionY(ground->getPositionY() - spare / 2);
    }
    panel.setContentSize(panel.getContentSize().width, panel.getContentSize().height - spare);
}

} // namespace

void ChestTip::show(std::function<void()> open) const
{
    Ref<Node> panel = LayoutReader::read("chest_tip.ccbi").root;
    panel->getChildByTag<Label>(titleLabel)->setString(Global::translate("check_point_chest"));
    panel->getChildByTag<Label>(textLabel)->setString(text);
    panel->getChildByTag<Label>(buttonLabel)->setString(Global::translate(isOpened ? "dailyScene_Button" : "getAward"));
    if (auto* rewards = PropFactory::instance()->getSample<AwardObjBag>(bag)) {
        for (std::size_t i = 0; i < rewards->getAwardArray().size(); ++i)
            addReward(*panel->getChildByTag(rewardsPlace), rewards->getAwardArray()[i], i);
        fitHeight(*panel, rewards->getAwardArray().size());
    }

    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    auto* button = panel->getChildByPath<MenuItemSprite>({ buttonMenu, 1 });
    button->setDisabledImage(GraySprite::createWithSpriteFrameName("button_green_mid_normal.png"));
    button->setEnabled(isReady && !isOpened);
    button->setHandler([open = std::move(open), pane = pane.get()](Object*) {
        open();
        pane->close();
    });
    Size room = pane->getContentSize();
    Size size = panel->getContentSize();
    panel->setPosition((room.width - size.width) / 2, (room.height - size.height) / 2);
    pane->addChild(panel);
    Director::instance().getRunningScene()->addChild(pane, 99999);
    NodeTranslator::transZoomIn(pane.get());
}
