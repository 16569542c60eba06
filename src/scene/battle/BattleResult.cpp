/*
 * Builds the panel that tells how a battle ended. Control starts in create, which picks a kind of
 * panel from the battle's kind and outcome, runs the method for it and hands back the finished
 * node, or null if there is nothing to show. That method reads a layout into m_panel and then
 * fills the nodes it finds there by tag. Conditions, headings and rewards gather in m_list, and
 * m_listHeight grows with each of them, so the order of the calls is their order from top to
 * bottom. The panel is fitted to its content last, since this needs the final height.
 */
#include "scene/battle/BattleResult.h"

#include "common/CampaignRules.h"
#include "common/FightKind.h"
#include "common/MonthCardGifts.h"
#include "common/OpeningLevels.h"
#include "common/PortSite.h"
#include "decor/BalancedLines.h"
#include "decor/ScrollView.h"
#include "engine/action/Actions.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/text/Label.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/core/Global.h"
#include "game/reward/DoubledRewards.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "sample/AwardObj.h"
#include "sample/Factories.h"
#include "sample/island/Island.h"
#include "sample/island/Troop.h"
#include "sample/prop/Ship.h"
#include "sample/role/KingOfServerDataStruct.h"
#include "sample/role/Player.h"
#include "sample/task/GreatCondition.h"
#include "support/BouncingStarNode.h"
#include "support/MyNumberLabelTTF.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Tags of fight_result_win.ccbi, fight_result_win1.ccbi, fight_result_lose.ccbi and fight_result_lose1.ccbi
enum Part { Head = 1, CloseText = 2, Winner = 4, Note = 6, WhyLost = 10, CloseMenu = 100, Ground = 123 };
enum OfHead { Ribbon = 1, Wreck, Title, Sign = 1, LostSign = 3 }; // the sign of a defeat: LostSign with hints, else Sign on the wreck
constexpr int signText = 1;
enum OfLosses { LossesRibbon = 1, LossesTitle = 3, Lists = 30 }; // nodes of fight_ship_lose.ccbi
constexpr int hintText = 2;

constexpr float rowHeight = 120;
constexpr int usualRows = 3; // number of rows for which the layouts have room

// Lets a sign swing on its nail until it comes to rest.
void swing(Node* sign)
{
    // The angles swing around the slight tilt of 4.5 degrees at which the sign comes to rest: 7.5,
    // 2.5, 6, 3.5, 5, 4.5. The swings get smaller and slower, and take 1.16 seconds together after
    // the first delay.
    constexpr struct {
        float time;
        float angle;
    } steps[] = { { 0.12f, 7.5f }, { 0.12f, 2.5f }, { 0.16f, 6 }, { 0.24f, 3.5f }, { 0.24f, 5 }, { 0.28f, 4.5f } };
    constexpr float nail = 1.f / 12;
    sign->setAnchorPoint(nail, 0.5f);
    // Moving the anchor from the middle to the nail would shift the sign, so its position moves
    // left by the same 5/12 of its width: 100 for a sign 240 wide. This expects a sign that is
    // anchored in its middle.
    sign->setPosition(sign->getPosition() + Point { -sign->getContentSize().width * (0.5f - nail), 3 });
    std::vector<ActionRef> motion { delay(0.3f) };
    for (const auto& step : steps)
        motion.push_back(rotateTo(step.time, step.angle));
    sign->runAction(sequence(std::move(motion)));
}

// Tells how many points the fight against the king has earned. The server sends the points right after the battle.
std::string pointsForChests(const FightReplay& replay)
{
    // The points before the battle come with the replay, and the player's data hold the present
    // ones. With 120 before and 150 now, the text tells of 30. Without the earlier number, or
    // without a gain, the result is empty. The leading space lets callers append the text to a
    // sentence as it is.
    const auto* before = replay.info->get<Integer>("pointsBefore");
    const int earned = before ? Global::player->getKingOfServerData()->getAwardProcess() - before->value : 0;
    return earned > 0 ? " " + Global::translate("king_of_server_points_earned", earned) : "";
}

