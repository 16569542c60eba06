/*
 * Shows one stage with its squadrons, its rewards and the count of fights, and starts a fight.
 * Only the stage's number is kept: challenge() looks the stage up each time and may give null once
 * the alliance or the stage has gone. Ship numbers come separately: askForNumbers() sends a
 * request, and eventShips leads to showNumbers(). m_progress notes the progress at the last
 * request, so that change() asks again only when it has moved.
 */
#include "scene/alliancebattle/AllianceChallengeScene.h"

#include "common/AllianceLimits.h"
#include "common/ItemSid.h"
#include "decor/BalancedLines.h"
#include "decor/GraySprite.h"
#include "decor/ScrollView.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliancebattle/ChallengeAnswers.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/shop/PropHandler.h"
#include "sample/Factories.h"
#include "sample/island/Island.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"
#include "scene/EndScreen.h"
#include "scene/fleet/ChallengeSetting.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

enum Part { Title = 1, Attempts, FightMenu }; // nodes of alliance_challenge_scene.ccbi
// TroopTitle is therefore also the limit for the loops over squadrons, which fill rows 1 to 6 and
// skip any further squadron.
enum InfoPart { TroopTitle = 7, Rewards, Props }; // smaller tags are rows, one for each squadron
enum Row { Icon = 1, Name, Attack, Life, Number = 7 };
enum RewardsPart { Experience = 1, ChestStars, PanelTitle = 6 };
constexpr float headHeight = 66, footHeight = 92;
constexpr float roomBesideIcon = 166;

void showTroop(Node& row, const ChallengeTroop& troop)
{
    constexpr float iconWidth = 104;
    const auto* ship = PropFactory::instance()->getSample<Ship>(troop.getShipSid());
    // A ship without a sample hides its row, since icon and name come from the sample.
    row.setVisible(ship != nullptr);
    if (!ship)
        return;
    auto* icon = row.getChildByTag<Sprite>(Icon);
    icon->setSpriteFrame(ship->getIcon());
    // Brings icons of different sizes to one width: a picture 208 wide is scaled to 0.5.
    icon->setScale(iconWidth / icon->getContentSize().width);
    setLabel(row, Name, Global::translate(ship->getName()));
    fit(*row.getChildByTag<Label>(Name), roomBesideIcon);
    setLabel(row, Attack, std::to_string(troop.getAttack()));
    setLabel(row, Life, std::to_string(troop.getLife()));
    // Holds the place until showNumbers() has the answer.
    setLabel(row, Number, "-----");
}

} // namespace

bool AllianceChallengeScene::init(int stage)
{
    // Has to be set first, because challenge() in the next line looks the stage up by it.
    m_stage = stage;
    if (!challenge() || !SlidingScreen::init("alliance_challenge_scene.ccbi"))
        return false;
    Size size = getContentSize();
    m_root->getChildByPath<MenuItemSprite>({ FightMenu, 1 })->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_38.png"));
    m_infoNode = LayoutReader::read("alliance_challenge_info.ccbi", this).root;
    // On a screen 960 high the view is 960 - 66 - 92 = 802 high and begins at 92, which leaves
    // strips free above and below it.
    auto view = ScrollView::create({ size.width, size.height - headHeight - footHeight }, m_infoNode);
    view->setDirection(ScrollDirection::Vertical);
    view->setPosition(0, footHeight);
    view->registerMenuRecursively(m_infoNode.get());
    view->setContentOffset(view->getMinContainerOffset());
    addChild(view);

    setLabel(*m_root, Title, Global::translate(challenge()->getName()));
    m_support.emplace(m_stage, Ref<Node>(m_infoNode->getChildByTag(Props)));
    showAttempts();
    showRewards();
    showTroops();
    return true;
}

MenuItem::Handler AllianceChallengeScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The names are resolved while the layout is read, before init() fills m_support. The lambdas
    // therefore capture this and reach m_support only at the tap.
    auto use = [this](int prop) { return [this, prop](Object*) { m_support->use(prop); }; };
    auto cancel = [this](int prop) { return [this, prop](Object*) { m_support->cancel(prop); }; };
    return handlerNamed(name,
        { { "close", { this, &AllianceChallengeScene::close } }, { "fight", { this, &AllianceChallengeScene::fight } },
            { "useSupport", use(ItemSid::fireSupport) }, { "useEMP", use(ItemSid::empCharge) },
            { "cancelUseSupport", cancel(ItemSid::fireSupport) }, { "cancelUseEMP", cancel(ItemSid::empCharge) } });
}

