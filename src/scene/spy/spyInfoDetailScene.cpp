/*
 * Shows one spy and lets the player raise him with a single button. The screen stores only the
 * spy's id, and flushNode looks the spy up again, then draws one of three states: growing, ready
 * for promotion, or at the top. A tap on the button tests the state anew and leads to a promotion
 * or a purchase of experience. Both only send a request through SpyHandler; the screen is redrawn
 * when change hears of an event that concerns spies or the player.
 */
#include "scene/spy/spyInfoDetailScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Tell.h"
#include "game/guide/GuideTarget.h"
#include "game/login/LoginHandle.h"
#include "game/shop/Cashier.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spyGuideManager.h"
#include "game/spy/spySystem.h"
#include "sample/Factories.h"
#include "sample/role/Player.h"
#include "sample/spy/spyTalentSkill.h"
#include "scene/ClosesWithDay.h"
#include "scene/ColoredText.h"
#include "scene/spy/SpyPortrait.h"
#include "ui/PlaceBehind.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<spyInfoDetailScene> spyInfoDetailSceneClass("spyInfoDetailScene");

// Nodes of spy_info_delail_scene.ccbi
enum Part {
    Menu_ = 1,
    Caption = 3,
    Limit = 8,
    News = 9,
    About = 10,
    Level = 12,
    BarPlace = 13,
    Gem = 14,
    Price = 15,
    Experience = 16,
    Title = 17,
    PortraitPlace = 21,
    Value = 31,
    Gain = 41,
    TalentName = 51 // 52 is the talent's description, 53 the next talent's name, and so on
};
enum Button { Close = 1, Grow };

constexpr Color3 white { 255, 255, 255 };
constexpr Color3 cyan { 0, 252, 255 };
constexpr Color3 pale { 200, 220, 235 };

// Returns the text key of what a spy of this rank learns with the next rank.
std::string comesAfter(int rank)
{
    constexpr int training = 2;
    const auto& skills = spySystem::spyRankUnlockSkillName;
    // Training has no entry of its own in the list, so the ranks after it look one place lower:
    // rank 1 looks up 1, rank 3 looks up 2, rank 4 looks up 3.
    return rank == training ? "spy_training" : Global::valueForLevel(skills, rank < training ? rank : rank - 1);
}

// Joins what the rank itself brings with the names of the talents that unlock at exactly the next
// rank. Talents without a sample are passed over.
std::string newsOfNextRank(spyInfo& spy)
{
    std::string news = Global::translate(comesAfter(spy.getRank()));
    for (int sid : spy.getTalentSidArray())
        if (const auto* talent = spySystemFactory::instance()->getSample<spyTalentSkill>(sid);
            talent && talent->getUnlockRank() == spy.getRank() + 1)
            news += ", " + Global::translate(talent->getName());
    return news;
}

const char* lockOf(int unlockRank)
{
    return unlockRank == 4 ? "spy_talent_lock_1" : unlockRank == 5 ? "spy_talent_lock_2" : "spy_talent_lock";
}

// The price and the extra minutes are both read at the number of purchases made so far, so they
// move on together after a purchase.
int priceOfExperience() { return Global::valueAtIndex(spySystem::spyAddPriceArray, spySystem::instance().getCurAddCnt()); }
int extraMinutes() { return Global::valueAtIndex(spySystem::spyAddExpArray, spySystem::instance().getCurAddCnt()); }
bool mayBuyMore()
{
    // The number of purchases allowed depends on the player's VIP level. A limit of 3 allows a
    // purchase at counts 0, 1 and 2.
    return spySystem::instance().getCurAddCnt() < Global::valueAtIndex(spySystem::spyVipSpeedUpBuyCount, Global::player->getUser_state());
}

} // namespace

void spyInfoDetailScene::open(Object* parameter)
{
    auto* id = as<Integer>(parameter);
    // The layout is loaded last, so an unknown spy costs nothing but the lookup.
    if (!id || !spySystem::instance().getOneSpyById(id->value) || !init("spy_info_delail_scene.ccbi"))
        return;
    // flushNode finds the spy by this id, so it must be set first.
    m_spyId = id->value;
    flushNode();
    GuideTarget::name("spy_close", *part({ Menu_, Close }));
    show(zOnTop());
}

