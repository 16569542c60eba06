/*
 * Trains an officer on one page and promotes him on the other. The screen keeps his id and looks
 * him up again when needed, since he can disappear while it is open. Requests go to the server,
 * and their results come back through change(). After a training, beginLearning() starts a motion
 * in which update() brings the shown level, experience and pool towards the real values;
 * endLearning() sets them to these values. Other changes to officers go through
 * flushOfficerInfo(), which redraws the pages made so far or closes the screen.
 */
#include "scene/officer/OfficerTrainScene.h"

#include "decor/BalancedLines.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/ProgressBar.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/main/Rank.h"
#include "game/officer/OfficerHandler.h"
#include "game/officer/OfficerSystem.h"
#include "game/reward/RewardLook.h"
#include "sample/role/Player.h"
#include "scene/officer/CostCell.h"
#include "scene/officer/OfficerCard.h"
#include "scene/officer/OfficerComparison.h"
#include "scene/officer/StoredAmount.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of officerHonoursNode.ccbi
constexpr int officerDetail = 1; // tag of the part that includes officerDetail.ccbi
constexpr int ownBar = 2;
constexpr int oneCaption = 4;
constexpr int allCaption = 5;
constexpr int poolBar = 6;
constexpr int hint = 7;
// tags within ownBar and poolBar
constexpr int barCaption = 1;
// The size of this node decides the size of the bar, which showBar() stretches to fit.
constexpr int barPlace = 2;
constexpr int barNumbers = 3;
constexpr int barFill = 1; // tag of the ProgressBar that showBar() puts into barPlace

// Nodes of officerAdvancedNode.ccbi
constexpr int comparison = 1;
constexpr int requirements = 2;
// Copies, Gold and Level are 2, 3 and 4; Caption continues at 6.
enum Requirement { Title = 1, Copies, Gold, Level, Caption = 6 };

constexpr Color3 white { 255, 255, 255 };

// A layer above everything else that catches all touches and calls a function for each tap
class TapCatcher : public Layer {
public:
    static Ref<TapCatcher> create(std::function<void()> tapped)
    {
        constexpr int aboveMenus = -1000;
        auto catcher = createNode<TapCatcher>();
        catcher->m_tapped = std::move(tapped);
        catcher->takeTouches(aboveMenus);
        return catcher;
    }
    // Claiming the touch keeps it from the nodes below and brings the end of the touch here.
    bool ccTouchBegan(Touch&) override { return true; }
    void ccTouchEnded(Touch&) override
    {
        // The function can remove this layer from its parent and drop the scene's reference to it.
        // Without a reference of its own, the layer and m_tapped could be destroyed while the
        // function still runs.
        Ref<Node> held(this);
        m_tapped();
    }

private:
    std::function<void()> m_tapped;
};

// Tells why the officer can't learn any more now; empty if he can.
std::string limitOf(const OfficerInfo& officer)
{
    // The reasons are checked in a fixed order and the first that applies is told, so the
    // officer's highest level comes before the player's level and the rank.
    const int level = officer.getLevel();
    if (level >= officer.getMaxLevel())
        return Global::translate("officer_maxLevel");
    // An officer can't pass the player's level. If both are at 20, the text names 21 as the level
    // that the player needs.
    if (level >= Global::player->getLevel())
        return Global::translate("officer_needToLevelUpPlayerLevel", level + 1);
    // The rank holds him back only while he can still be promoted.
    if (officer.getRank() < officer.getMaxRank() && level >= officer.getOfficerLevelNeededToPromoteRank())
        return Global::translate("officer_needToLevelUpAdvance");
    return {};
}