Challenge* AllianceChallengeScene::challenge() const { return Alliance::own() ? Alliance::own()->getChallenge(m_stage) : nullptr; }

void AllianceChallengeScene::showAttempts()
{
    int fights = Global::player->getChallengeCount();
    setLabel(*m_root, Attempts, Global::translate("alliance_challenge_fight_num", fights, AllianceLimits::stageFightsADay));
    // With a limit of 5 the button works after four fights and is off after the fifth.
    m_root->getChildByPath<MenuItem>({ FightMenu, 1 })->setEnabled(fights < AllianceLimits::stageFightsADay);
}

void AllianceChallengeScene::showRewards()
{
    const Node& panel = *m_infoNode->getChildByTag(Rewards);
    setLabel(panel, PanelTitle, Global::translate("alliance_challenge_award_title"));
    setLabel(panel, Experience, Global::translate("alliance_challenge_exp", challenge()->getAlliancePoint()));
    setLabel(panel, ChestStars, Global::translate("alliance_challenge_box", challenge()->getStar()));
}

void AllianceChallengeScene::showTroops()
{
    setLabel(*m_infoNode, TroopTitle, Global::translate("alliance_challenge_enemy_info"));
    int place = 0;
    for (const Ref<ChallengeTroop>& troop : challenge()->getTroopArray())
        if (++place < TroopTitle)
            showTroop(*m_infoNode->getChildByTag(place), *troop);
    askForNumbers();
}

// Asks how many ships each squadron has left. The alliance's own data only tells what is left of the whole stage.
void AllianceChallengeScene::askForNumbers()
{
    m_progress = challenge()->getProgress();
    make<AllianceHandler>()->getChallengeInfo(m_stage);
}

void AllianceChallengeScene::showNumbers()
{
    constexpr Color3 white { 255, 255, 255 };
    // Counts as showTroops() does, so each number lands in the row of its own squadron.
    int place = 0;
    for (const Ref<ChallengeTroop>& troop : challenge()->getTroopArray()) {
        if (++place >= TroopTitle)
            break;
        auto* number = m_infoNode->getChildByPath<Label>({ place, Number });
        number->setString(Global::translate("alliance_challenge_ships", troop->getNum(), troop->getTotalNum()));
        number->setColor(troop->getNum() > 0 ? white : Global::globalRed);
        fit(*number, roomBesideIcon);
    }
}

void AllianceChallengeScene::fight()
{
    if (!challenge())
        return;
    // Checked at the tap, because other members may have beaten the stage while the screen was
    // open.
    if (challenge()->getProgress() <= Challenge::beaten) {
        showDialog("alliance_challenge_successed");
        return close();
    }
    // Captures the stage and not this, so the answer doesn't depend on the screen still being
    // there.
    auto answered = [stage = m_stage](client::ActionEvent& event) { ChallengeAnswers::takeFight(stage, event); };
    ChallengeSetting::create(m_stage, m_support->getPropSidArray(), answered)->show();
}

void AllianceChallengeScene::change(Object*, int code)
{
    // The two endings come before the check for a challenge: they have to close the screen even
    // when the stage can no longer be found.
    if (AllianceMembership::hasEnded(code))
        return endScreen(*this, nullptr);
    if (code == ChallengeAnswers::eventOver)
        return close();
    if (!challenge())
        return;
    switch (code) {
    case LoginHandle::eventPlayerReplaced:
        m_support->flash();
        showAttempts();
        return askForNumbers();
    case Island::eventNewDay:
        return showAttempts();
    case Player::eventBag:
        return m_support->flash();
    case ChallengeAnswers::eventShips:
        return showNumbers();
    case Alliance::eventChallenges:
        // With m_progress at 80, an event that still finds 80 does nothing; at 75 the numbers are
        // asked for again and 75 is noted.
        if (challenge()->getProgress() != m_progress)
            quietly([this] { askForNumbers(); });
    }
}

void AllianceChallengeScene::changeO(Object*, int code, Object* object)
{
    // Other codes may bring objects of other types, so both the cast and the code are tested
    // before the prop is used.
    if (auto* prop = as<Prop>(object); prop && code == PropHandler::eventResult)
        m_support->bought(prop->getSid());
}