MenuItem::Handler spyInfoDetailScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "close", { this, &spyInfoDetailScene::close } }, { "addGetExpOrRank", { this, &spyInfoDetailScene::addGetExpOrRank } } });
}

void spyInfoDetailScene::flushNode()
{
    // The spy is looked up on each refresh because he may be gone since the last one. The screen
    // closes in that case.
    spyInfo* spy = spySystem::instance().getOneSpyById(m_spyId);
    if (!spy)
        return close();
    setText(Title, Global::translate(spy->getName()));
    setText(Level, "Lv." + std::to_string(spy->getLevel()));
    Node* place = part({ PortraitPlace });
    // Without this, each refresh would stack another portrait on the old one.
    place->removeAllChildren();
    place->addChild(createSpyPortrait(*spy));
    showTalents(*spy);
    showValues(*spy);
    // Readiness is tested first. A spy who has reached his current level limit but isn't ready for
    // a promotion counts as being at the top.
    if (spySystem::getSpyIsCanRankByLvAndRank(*spy))
        showReady(*spy);
    else if (spy->getLevel() >= spySystem::getSpyCurMaxLvByLvAndRank(*spy))
        showAtTop(*spy);
    else
        showGrowing(*spy);
}

void spyInfoDetailScene::showTalents(spyInfo& spy) const
{
    constexpr std::size_t shown = 4;
    const std::vector<int>& sids = spy.getTalentSidArray();
    // The layout has room for four talents, so any beyond that are left out.
    for (std::size_t i = 0; i < std::min(shown, sids.size()); ++i) {
        const auto* talent = spySystemFactory::instance()->getSample<spyTalentSkill>(sids[i]);
        if (!talent)
            continue;
        // Each talent takes two labels, the name and then the description: the third one, with i =
        // 2, uses 55 and 56.
        int label = TalentName + 2 * static_cast<int>(i);
        bool isKnown = spy.getRank() >= talent->getUnlockRank();
        std::string lock = isKnown ? "" : "  " + Global::translate(lockOf(talent->getUnlockRank()));
        setText(label, Global::translate(talent->getName()) + lock);
        setText(label + 1, Global::translate(talent->getDes()));
        part<Label>({ label })->setColor(isKnown ? spySystem::getTalentSkillColorByQuality(talent->getQuality()) : Global::globalDark);
        part<Label>({ label + 1 })->setColor(isKnown ? white : Global::globalDark);
    }
}

// Shows the spy's values without equipment, and what the next level adds. At the end of a rank, shows what the next rank
// adds.
void spyInfoDetailScene::showValues(const spyInfo& spy) const
{
    int level = spy.getLevel(), rank = spy.getRank();
    bool isReady = spySystem::getSpyIsCanRankByLvAndRank(spy);
    // A spy who is ready is compared at the same level with one rank more, any other at the next
    // level with the same rank. The level stops at the current limit, so at level 10 of 10 both
    // sides are equal and no gain appears.
    int nextLevel = isReady ? level : std::min(level + 1, spySystem::getSpyCurMaxLvByLvAndRank(spy));
    int nextRank = isReady ? rank + 1 : rank;
    auto show = [this](int place, int value, int next, bool isRaised, const char* unit) {
        auto* label = part<Label>({ Value + place });
        label->setString(std::to_string(value) + unit);
        label->setColor(isRaised ? cyan : white);
        auto* gain = part<Label>({ Gain + place });
        // An empty text replaces a gain of zero, and clears what an earlier refresh wrote.
        gain->setString(next > value ? "+" + std::to_string(next - value) : "");
        placeBehind(*gain, *label);
    };
    int place = 0;
    for (SpyStat stat : { SpyStat::Attack, SpyStat::Hp, SpyStat::Speed }) {
        int percent = spy.getPercent(stat);
        // Both numbers are rounded down before they are subtracted, so the gain always fits the
        // values shown. With 10 percent, 33 becomes 36 and 34 becomes 37, which shows as +1.
        auto raised = [percent](int value) { return value * (100 + percent) / 100; };
        // The order of the stats sets their labels: attack uses 31 and 41, hit points 32 and 42,
        // speed 33 and 43. Experience follows with 34 and 44.
        show(place++, raised(spy.getOwnValue(stat, level, rank)), raised(spy.getOwnValue(stat, nextLevel, nextRank)), percent > 0, "");
    }
    show(place, spy.getGainExp(level, rank), spy.getGainExp(nextLevel, nextRank), false, "/min");
}

