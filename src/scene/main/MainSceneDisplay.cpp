// The head-up display of the main screen: who the player is and what he has.

#include "common/AttributeId.h"
#include "common/OpeningLevels.h"
#include "decor/BalancedLines.h"
#include "decor/TransMaker.h"
#include "dialogs/GlassPane.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/ZOrder.h"
#include "engine/draw/ProgressBar.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/shop/VIPDailyAndWeeklyPackageDataManager.h"
#include "kit/str_kit.h"
#include "kit/timeKit.h"
#include "sample/building/Building.h"
#include "sample/building/Godown.h"
#include "sample/island/Island.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"
#include "scene/main/HeadPanel.h"
#include "scene/main/MainScene.h"
#include "scene/main/ShortcutList.h"
#include "scene/port/ProsperousScene.h"
#include "scene/social/PlayerInfoScene.h"
#include "ui/BobbingMark.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of mainUI.ccbi
constexpr int vipDigits = 20;
constexpr int rechargeMark = 82;
constexpr int vipCaption = 83;

// Tags of what is added to the frame
constexpr int expBar = 5;
constexpr int energyBar = 6;
constexpr int headTag = 30012;

// Pairs each label with the building kind that also serves as key for the player's amount and
// limit of that resource.
constexpr struct {
    int label;
    int kind;
} resources[] = { { HeadPanel::Money, Building::Money }, { HeadPanel::Metal, Building::Metal }, { HeadPanel::Oil, Building::Oil },
    { HeadPanel::Silicon, Building::Silicon }, { HeadPanel::Uranium, Building::Uranium } };

// Sums up the warehouses and adds the player's storage bonus in percent: 5000 and 3000 with a
// bonus of 20 give 8000 * 120 / 100 = 9600. Without a warehouse the result is 0, and then no
// amount is shown in white.
double warehouseCapacity(const Player& player)
{
    double capacity = 0;
    for (const Ref<Building>& building : player.getIsland()->getBuildingByType(Building::Warehouse))
        if (auto* warehouse = as<Godown>(building))
            capacity += static_cast<double>(warehouse->getCapacity());
    return capacity * (player.getAttrAdjustment()->getPercent(AttributeId::storage) + 100) / 100;
}

// Hours and minutes of the system time in GMT, not in the time zone of the device. Used by the
// clock and by the tip, so both agree.
std::string timeOfDay()
{
    std::tm now = timeKit::parseGMTime(Global::getSystemTime());
    return Global::translate("chat_time", timeKit::getTimeFormat(now.tm_hour), timeKit::getTimeFormat(now.tm_min));
}

} // namespace

void MainScene::makeHead()
{
    Node* frame = part({ headPanel, HeadPanel::Frame });
    // `flush` may run many times; without this, heads would pile up on the frame.
    frame->removeChildByTag(headTag);
    const Player& player = *Global::player;
    auto head = Player::createRoleHeadNode(player.getCurrHeadSid(), player.getCurrFrameSid(), { 84, 84 });
    head->setPosition(138, 177); // the node draws its pictures to the lower left of its position
    frame->addChild(head, 0, headTag);
}

// Adds the bars under fixed tags, by which `flushExp` and `flushActive` find them later. It
// doesn't remove earlier ones, so it is meant to run once per layout.
void MainScene::makeBars()
{
    for (auto [picture, tag, height] : { std::tuple("05.png", expBar, 88.f), { "04.png", energyBar, 61.f } }) {
        auto bar = ProgressBar::createWithSpriteFrameName(picture);
        bar->setAnchorPoint(0, 0);
        bar->setPosition(169, height);
        part({ headPanel, HeadPanel::Frame })->addChild(bar, 0, tag);
    }
    setLabel(*m_root, { headPanel, HeadPanel::Frame, HeadPanel::Energy }, Global::translate("energy"));
    bobMark(part({ rechargeMark }));
}

// Brings the whole display up to date. The layout must be loaded and `makeBars` must have run,
// since the nodes are used without a check for null.
void MainScene::flush()
{
    makeHead();
    flushRescoure();
    flushActive();
    flushExp();
    flushWarn();
    showSystemTimes();
    showRechargeMark();
    createProsperousNode();
    m_root->getChildByPath<Sprite>({ headPanel, HeadPanel::Frame, HeadPanel::Rank })
        ->setSpriteFrame("ui_ruins_" + std::to_string(Global::player->getPlayerRank()) + ".png");
}

void MainScene::flushRescoure()
{
    const Player& player = *Global::player;
    auto* name = m_root->getChildByPath<Label>({ headPanel, HeadPanel::Name });
    name->setString(player.getName());
    fit(*name, 168);
    // The exchange stores the new level on each call, so the list is rebuilt only on the step
    // across the threshold. Were it 10, going from 9 to 10 would rebuild the list, and going from
    // 10 to 11 wouldn't.
    if (std::exchange(m_seenLevel, player.getLevel()) < OpeningLevels::officers && player.getLevel() >= OpeningLevels::officers)
        resetNodeList();
    setLabel(*m_root, { headPanel, HeadPanel::Level }, std::to_string(player.getLevel()));
    setLabel(*m_root, { headPanel, HeadPanel::Gems }, str_kit::getLongNumString(player.getGemNum()));
    // Worked out once, because the same capacity applies to each of the resources.
    double warehouses = warehouseCapacity(player);
    for (auto [tag, kind] : resources) {
        auto* label = m_root->getChildByPath<Label>({ headPanel, tag });
        std::int64_t amount = player.getResource(kind);
        label->setString(str_kit::getLongNumString(amount));
        label->setColor(getResourceColor(static_cast<double>(amount), warehouses, static_cast<double>(player.getResourceLimit(kind))));
    }
    showVipLevel();
    showBuildQueueOffer();
    // Sent last, so that listeners find the labels already up to date. It goes out on each call,
    // even if no amount has changed.
    fire(eventResourcesShown);
}