// The text after the Leviathan was sunk. It mentions the treasure only if the Leviathan is the player's own, and the
// treasure is still there.
std::string sunkLeviathan(double damage)
{
    std::string text = Global::translate("personalboss_challenge_win", str_kit::getLongNumString(static_cast<std::int64_t>(damage)));
    const auto& boss = PersonalBossDataManager::instance().theBossInfo;
    return boss && boss->getIsMineBoss() && !boss->getIsGetKillReward() ? text + " " + Global::translate("personalboss_treasure") : text;
}

} // namespace

// For each kind of battle, the panel after a victory and then the one after a defeat. A kind that
// is absent here gets the usual rule in create: nothing after a victory, and hints after a defeat
// unless it is a replay.
const std::map<int, BattleResult::Rule> BattleResult::rules {
    { BattleKind::Campaign, { Awards, Hints } },
    { BattleKind::OtherCampaign, { Awards, Hints } },
    { BattleKind::AllianceStage, { Awards, Awards } },
    { BattleKind::Arena, { Awards, Awards } },
    { BattleKind::WorldBoss, { Awards, Awards } },
    { BattleKind::AllianceIsland, { Losses, Losses } },
    { BattleKind::Ruins, { Awards, Hints } },
    { BattleKind::Nian, { Awards, Hints } },
    { BattleKind::Ladder, { Awards, Awards } },
    { BattleKind::Raid, { Awards, Hints } },
    { BattleKind::GreatChannel, { Awards, Hints } },
    { BattleKind::King, { King, Hints } },
    { BattleKind::NewAllianceWar, { Short, Short } },
    { BattleKind::EliteMonster, { Awards, Hints } },
};

BattleResult::BattleResult(const FightReplay& replay, bool isWon, SelectorResolver& owner)
    : m_replay(replay)
    , m_fightType(static_cast<int>(replay.info->number("fightType")))
    , m_isWon(isWon)
    , m_owner(owner)
{
}

Ref<Node> BattleResult::create(const FightReplay& replay, bool isWon, SelectorResolver& owner)
{
    // This object lives only during the call. What remains is the node in m_panel, so nothing in
    // the panel may refer back to the object.
    BattleResult result(replay, isWon, owner);
    auto rule = rules.find(result.m_fightType);
    bool isReplay = replay.showsSkipButton;
    Rule usual { None, isReplay ? None : Hints }; // for the kinds of battle that `rules` lacks
    const Rule& found = rule == rules.end() ? usual : rule->second;
    Panel panel = isWon ? found.won : found.lost;
    const bool isOfOthers = replay.info->get("isShared") != nullptr;
    // A replay without awards has nothing to list, and hints are of no use to somebody who looks
    // at a shared report of others. The caller therefore has to expect null here, as well as for
    // None, where m_panel is never filled.
    if ((panel == Awards && isReplay && replay.awards.empty()) || (panel == Hints && isOfOthers))
        return nullptr;
    switch (panel) {
    case Awards:
        result.makeAwards();
        break;
    case Short:
        result.makeShort();
        break;
    case King:
        result.makeKing();
        break;
    case Hints:
        result.makeHints();
        break;
    case Losses:
        result.makeLosses();
        break;
    case None:
        break;
    }
    return result.m_panel;
}

void BattleResult::read(const char* document)
{
    m_panel = LayoutReader::read(document, &m_owner).root;
    Size visible = Director::instance().getVisibleSize();
    m_panel->setAnchorPoint(0.5f, 0.5f);
    m_panel->setPosition(visible.width / 2, visible.height / 2);
    // The shade is a child of the panel, so it moves along with it. It is three times as wide and
    // high as the screen and begins one screen to the left of and below the panel's corner, so it
    // still covers the screen after the panel has been moved. The low order keeps it behind the
    // rest of the panel.
    auto shade = ColorLayer::create({ 0, 0, 0, 128 }, visible.width * 3, visible.height * 3);
    shade->setPosition(-visible.width, -visible.height);
    m_panel->addChild(shade, -100);
}