void spyInfoDetailScene::showLimit(const char* text, int level) const
{
    setColoredText(*part({ Limit }), 19, { { Global::translate(text), pale }, { std::to_string(level), Global::globalGreen } });
}

void spyInfoDetailScene::showProgress(const char* picture, float percent, const std::vector<std::pair<std::string, Color3>>& text)
{
    constexpr float width = 382;
    // The picture differs between the states, so a new bar is made each time and the old one has
    // to leave the root first.
    if (m_bar)
        m_bar->removeFromParent();
    m_bar = ProgressBar::createWithSpriteFrameName(picture);
    m_bar->setPosition(part({ BarPlace })->getPosition());
    // The bar is stretched to a fixed width whatever its picture measures: one that is 191 wide
    // gets a scale of 2.
    m_bar->setScale(width / m_bar->getContentSize().width, 1.2f);
    m_bar->setPercentage(percent);
    m_root->addChild(m_bar, 1);
    setColoredText(*part({ Experience }), 18, text);
}

void spyInfoDetailScene::showButton(const char* text, int price, bool isEnabled)
{
    setText(Caption, Global::translate(text));
    auto* button = part<MenuItemSprite>({ Menu_, Grow });
    button->setEnabled(isEnabled);
    // A price of 0 hides the gem and the number. A price the player can't pay turns red but leaves
    // the button enabled; buyExperience deals with it.
    setShown({ Gem, Price }, price > 0);
    setText(Price, std::to_string(price));
    part<Label>({ Price })->setColor(Global::player->getGemNum() < price ? Global::globalRed : white);
}

void spyInfoDetailScene::showGrowing(const spyInfo& spy)
{
    int needed = Global::valueAtIndex(spySystem::spyLvUpNeedExpArray, spy.getLevel());
    // The gain is a number of minutes times the spy's experience per minute. With 60 basic
    // minutes, 30 extra and 5 per minute it is 450.
    const int gain = (spySystem::spyBasicGainExp + extraMinutes()) * spy.getGainExp();
    showLimit("spy_info_limit_lv", spySystem::getSpyCurMaxLvByLvAndRank(spy));
    // The maximum with 1 prevents a division by zero if no experience is needed. 150 of 600 fills
    // 25 percent.
    showProgress("player_info_label_2.png", static_cast<float>(spy.getCurExp()) * 100 / static_cast<float>(std::max(needed, 1)),
        { { std::to_string(spy.getCurExp()), white }, { formatText(" +%d", gain), Global::globalGreen },
            { formatText(" / %d", needed), white } });
    setColoredText(*part({ About }), 18,
        { { Global::translate("spy_info_add_exp_des", spySystem::spyBasicGainExp), pale },
            { formatText("+%d", extraMinutes()), Global::globalGreen }, { Global::translate("spy_info_add_exp_des1"), pale } });
    constexpr int lastToBuyMore = 9; // up to this VIP level, the next one allows more purchases
    bool mayBuy = mayBuyMore();
    setText(News, mayBuy ? "" : Global::translate("spy_vipspeedup_limit"));
    if (mayBuy && priceOfExperience() == 0)
        setText(News, Global::translate("officer_search_free"));
    // Once the purchases are used up, the button stays enabled up to VIP level 9, so that a tap
    // can lead to offerVip. Above that it is disabled, since no higher level would help.
    showButton("spy_add_exp", mayBuy ? priceOfExperience() : 0, mayBuy || Global::player->getUser_state() <= lastToBuyMore);
}