// White below the warehouse capacity, amber from there on, red from the limit on. With 9600 and
// 20000, an amount of 9599 is white, 9600 amber and 20000 red. If the limit isn't above the
// capacity, amber never appears.
Color3 MainScene::getResourceColor(double amount, double warehouses, double limit)
{
    constexpr Color3 white { 255, 255, 255 };
    constexpr Color3 amber { 255, 192, 0 };
    constexpr Color3 red { 255, 0, 0 };
    return amount < warehouses ? white : amount < limit ? amber : red;
}

void MainScene::flushActive()
{
    // Calculated in floating point to keep fractions: 45 of 200 gives 22.5 percent.
    m_root->getChildByPath<ProgressBar>({ headPanel, HeadPanel::Frame, energyBar })
        ->setPercentage(static_cast<float>(Global::player->getEnergy()) * 100 / static_cast<float>(Player::getMaxEnergy()));
}

void MainScene::flushExp()
{
    m_root->getChildByPath<ProgressBar>({ headPanel, HeadPanel::Frame, expBar })->setPercentage(PlayerInfoScene::getExpShare());
}

void MainScene::showVipLevel()
{
    int level = Global::player->getUser_state();
    auto* digits = m_root->getChildByTag<Sprite>(vipDigits);
    digits->setSpriteFrame("vip_num_" + std::to_string(level) + ".png");
    // From level 10 on the picture is wider, so the caption gives way and the digits move to its
    // side of the badge.
    bool hasTwoDigits = level > 9;
    setShown({ vipCaption }, !hasTwoDigits);
    if (hasTwoDigits)
        digits->setPositionX(60);
}

void MainScene::showRechargeMark()
{
    const Player& player = *Global::player;
    const auto& packages = VIPDailyAndWeeklyPackageDataManager::instance();
    setShown({ rechargeMark },
        player.getVipRestrictedToBuyWarn() || player.getIsFirstRecharge() || packages.getVIPPackageCanGet() || packages.getIsHaveCanBuy());
}

void MainScene::showBuildQueueOffer()
{
    ShortcutNode* offer = m_shortcuts ? m_shortcuts->getNodeByName("buildQueueShortcut") : nullptr;
    // Leaves before `m_seenVipLevel` is updated, so a rise that happens while the icon is missing
    // is still noticed once it is there.
    if (!offer)
        return;
    Player& player = *Global::player;
    int level = player.getUser_state();
    // Any difference counts here, but the next condition lets it matter only if the new level
    // allows more queues than the island has. With 2 queues and 3 allowed, the offer starts to
    // pulse.
    bool hasRisen = std::exchange(m_seenVipLevel, level) != level;
    if (hasRisen && player.getIsland()->getBuildingProcessNum() < Global::valueAtIndex(Player::VIP4BUILD_QUEUE, level))
        player.setIsNeedProcess(true); // the offer pulses until the player has looked at it
    // Follows the flag kept by the player object, so the pulse goes on through later calls in
    // which the level hasn't changed.
    ShortcutNode::pulse(*offer, player.getIsNeedProcess());
}

void MainScene::createProsperousNode()
{
    const Player& player = *Global::player;
    auto* boom = m_root->getChildByPath<Label>({ headPanel, HeadPanel::Prosperity });
    boom->setString(std::to_string(player.getBoomValue()) + "/" + std::to_string(player.getBoomLimitValue()));
    boom->setColor(ProsperousScene::getColor());
    // Comes after the text is set, since the width to fit depends on it.
    fit(*boom, 62);
    setLabel(*m_root, { headPanel, HeadPanel::Power }, str_kit::getNumString(player.getFightScore()));
}

void MainScene::showSystemTimes()
{
    setLabel(*m_root, { headPanel, HeadPanel::Clock }, timeOfDay());
    // The pointer is weak and turns null when the tip is gone; then only the clock is updated.
    if (!m_systemTimeTip)
        return;
    std::tm now = timeKit::parseGMTime(Global::getSystemTime());
    // `tm_year` counts from 1900 and `tm_mon` from 0, so 125 and 0 stand for January 2025.
    std::string texts[] = { Global::translate("systemTime"),
        Global::translate(
            "system_time", std::to_string(now.tm_year + 1900), timeKit::getTimeFormat(now.tm_mon + 1), timeKit::getTimeFormat(now.tm_mday)),
        timeOfDay() };
    // The tip's labels are numbered from 1, the texts from 0.
    for (int line = 0; line < 3; ++line)
        setLabel(*m_systemTimeTip.get(), line + 1, texts[line]);
}

void MainScene::showSystemTimesTips()
{
    Ref<Node> tip = LayoutReader::read("small_tips.ccbi").root;
    tip->setAnchorPoint(0.5f, 0.5f);
    tip->setPosition(TransMaker::transPoint(433, 690, 1));
    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    pane->addChild(tip, 0, 100);
    NodeTranslator::transZoomIn(tip.get());
    Director::instance().getRunningScene()->addChild(pane, ZOrder::panes, 205);
    // Must be set before the call below, which fills the tip's texts only through this pointer.
    // The pane owns the tip; this pointer doesn't keep it alive.
    m_systemTimeTip = tip;
    showSystemTimes();
}