// Works for the layouts of the awards and of the short panel, where the sign of a defeat hangs on
// the wreck. The title is then written on that sign; after a victory it has a label of its own.
// The layouts with hints keep their sign elsewhere, so makeHints sets it without this method.
void BattleResult::showTitle(const char* key)
{
    Node* head = m_panel->getChildByTag(Head);
    head->getChildByTag(Ribbon)->setVisible(m_isWon);
    head->getChildByTag(Wreck)->setVisible(!m_isWon);
    Node* sign = head->getChildByPath({ Wreck, Sign });
    auto* title = m_isWon ? head->getChildByTag<Label>(Title) : sign->getChildByTag<Label>(signText);
    title->setString(Global::translate(key));
    if (!m_isWon)
        swing(sign);
}

void BattleResult::makeShort()
{
    read("fight_result_win1.ccbi");
    showTitle("fight_result");
    // The last event knows which team won, and team 0 is the attackers. Without events, m_isWon
    // has to decide, which takes the player for the attacker. The panel names the winner,
    // whichever side the player was on.
    const bool isAttackers = m_replay.events.empty() ? m_isWon : m_replay.events.back()->getWinnerTeamId() == 0;
    const std::string winner = m_replay.info->text(isAttackers ? "attackName" : "defenceName");
    setLabel(*m_panel, Winner, winner.empty() ? "" : Global::translate("fight_winner", winner));
}

void BattleResult::makeKing()
{
    // Takes over the whole short panel and then replaces the winner's name in it. A damage above
    // zero means that the battle was against the Leviathan; otherwise it was against the king, and
    // the earned points are added.
    makeShort();
    const double damage = m_replay.info->number("personalboss_hurt_value");
    setLabel(*m_panel, Winner,
        damage > 0 ? sunkLeviathan(damage) : Global::translate("king_of_server_challenge_success") + pointsForChests(m_replay));
}

// Stars, note and list have to be complete before showList, which reads m_hasStars, the visibility
// of the note and m_listHeight to find out how much room is left.
void BattleResult::makeAwards()
{
    read("fight_result_win.ccbi");
    showTitle("fight_award");
    if (m_isWon)
        addStars();
    if (m_isWon && m_replay.info->get("isDoubled")) {
        auto* note = m_panel->getChildByTag<Label>(Note);
        note->setString(Global::translate("spy_wipeout_times_fight", doubledBattles()));
        note->setVisible(true);
    }
    if (double points = m_replay.info->number("allianceChallengePoint"); m_isWon && points > 0)
        addHeading(Global::translate("alliance_challenge_gain_point", static_cast<int>(points)));
    if (std::string sunk = m_replay.info->text("allianceChallengeSunk"); !sunk.empty())
        addHeading(sunk);
    createEffectProcessNode();
    if (m_fightType == BattleKind::GreatChannel)
        addHeading(Global::translate("great_channel_fight_award"));
    createAwardNode();
    // Tells the player that there is nothing to gain, as the list would otherwise lack any rewards
    // without a word.
    if (!m_isWon && m_replay.awards.empty())
        addHeading(Global::translate("fight_lost_for_nothing"));
    showList();
}