void spyInfoDetailScene::showReady(spyInfo& spy)
{
    const auto& limits = spySystem::spyRankNeedLevel;
    // The rank serves as an index here. With 5 entries, rank 4 reads the last one, and rank 5
    // falls back to the spy's maximum level.
    int next = spy.getRank() < static_cast<int>(limits.size()) ? limits[static_cast<std::size_t>(spy.getRank())] : spy.getMaxLevel();
    showLimit("spy_progress_limit", next);
    showProgress("player_info_label_green.png", 100, { { Global::translate("spy_ready_for_rank"), white } });
    // The equipment condition is red while it isn't met. The button stays enabled even so, and
    // rank then explains what is lacking.
    setColoredText(*part({ About }), 18,
        { { Global::translate("spy_rank_needs_equipment", Global::valueForLevel(spySystem::spyRankNeedEquipLevel, spy.getRank())),
            spySystem::getSpyIsCanRankByEquip(spy) ? white : Global::globalRed } });
    setText(News, Global::translate("spy_rank_unlock_skill", newsOfNextRank(spy)));
    showButton("spy_rank", 0);
}

void spyInfoDetailScene::showAtTop(const spyInfo& spy)
{
    setColoredText(*part({ Limit }), 19, {});
    showProgress("player_info_label_1.png", 100, { { "Max", white } });
    setColoredText(*part({ About }), 18, { { Global::translate("spy_maxlevel_speek_2"), pale } });
    setText(News, Global::translate("spy_maxlevel_speek_1", Global::translate(spy.getName())));
    // The disabled button matters: addGetExpOrRank would take a tap on it for a purchase, as this
    // spy isn't ready for a promotion.
    showButton("spy_rank", 0, false);
}

// The screen's only button promotes the spy if his rank is at its end, else it buys experience.
void spyInfoDetailScene::addGetExpOrRank()
{
    // This is the same test that flushNode uses to choose the caption, made again at the tap
    // because the spy may have changed.
    const spyInfo* spy = spySystem::instance().getOneSpyById(m_spyId);
    if (spy && spySystem::getSpyIsCanRankByLvAndRank(*spy))
        rank(*spy);
    else if (spy)
        buyExperience();
}

void spyInfoDetailScene::rank(const spyInfo& spy)
{
    if (spySystem::getSpyIsCanRankByEquip(spy))
        return make<SpyHandler>()->oneSpyRank(m_spyId);
    showDialog("spy_rank_limit_equip");
}

void spyInfoDetailScene::buyExperience()
{
    // The daily limit comes before the gems, so a player who has used it up is offered VIP rather
    // than asked to pay. A free purchase skips the question.
    if (!mayBuyMore())
        return offerVip();
    int price = priceOfExperience();
    if (!Cashier::hasGems(price))
        return;
    if (price == 0)
        return sureAddGetExp();
    auto question = PromptDialogLayer::create({}, Global::translate("spy_add_exp_tips", price),
        { Global::translate("confirm"), { this, &spyInfoDetailScene::sureAddGetExp } }, { Global::translate("cancel") });
    closeWithDay(*question);
    question->show();
}

// The player can't buy more experience for spies today. Only a higher VIP level allows more.
void spyInfoDetailScene::offerVip()
{
    const Player& player = *Global::player;
    // This is the difference between the cost of the VIP level and the player's getMaxGemNum: with
    // 1000 and 300, the text names 700.
    auto missing = static_cast<int>(Player::getVipCost(player.getUser_state()) - player.getMaxGemNum());
    PromptDialogLayer::ask(Global::translate("spy_addexp_lv_limit", missing), "buy", [](Object*) { openScreen("RechargeBorder"); });
}

void spyInfoDetailScene::sureAddGetExp() { make<SpyHandler>()->buySpyExp(m_spyId); }

void spyInfoDetailScene::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced || code == Player::eventVipLevel || spySystem::concernsSpies(code))
        flushNode();
    // The event carries no spy id here, so the guide is told of a promotion whichever spy this
    // screen shows.
    if (code == spySystem::eventRank)
        spyGuideManager::promoted();
}