// Shows a value on a bar. If there is no highest value, the bar is full.
void showBar(Node& group, float value, int most)
{
    Node* place = group.getChildByTag(barPlace);
    // The bar is made at the first call and found by its tag later, so repeated calls don't pile
    // up bars.
    auto* bar = place->getChildByTag<ProgressBar>(barFill);
    if (!bar) {
        auto made = ProgressBar::createWithSpriteFrameName("officer_progress.png");
        made->setScale(
            place->getContentSize().width / made->getContentSize().width, place->getContentSize().height / made->getContentSize().height);
        place->addChild(made, 0, barFill);
        bar = made.get();
    }
    // A value of 50 out of 200 gives 25. Values above the highest are capped at 100, and a highest
    // value of 0 never gets into the division.
    bar->setPercentage(most > 0 ? std::min(value * 100 / static_cast<float>(most), 100.f) : 100);
    // The numbers drop the fraction that a value has during the motion: 12.7 is shown as 12.
    showStoredAmount(*group.getChildByTag<Label>(barNumbers), Global::translate("officer_chips_num", static_cast<int>(value), most),
        value >= static_cast<float>(most));
}

} // namespace

void OfficerTrainScene::open(int officerId, Purpose purpose)
{
    // If init() fails, for example because the player doesn't have the officer, there is no screen
    // to slide in.
    if (auto screen = createNode<OfficerTrainScene>(officerId, purpose))
        screen->slideIn(zOnTop());
}

bool OfficerTrainScene::init(int officerId, Purpose purpose)
{
    // Must come first, because officer() searches by this id.
    m_id = officerId;
    if (!PagedScreen::init("officerManager", { "officer_honours", "officer_advanced" }) || !officer())
        return false;
    choose(purpose == Training ? FirstPage : SecondPage);
    return true;
}

MenuItem::Handler OfficerTrainScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // Names that aren't listed here get the handler that PagedScreen finds.
    return handlerNamed(name,
        { { "singleHonours", [this](Object*) { giveExp(OfficerHandler::OnePortion); } },
            { "allHonours", [this](Object*) { giveExp(OfficerHandler::WholePool); } },
            { "officerAdvanced", { this, &OfficerTrainScene::officerAdvanced } } },
        PagedScreen::onResolveCCBCCMenuItemSelector(name));
}

Ref<Node> OfficerTrainScene::makePage(Page page)
{
    const bool isHonours = page == FirstPage;
    Ref<Node> node = LayoutReader::read(isHonours ? "officerHonoursNode.ccbi" : "officerAdvancedNode.ccbi", this).root;
    const Size size = node->getContentSize();
    node->setPosition((getContentSize().width - size.width) / 2, 12 + (pageSize().height - size.height) / 2);
    if (isHonours) {
        // Must be set before endLearning(), which draws into this node.
        m_honours = node;
        setLabel(*node, oneCaption, Global::translate("officer_one_honours"));
        setLabel(*node, allCaption, Global::translate("officer_all_honours"));
        auto* source = node->getChildByTag<Label>(hint);
        source->setString(Global::translate("officer_feats_hint"));
        balanceLines(*source);
        setLabel(*node, { poolBar, barCaption }, Global::translate("officer_ownExp"));
        // No motion runs yet; the call is used to take over the real level, experience and pool
        // and to draw them for the first time.
        endLearning();
    } else {
        m_advanced = node;
        flushOfficerAdvancedInfo();
        Ref<Node> needs = node->getChildByTag(requirements);
        setLabel(*needs, Title, Global::translate("officer_advanced_need"));
        setLabel(*needs, Caption, Global::translate("officer_advanced"));
        // The money and the number of cards can change without a change to this officer, so the
        // requirements are also refreshed on their own.
        keepFresh(needs, [this](Node& shown) { flushRequirements(shown); });
    }
    return node;
}

OfficerInfo* OfficerTrainScene::officer() const { return OfficerSystem::instance().getTheOfficerInfoWithId(m_id); }

void OfficerTrainScene::flushOfficerInfo()
{
    // Comes first because the functions below use the officer without checking for null.
    if (!officer())
        return close();
    // Each page is null until it has been made, so a page the player hasn't opened is left out.
    if (m_honours)
        endLearning();
    if (m_advanced)
        flushOfficerAdvancedInfo();
}