// Shows the list of conditions and rewards. If the list is higher than the screen allows, the player can scroll it.
void BattleResult::showList()
{
    constexpr float top = 363;
    constexpr float around = 360; // height of the battle's header and the panel's head and foot together
    constexpr float aboveList = 255; // height of the battle's header and the stars
    constexpr float ofStars = 90;
    constexpr float ofNote = 40; // height of the note below the panel
    const float height = Director::instance().getVisibleSize().height;
    // On a screen 960 high, 600 remain without stars and note, and 510 with stars. A list of 600
    // then fits without stars and is shown whole; with stars it is cut to 510 - 60 = 450 and can
    // be scrolled.
    float room = height - around - (m_hasStars ? ofStars : 0) - (m_panel->getChildByTag(Note)->isVisible() ? ofNote : 0);
    // Half a row at the lower edge shows that the list goes on.
    float shown = m_listHeight <= room ? m_listHeight : room - rowHeight / 2;
    // Even an empty list leaves the panel one row high.
    fitHeight(std::max(shown, rowHeight), { CloseMenu, CloseText, Note });
    if (m_hasStars) {
        const Node* ground = m_panel->getChildByTag(Ground);
        // The distance from the panel's middle, which is its anchor, up to the upper edge of the
        // ground. With the ground at 300, 500 high, in a panel of 640, this is 300 + 250 - 320 =
        // 230. On a screen of 960 the panel may then be at 960 - 255 - 230 = 475 at most, so that
        // the stars don't run into the header. It has to follow fitHeight, which changes both the
        // ground and the panel's position.
        float head = ground->getPositionY() + (ground->getContentSize().height - m_panel->getContentSize().height) / 2;
        m_panel->setPositionY(std::min(m_panel->getPositionY(), height - aboveList - head));
    }
    auto content = Node::create();
    content->setContentSize(m_panel->getContentSize().width, m_listHeight);
    // The entries of the list have positions below zero, counted from its upper edge. Raising the
    // list by its full height brings them into the content, which begins at zero.
    m_list->setPosition(0, m_listHeight);
    content->addChild(m_list);
    auto view = ScrollView::create({ content->getContentSize().width, shown }, content);
    view->setDirection(ScrollDirection::Vertical);
    view->setPosition(0, top - shown);
    view->setContentOffset(view->getMinContainerOffset());
    m_panel->addChild(view);
}

// Makes the panel as high as its content needs, and moves the nodes of its foot to the new lower edge.
void BattleResult::fitHeight(float needed, std::initializer_list<int> foot)
{
    // Needing 240 of the usual 360 leaves 120 to spare. The ground becomes 120 lower and its
    // middle moves up by 60, so its upper edge stays where it was, and the head, the stars and the
    // list needn't move. The foot goes up by 120, and the panel sinks by 60 to remain centred. A
    // need above 360 makes the spare height negative, and everything goes the other way.
    float spare = usualRows * rowHeight - needed;
    Node* ground = m_panel->getChildByTag(Ground);
    ground->setContentSize(ground->getContentSize().width, ground->getContentSize().height - spare);
    ground->setPositionY(ground->getPositionY() + spare / 2);
    for (int tag : foot)
        m_panel->getChildByTag(tag)->setPositionY(m_panel->getChildByTag(tag)->getPositionY() + spare);
    m_panel->setPositionY(m_panel->getPositionY() - spare / 2);
}

void BattleResult::addStars()
{
    // Without a rating, m_hasStars stays false and showList reserves no room for stars.
    int rating = static_cast<int>(m_replay.info->number("battleStarRank"));
    if (rating <= 0)
        return;
    m_hasStars = true;
    auto stars = BouncingStarNode::create();
    stars->myInitWithStarRating(rating);
    Node* ground = m_panel->getChildByTag(Ground);
    float top = ground->getPositionY() + ground->getContentSize().height / 2;
    // Placed by the upper edge of the ground, which fitHeight leaves in place, so the stars can be
    // added before the final height is known.
    stars->setPosition(ground->getPositionX(), top + stars->getContentSize().height * 0.55f);
    m_panel->addChild(stars, -1);
    stars->beginShowAnim();
    // The first entry of the list, as makeAwards adds the stars before anything else.
    if (rating < CampaignRules::allStars)
        addHeading(Global::translate("fight_star_hint"));
}

void BattleResult::addHeading(const std::string& text)
{
    constexpr float room = 560, gap = 10, lowest = 36;
    auto heading = Label::create(str_kit::replace(text, "#n", "\n"), "Helvetica-Bold", 22, { room, 0 });
    balanceLines(*heading);
    // A text 26 high takes 26 + 10 = 36, which is also the least a heading gets. The first one
    // then lies at 18 - 0 - 36 + 6 = -12, and m_listHeight becomes 36 for the next entry.
    const float height = std::max(heading->getContentSize().height + gap, lowest);
    heading->setColor({ 255, 224, 138 });
    heading->setPosition(m_panel->getContentSize().width / 2, height / 2 - m_listHeight - height + 6);
    m_list->addChild(heading);
    m_listHeight += height;
}

void BattleResult::createAwardNode()
{
    constexpr float columns[] = { 40, 330 };
    for (std::size_t i = 0; i < m_replay.awards.size(); ++i) {
        Ref<Node> item = makeAward(m_replay.awards[i]);
        // Two awards share a row, so the height grows only with the left one, and before the
        // position is set: both then use the same lower edge of the row. Three awards take two
        // rows, or 240.
        if (i % 2 == 0)
            m_listHeight += rowHeight;
        // Aligns the item's upper edge with that of the row. In a first row at the top of the
        // list, an item 100 high gets 120 - 100 - 120 = -100.
        item->setPosition(columns[i % 2], rowHeight - item->getContentSize().height - m_listHeight);
        m_list->addChild(item);
    }
}

// Fills in the name and the pictures but leaves the amount as the layout has it; makeAward puts a
// counting label in its place.
Ref<Node> BattleResult::makeAwardItem(const AwardObj& award)
{
    constexpr float iconWidth = 84;
    constexpr float badgeWidth = 34;
    Ref<Node> item = LayoutReader::read("fight_award_item.ccbi").root;
    RewardLook look = RewardLook::of(award);
    setLabel(*item, Name, look.name);
    look.picture({ item->getChildByTag<Sprite>(Icon), item->getChildByTag<Sprite>(Frame), item->getChildByTag<Sprite>(Badge) }, iconWidth,
        badgeWidth);
    return item;
}

Ref<Node> BattleResult::makeAward(const AwardObj& award) const
{
    Ref<Node> item = makeAwardItem(award);
    auto* place = item->getChildByTag<Label>(Amount);
    auto amount = MyNumberLabelTTF::create();
    // The layout's label serves as a pattern for font, size, anchor and position. It may be gone
    // once it is removed from the item, so all of this has to be copied first.
    amount->setFontName(place->getFontName());
    amount->setFontSize(place->getFontSize());
    amount->setAnchorPoint(place->getAnchorPoint());
    amount->setPosition(place->getPosition());
    amount->beginShowAnimWithStartNumber_EndNumber_Duration_Sign(m_isWon ? 0 : 1, static_cast<int>(award.getNum()), 1, '+', 7, 0.02f);
    item->addChild(amount);
    place->removeFromParent();

    // Green marks an amount that is higher than usual, through raised experience or a doubled
    // battle. The note about the month card needs both raised experience and the card.
    bool isRaised = award.getType() == AwardObj::Experience && award.getExpUp();
    if (isRaised || m_replay.info->get("isDoubled"))
        amount->setColor({ 0, 255, 0 });
    if (isRaised && Global::player->hasMonthCard()) {
        auto* note = item->getChildByTag<Label>(Bonus);
        note->setString(Global::translate("exp_get_buff_show_month_card", MonthCardGifts::moreExperience));
        note->setVisible(true);
    }
    return item;
}