void OfficerTrainScene::change(Object*, int code)
{
    // A training is shown as a motion instead of a sudden redraw, provided that the page with the
    // bars exists.
    if (code == OfficerSystem::eventTrained && officer() && m_honours)
        return beginLearning();
    // Other changes must not cut the motion short. Nothing is lost by waiting: update() reads the
    // real values each time, and the motion ends in flushOfficerInfo(), which redraws both pages.
    // A missing officer or a replaced player is dealt with at once.
    const bool isLearning = m_tapCatcher && officer() && code != LoginHandle::eventPlayerReplaced;
    if (OfficerSystem::changesOfficers(code) && !isLearning)
        flushOfficerInfo();
}

void OfficerTrainScene::giveExp(int portion)
{
    const OfficerInfo* trained = officer();
    if (!trained)
        return;
    if (const std::string limit = limitOf(*trained); !limit.empty())
        return PromptDialogLayer::tell(limit);
    // The function holds copies of the id and the portion and not the screen, so it doesn't depend
    // on the screen still being open when the player answers.
    PromptDialogLayer::askIfAstray(Global::translate("officer_honours_sure"), "officer_honours", [id = m_id, portion](Object*) {
        make<OfficerHandler>()->sendGiveOfficerExpRequestToServerWithOffierId_expType(id, static_cast<OfficerHandler::Portion>(portion));
    });
}

void OfficerTrainScene::showLevel(int level)
{
    const OfficerInfo& trained = *officer();
    // Makes a form of the officer with his present rank but the given level. The experience isn't
    // touched, so the callers set m_shownExp themselves.
    m_shown = OfficerComparison::formOf(trained, trained.getTheSid(), trained.getRank(), level);
    OfficerCard::setOfficerInfo(*m_shown, *m_honours->getChildByPath({ officerDetail, OfficerCard::DetailCard }));
    OfficerCard::setOfficerPropertyNew(*m_shown, *m_honours->getChildByPath({ officerDetail, OfficerCard::DetailProperties }));
}

void OfficerTrainScene::flushExpProgress()
{
    constexpr float captionRoom = 560;
    showBar(*m_honours->getChildByTag(poolBar), m_shownPool, OfficerSystem::theExpLimit());
    Node& own = *m_honours->getChildByTag(ownBar);
    // The highest value belongs to the shown level, which during the motion can be lower than the
    // real one.
    showBar(own, m_shownExp, m_shown->getExpForLevelUp());
    // The real officer already has his new level while the bars still move, so a limit would
    // appear too early; it is held back until the catcher is gone.
    const std::string limit = m_tapCatcher ? "" : limitOf(*officer());
    auto* caption = own.getChildByTag<Label>(barCaption);
    caption->setString(limit.empty() ? Global::translate("officer_needToLevelUpExp") : limit);
    fit(*caption, captionRoom);
    caption->setColor(limit.empty() ? white : Global::globalRed);
    // A limit takes the place of the numbers.
    own.getChildByTag(barNumbers)->setVisible(limit.empty());
}

void OfficerTrainScene::beginLearning()
{
    // If a motion is already running, it simply goes on towards the newer values, and no second
    // catcher is added.
    if (m_tapCatcher)
        return;
    m_tapCatcher = TapCatcher::create([this] { flushOfficerInfo(); });
    addChild(m_tapCatcher);
    scheduleUpdate();
}