void BattleResult::createEffectProcessNode()
{
    constexpr int ofPercent = 1;
    for (const auto& [sid, condition] : m_replay.conditions) {
        auto* aim = TaskFactory::instance()->getSample<GreatCondition>(sid);
        // A condition without a sample is left out and takes no height, so no gap appears in the
        // list.
        if (!aim)
            continue;
        Ref<Label> text = aim->readDescription({});
        // Measured before the label gets its fixed width of 400, because afterwards the length of
        // the text itself could no longer be told. The progress follows 12 behind the text, which
        // starts at 75: a text 200 wide puts it at 287, and one of 700, which wraps, at 487.
        float width = std::min(std::trunc(text->getContentSize().width), 400.f);
        text->setDimensions(400, 0);
        text->setHorizontalAlignment(HorizontalAlignment::Left);
        text->setAnchorPoint(0, 1);
        text->setPosition(75, -m_listHeight);
        m_list->addChild(text);

        const char* format = aim->getType() == ofPercent ? "%d/%d%%" : "%d/%d";
        auto progress = Label::create(formatText(format, condition.current, condition.target), "Helvetica", 24);
        progress->setColor(condition.isFulfilled ? Color3 { 0, 255, 0 } : Color3 { 255, 0, 0 });
        progress->setAnchorPoint(0, 1);
        progress->setPosition(width + 87, -m_listHeight);
        m_list->addChild(progress);
        auto mark = Sprite::createWithSpriteFrameName(condition.isFulfilled ? "ty_02.png" : "ty_01.png");
        mark->setAnchorPoint(0, 1);
        mark->setPosition(progress->getPositionX() + 10 + progress->getContentSize().width, 3 - m_listHeight);
        m_list->addChild(mark);
        // Uses the height after wrapping: a text 58 high takes 58 / 29 * 30 + 15 = 75.
        m_listHeight += std::trunc(text->getContentSize().height / 29 * 30 + 15);
    }
}

// Makes the panel that tells the player after a defeat how he can do better.

void BattleResult::makeHints()
{
    constexpr int first = 3;
    constexpr int last = 8;
    std::string note = noteOnDefeat();
    // The second layout has the label for the note, which is why WhyLost is set below only if
    // there is a note.
    read(note.empty() ? "fight_result_lose.ccbi" : "fight_result_lose1.ccbi");
    Node* sign = m_panel->getChildByPath({ Head, LostSign });
    // every blow against the Leviathan counts, so the battle isn't called a defeat
    bool isBlow = m_replay.info->number("personalboss_hurt_value") > 0;
    setLabel(*sign, signText, Global::translate(isBlow ? "personalboss_afloat" : "fight_fail_tip"));
    swing(sign);

    Island& island = *Global::player->getIsland();
    const bool canDamage
        = !isOneOf(m_fightType, { BattleKind::Campaign, BattleKind::OtherCampaign, BattleKind::Ruins, BattleKind::Nian, BattleKind::King });
    // Hints for things that the player can't use yet are hidden: the first needs a certain command
    // level, the second the research building, and the last a damaged ship in a kind of battle
    // where ships can be damaged. The three between these are offered in any case.
    auto isOffered = [&](int hint) {
        return hint == first    ? island.getCommandLevel() >= OpeningLevels::laboratory
            : hint == first + 1 ? island.getBuildingByIndex(PortSite::research) != nullptr
            : hint == last      ? canDamage && !island.getDamageShipList().empty()
                                : true;
    };
    // All places are noted before an entry moves, since the next loop closes the gaps. If the
    // second hint is hidden, the third takes its place, and so on.
    std::vector<Point> places;
    for (int hint = first; hint <= last; ++hint)
        places.push_back(m_panel->getChildByTag(hint)->getPosition());
    std::size_t used = 0;
    for (int hint = first; hint <= last; ++hint) {
        Node* entry = m_panel->getChildByTag(hint);
        setLabel(*entry, hintText, Global::translate("fight_fail_tip_" + std::to_string(hint + 10)));
        entry->setVisible(isOffered(hint));
        if (entry->isVisible())
            entry->setPosition(places[used++]);
    }
    // Two hints make a row, and an odd one needs a row to itself: 5 hints give (5 + 1) / 2 = 3
    // rows, or 360, and 4 give 2 rows, or 240.
    fitHeight(static_cast<float>((used + 1) / 2) * rowHeight, { CloseMenu, CloseText });
    if (!note.empty())
        setLabel(*m_panel, WhyLost, note);
}