void OfficerTrainScene::update(float seconds)
{
    constexpr float levelsInASecond = 2;
    const OfficerInfo* trained = officer();
    if (!trained)
        return close();
    // On the levels before the real one the bar fills up completely; on the real one it stops at
    // the officer's experience, or at a full bar if he has more.
    const bool isLastLevel = m_shown->getLevel() >= trained->getLevel();
    const auto needed = static_cast<float>(m_shown->getExpForLevelUp());
    const float goal = isLastLevel ? std::min(needed, static_cast<float>(trained->getCurExp())) : needed;
    // Fills two levels a second whatever their size: with 100 needed, 0.1 seconds bring 20. From
    // 90, only the missing 10 are added, so a step never passes the end of a level.
    const float learned = std::min(needed * levelsInASecond * seconds, goal - m_shownExp);
    // Must be checked before the next level is shown, or the motion would run past the real level.
    if (learned <= 0 && isLastLevel)
        return flushOfficerInfo();
    // The bar is full, so this pass only moves on to the next level and starts it at 0.
    if (learned <= 0) {
        showLevel(m_shown->getLevel() + 1);
        m_shownExp = 0;
    } else {
        m_shownExp += learned;
        // The pool shrinks by what the officer gains, but not below what it really holds.
        m_shownPool = std::max(m_shownPool - learned, static_cast<float>(OfficerSystem::instance().getCurExpInPool()));
    }
    flushExpProgress();
}

void OfficerTrainScene::endLearning()
{
    unscheduleUpdate();
    // The member must be null before flushExpProgress() below, which shows a limit only when no
    // catcher is set.
    if (m_tapCatcher)
        std::exchange(m_tapCatcher, nullptr)->removeFromParent();
    const OfficerInfo& trained = *officer();
    showLevel(trained.getLevel());
    m_shownExp = static_cast<float>(trained.getCurExp());
    m_shownPool = static_cast<float>(OfficerSystem::instance().getCurExpInPool());
    flushExpProgress();
}

void OfficerTrainScene::flushOfficerAdvancedInfo()
{
    const OfficerInfo& trained = *officer();
    const bool isHighest = trained.getRank() >= trained.getMaxRank();
    // At the highest rank there is no next form, and the requirements are hidden.
    auto next = isHighest ? nullptr : OfficerComparison::formOf(trained, trained.getTheSid(), trained.getRank() + 1, trained.getLevel());
    OfficerComparison::fill(
        *m_advanced->getChildByTag(comparison), trained, next.get(), { "officer_current_property", "officer_next_property" });
    Node& needs = *m_advanced->getChildByTag(requirements);
    needs.setVisible(!isHighest);
    flushRequirements(needs);
}

void OfficerTrainScene::flushRequirements(Node& needs) const
{
    const OfficerInfo* trained = officer();
    if (!trained)
        return;
    // sid of the officers whom a promotion uses up
    const int kind = trained->getIsAwake() ? trained->getBeforeAwakeSid() : trained->getTheSid();
    RewardLook copy = RewardLook::of(AwardObj::Officer, kind);
    copy.name += "\nLv.1 " + Rank::nameOf(1);
    // The officer can be one of the counted cards himself, and he can't be used up for his own
    // promotion. The bool counts as 1, so 3 cards including him leave 2. An awakened officer is
    // compared by his own sid with the one from before.
    const bool countsHimself = trained->getTheSid() == kind && OfficerSystem::isRankCard(*trained);
    CostCell::fill(*needs.getChildByTag(Copies), copy,
        OfficerSystem::instance().getTheNumberOfCardsAvailableForPromotingTheOfficerRankWithOfficerSid(kind) - countsHimself,
        trained->getCardsNumberNeededToPromoteRank());
    CostCell::fill(*needs.getChildByTag(Gold), RewardLook::of(AwardObj::Money), Global::player->getMoney(),
        trained->getGoldNumberNeededToPromoteRank());
    auto* level = needs.getChildByTag<Label>(Level);
    const int needed = trained->getOfficerLevelNeededToPromoteRank();
    level->setString(Global::translate("officer_needToLevel", trained->getLevel(), needed));
    // Reaching the needed level exactly is enough, so red is used only below it.
    level->setColor(trained->getLevel() < needed ? Global::globalRed : white);
}

// Nothing changes on the page here; it is redrawn when change() gets an event that concerns
// officers.
void OfficerTrainScene::officerAdvanced() { make<OfficerHandler>()->sendPromoteOfficerRankRequestToServerWithOffierId(m_id); }