// A note on the defeat, such as whether the attempt counts. Empty for most kinds of battle, and for replayed reports.
std::string BattleResult::noteOnDefeat() const
{
    if (m_replay.showsSkipButton)
        return "";
    if (isOneOf(m_fightType, { BattleKind::Campaign, BattleKind::Ruins }))
        return Global::translate(m_replay.info->get("isCounted") ? "fight_fail_counted" : "fight_fail_energy");
    if (m_fightType != BattleKind::King)
        return "";
    // Tells the Leviathan from the king by the damage, as makeKing does. A battle against the king
    // falls through to the text below, even if its damage is 0.
    if (double damage = m_replay.info->number("personalboss_hurt_value"); damage > 0)
        return Global::translate("personalboss_challenge_lose", str_kit::getLongNumString(static_cast<std::int64_t>(damage)));
    return Global::translate("king_of_server_challenge_lose", static_cast<int>(m_replay.info->number("hurt_value")))
        + pointsForChests(m_replay);
}

// Removes the ribbon, which only a victory has. The title moves to the dark panel, where its red has to be lighter.
void BattleResult::takeOffRibbon()
{
    constexpr float belowEdge = 576;
    m_panel->getChildByTag(LossesRibbon)->setVisible(false);
    auto* title = m_panel->getChildByTag<Label>(LossesTitle);
    title->setPositionY(belowEdge);
    title->setColor(Global::globalRed);
}

// Makes the panel with the losses of both sides: for each side a name, the lost ships, and the value of the battle cry if there is one.
void BattleResult::makeLosses()
{
    constexpr float gap = 10;
    read("fight_ship_lose.ccbi");
    if (!m_isWon)
        takeOffRibbon();
    Node* place = m_panel->getChildByTag(Lists);
    float heights[2] {};
    Ref<Node> columns[] { Node::create(), Node::create() };
    constexpr const char* lists[] = { "ownLosses", "otherLosses" };
    for (int side : { 0, 1 }) {
        auto* losses = m_replay.info->get<Array>(lists[side]);
        // A missing list leaves its column empty. The first entry is the name of the side, so it
        // is larger and not red; the others are lost ships or the battle cry.
        for (std::size_t i = 0; losses && i < losses->size(); ++i) {
            std::string line = textOf(losses->at(i));
            if (auto* troop = losses->at<Troop>(i)) {
                auto* ship = PropFactory::instance()->getSample<Ship>(troop->getSid());
                // A ship without a sample still shows its number, after an empty name.
                line = formatText("%s: -%d", ship ? Global::translate(ship->getName()) : "", troop->getNum());
            } else if (auto* cry = losses->at<Integer>(i)) {
                // A battle cry of 0 takes no line.
                if (cry->value == 0)
                    continue;
                line = formatText("%s: -%d%%", Global::translate("battleCry"), cry->value);
            }
            auto label = Label::create(line, "Helvetica", i == 0 ? 26 : 22, { 250, 0 }, HorizontalAlignment::Left);
            label->setAnchorPoint(0, 1);
            label->setColor(i == 0 ? Color3 {} : Global::globalRed);
            label->setPosition(0, -heights[side]);
            columns[side]->addChild(label);
            heights[side] += label->getContentSize().height + gap;
        }
    }
    Size size = place->getContentSize();
    auto content = Node::create();
    // At least as high as the place, so that short columns hang from its upper edge. Otherwise the
    // longer column sets the height, and both scroll together.
    content->setContentSize(size.width, std::max({ heights[0], heights[1], size.height }));
    for (int side : { 0, 1 }) {
        // The second column begins at half the width. The labels in both hang down from zero, so
        // each column is put at the upper edge of the content.
        columns[side]->setPosition(static_cast<float>(side) * size.width / 2, content->getContentSize().height);
        content->addChild(columns[side]);
    }
    auto view = ScrollView::create(size, content);
    view->setDirection(ScrollDirection::Vertical);
    view->setContentOffset(view->getMinContainerOffset());
    place->addChild(view);
}
