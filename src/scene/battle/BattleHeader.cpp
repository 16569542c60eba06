/*
 * Draws what lies above a battle: names, levels, flags, alliances, bonuses, life, the round and,
 * in some kinds of battle, a row of fleets. Team 0 is the attacker on the left and team 1 the
 * defender on the right; the same code serves both, with tags and keys from the table of sides and
 * mirrored anchors and directions. init() builds everything from the battle's dictionary.
 * Afterwards the round, the life and the fighting fleet are updated by calls as the battle goes
 * on.
 */
#include "scene/battle/BattleHeader.h"

#include "common/FightKind.h"
#include "decor/BalancedLines.h"
#include "decor/GraySprite.h"
#include "decor/TransMaker.h"
#include "engine/action/Actions.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/text/Label.h"
#include "engine/widget/Menu.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/service/ChapterService.h"
#include "sample/service/Service.h"
#include "ui/PressedPicture.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Tags of fight_scene.ccbi; mult_fight_fleetNode.ccbi has Skip and Buttons, too
enum Tag {
    AttackerName = 1,
    AttackerLevel,
    DefenderLevel,
    DefenderName,
    Skip,
    Title,
    RoundLabel,
    RoundGround,
    // A flag takes three tags in a row, 9 to 11 for the attacker and 12 to 14 for the defender; an
    // alliance takes two, 15 and 16 or 17 and 18. A new tag must stay out of these ranges.
    AttackerFlag,
    DefenderFlag = 12,
    AttackerAlliance = 15,
    DefenderAlliance = 17,
    AttackerLife = 50,
    DefenderLife,
    AttackerLifeGround,
    DefenderLifeGround,
    Buttons = 100
};
enum FlagPart { FlagGround, Flag, ServerName }; // offsets from the tags AttackerFlag and DefenderFlag
enum AlliancePart { AllianceSign, AllianceName }; // offsets from the tags AttackerAlliance and DefenderAlliance
enum BuffTipPart { BuffIcon = 1, BuffName, BuffDescription }; // nodes of fight_buff_tips.ccbi

constexpr float nameWidth = 165;
constexpr int buffsInRow = 5;
constexpr int mostRounds = 40;

// Whether the defender's name can be the key of a text in this kind of battle
bool isDefenderAKey(int fightType)
{
    using enum BattleKind::Value;
    return isOneOf(fightType,
        { Island, Home, Campaign, OtherCampaign, AllianceStage, Arena, WorldBoss, AllianceIsland, Ruins, Nian, Ladder, Raid, GreatChannel,
            GreatChannelReplay, EliteMonster, Tutorial });
}

int numberOf(const Dictionary& info, const std::string& key) { return static_cast<int>(info.number(key)); }

// Returns null for an object that is neither kind of service. The result points to the string that
// getIcon() refers to, not to a copy.
const std::string* iconOf(Object* service)
{
    if (auto* timed = as<Service>(service))
        return &timed->getIcon();
    auto* levelled = as<ChapterService>(service);
    return levelled ? &levelled->getIcon() : nullptr;
}

} // namespace

// Indexed by team. The first text is a prefix for several keys: "attack" leads to attackName,
// attackLevel, attackBuff and attackFleetNum. The other three are complete keys.
const BattleHeader::Side BattleHeader::sides[2] = {
    { "attack", "attackServerName", "attackerCountry", "AttackerAllianName", AttackerName, AttackerLevel, AttackerFlag, AttackerAlliance,
        AttackerLife },
    { "defence", "defenceServerName", "defenderCountry", "DefenderAllianName", DefenderName, DefenderLevel, DefenderFlag, DefenderAlliance,
        DefenderLife },
};

// Each tag must exist in the layout, because the child is used without a check.
void BattleHeader::setShown(Node* layout, std::initializer_list<int> tags, bool isShown)
{
    for (int tag : tags)
        layout->getChildByTag(tag)->setVisible(isShown);
}

bool BattleHeader::init(const Dictionary* info, SelectorResolver* owner, const MenuItem::Handler& showBuffTips)
{
    m_layout = LayoutReader::read("fight_scene.ccbi", owner).root;
    addChild(m_layout);
    int fightType = numberOf(*info, "fightType");
    m_isTorpedoStrike = BattleKind::isTorpedo(fightType);
    auto* title = m_layout->getChildByTag<Label>(Title);
    title->setColor(Global::globalOrange);
    if (isOneOf(fightType, { BattleKind::Arena, BattleKind::WorldBoss }))
        title->setString(Global::translate(fightType == BattleKind::Arena ? "challenge_scene_title" : "World_boss_challenge_title"));
    setLabel(*m_layout, Skip, Global::translate("skipPlay"));
    // This must come before the bonuses are placed, since showBuffs() moves them down if there is
    // a row of fleets.
    if (isOneOf(fightType, { BattleKind::Ruins, BattleKind::GreatChannel, BattleKind::GreatChannelReplay }))
        initFleets(*info, owner);

    // addBuff() uses both the handler and the menu, so they are set before the first bonus is
    // added.
    m_showBuffTips = showBuffTips;
    m_buffMenu = Menu::create();
    addChild(m_buffMenu);
    // showSide() runs first for each team, as its result tells showBuffs() where to begin.
    for (int team : { 0, 1 })
        showBuffs(*info, team, showSide(*info, team));
    m_layout->getChildByPath<MenuItemSprite>({ Buttons, 1 })->setDisabledImage(GraySprite::createWithSpriteFrameName("fight_skip.png"));
    // The button starts out disabled and stays so until setSkipEnabled(true) is called.
    setSkipEnabled(false);
    // The button to skip takes touches before the layer of a dialogue does.
    m_layout->getChildByTag<Menu>(Buttons)->setTouchPriority(Menu::defaultTouchPriority - 1);
    // Hidden until showRound() has a number to show.
    setShown(m_layout, { RoundLabel, RoundGround }, false);
    if (m_isTorpedoStrike)
        setShown(m_layout, { AttackerLevel, Title, AttackerLifeGround, DefenderLifeGround }, false);
    return true;
}

// Shows one side's name, level, flag and alliance. Returns how far the bonuses below have to move down.
int BattleHeader::showSide(const Dictionary& info, int team)
{
    const Side& side = sides[team];
    std::string name = info.text(std::string(side.name) + "Name");
    if (team == 1 && isDefenderAKey(numberOf(info, "fightType")))
        name = Global::translate(name);
    auto label = Label::create(name, "Helvetica", 20);
    fit(*label, nameWidth);
    // The attacker's name grows to the right from its place and the defender's to the left.
    label->setAnchorPoint(team == 0 ? 0.f : 1.f, 0.5f);
    m_layout->getChildByTag(side.nameLabel)->addChild(label);
    setLabel(*m_layout, side.levelLabel, Global::translate("fightLevel", numberOf(info, std::string(side.name) + "Level")));

    int offset = 0;
    std::string flag = Global::getFlg(info.text(side.country));
    // The flag needs both a server's name and a picture for the country; if either is missing, its
    // nodes are left as they are and take no room.
    if (info.get(side.server) && !flag.empty()) {
        auto* cloth = m_layout->getChildByTag<Sprite>(side.firstOfFlag + Flag);
        cloth->setSpriteFrame(flag);
        setLabel(*m_layout, side.firstOfFlag + ServerName, info.text(side.server));
        setShown(m_layout, { side.firstOfFlag + FlagGround, side.firstOfFlag + Flag, side.firstOfFlag + ServerName }, true);
        offset = static_cast<int>(cloth->getContentSize().height * cloth->getScaleY());
    }
    // The alliance's height replaces the flag's instead of adding to it: a flag 30 high and a sign
    // 40 high give 45, not 75.
    if (info.get(side.alliance)) {
        setLabel(*m_layout, side.firstOfAlliance + AllianceName, info.text(side.alliance));
        setShown(m_layout, { side.firstOfAlliance + AllianceSign, side.firstOfAlliance + AllianceName }, true);
        offset = static_cast<int>(m_layout->getChildByTag(side.firstOfAlliance + AllianceSign)->getContentSize().height + 5);
    }
    return offset;
}

Ref<MenuItem> BattleHeader::addBuff(const std::string& icon, const Ref<Object>& subject, int team, Point place)
{
    auto item = MenuItemSprite::create(Sprite::createWithSpriteFrameName(icon), pressedPicture(icon), nullptr, m_showBuffTips);
    // The item carries its bonus along, so that the shared handler can find out from the tapped
    // item which one is meant.
    item->setUserObject(subject);
    // The anchor is at the top outer corner, so the icon hangs down from its place and reaches
    // towards the middle.
    item->setAnchorPoint(team == 0 ? 0.f : 1.f, 1);
    item->setScale(0.5f);
    item->setPosition(TransMaker::transPoint(place, 1));
    m_buffMenu->addChild(item);
    return item;
}

// Puts two extra icons on the defender's side, one after the other. Each appears at full size and
// shrinks to half within 0.2 seconds; the second waits 0.2 seconds, so it starts when the first
// has finished.
void BattleHeader::showNianBuff()
{
    float x = 638;
    float wait = 0;
    for (const char* kind : { "attack", "accurate" }) {
        auto subject = make<String>(std::string("nian_") + kind);
        Ref<MenuItem> item = addBuff(subject->value + ".png", subject, 1, { x, 885 });
        // Icons end up at half size, so half the width plus a gap of 2 is the step: an icon 60
        // wide moves the next one from 638 to 606.
        x -= item->getContentSize().width / 2 + 2;
        item->setVisible(false);
        item->setScale(1);
        item->runAction(sequence(delay(wait), engine::show(), scaleTo(0.2f, 0.5f)));
        wait += 0.2f;
    }
}

// Lays out a team's bonuses from the outer edge towards the middle, five in a row, and starts
// lower by the given offset. A missing list counts as empty.
void BattleHeader::showBuffs(const Dictionary& info, int team, int offset)
{
    constexpr float edges[] = { 2, 638 };
    constexpr int fleetsHeight = 42;
    if (m_fleets) // the row of fleets lies above the bonuses
        offset += fleetsHeight;
    float direction = team == 0 ? 1.f : -1.f;
    float x = edges[team];
    int y = 885 - offset;
    int count = 0;
    auto* sids = info.get<Array>(std::string(sides[team].name) + "Buff");
    for (std::size_t i = 0; sids && i < sids->size(); ++i) {
        Ref<Sample> service = ServiceFactory::instance()->createSample(sids->at<Integer>(i)->value);
        const std::string* icon = iconOf(service.get());
        // A service without an icon is skipped before it is counted, so it leaves no gap in the
        // row.
        if (!icon || icon->empty())
            continue;
        Ref<MenuItem> item = addBuff(*icon, service, team, { x, static_cast<float>(y) });
        // With an icon 60 wide, x goes from 2 to 34 for the attacker and from 638 to 606 for the
        // defender.
        x = std::trunc(x + direction * (item->getContentSize().width / 2 + 2));
        // The fifth icon sends x back to the edge and y down by 50, so the sixth starts a new row.
        if (++count % buffsInRow == 0) {
            x = edges[team];
            y -= 50;
        }
    }
    // Kept for the attacker's side alone. With an offset of 0 and three icons the value is 835;
    // with an empty list it stays at 885.
    if (team == 0)
        m_buffRowBottom = sids && sids->size() > 0 ? y - 50 : y;
}

// Accepts the objects that addBuff() attaches to its items: a timed service, a service with a
// level, or the text of a Nian bonus. The caller gets the finished node, centred in the visible
// area, and has to add it somewhere itself.
Ref<Node> BattleHeader::makeBuffTip(Object* service)
{
    Ref<Node> tip = LayoutReader::read("fight_buff_tips.ccbi").root;
    Size visible = Director::instance().getVisibleSize();
    Size size = tip->getContentSize();
    tip->setPosition((visible.width - size.width) / 2, (visible.height - size.height) / 2);
    std::string name;
    std::string description;
    if (auto* timed = as<Service>(service)) {
        name = Global::translate(timed->getName());
        description = Global::translate(timed->getDescription());
    } else if (auto* levelled = as<ChapterService>(service)) {
        // The level is part of the title, as in "Lv.3" behind the name, and the value is filled
        // into the description.
        name = Global::translate(levelled->getName()) + "Lv." + std::to_string(levelled->getLevel());
        description = Global::translate(levelled->getDescription() + "tips", levelled->getValue());
    }
    std::string frenzy = textOf(service);
    // For a Nian bonus the text is the base of the other names: "nian_attack" gives the picture
    // nian_attack.png and the description nian_attack_buff_des.
    if (!frenzy.empty()) {
        name = Global::translate("nian_buff_name");
        description = Global::translate(frenzy + "_buff_des");
        tip->getChildByTag<Sprite>(BuffIcon)->setSpriteFrame(frenzy + ".png");
    }
    if (const std::string* icon = iconOf(service))
        tip->getChildByTag<Sprite>(BuffIcon)->setSpriteFrame(*icon);
    auto* title = tip->getChildByTag<Label>(BuffName);
    auto* text = tip->getChildByTag<Label>(BuffDescription);
    // The height has to be read before the new title is set. If the title then grows from 24 to
    // 48, the description moves down by 24; a title that gets lower doesn't pull it up.
    float height = title->getContentSize().height;
    title->setString(name);
    text->setString(description);
    text->setPositionY(text->getPositionY() - std::max(title->getContentSize().height - height, 0.f));
    return tip;
}

void BattleHeader::showRound(int round)
{
    auto* label = m_layout->getChildByTag<Label>(RoundLabel);
    label->setColor(Global::globalGreen);
    label->setString(Global::translate("fight_scene_round", round, mostRounds));
    // In a torpedo strike the text is set, but both nodes stay hidden.
    setShown(m_layout, { RoundLabel, RoundGround }, !m_isTorpedoStrike);
}

void BattleHeader::showLife(int team, float percentage)
{
    // The limits belong to the better colour: 80 is still green and 30 still yellow, while 79.5 is
    // yellow and 29.5 red.
    std::string picture = percentage >= 80 ? "blood_green.png" : percentage >= 30 ? "blood_yellow.png" : "blood_red.png";
    Ref<ProgressBar>& bar = m_bars[team];
    // The bar is replaced only when its colour changes; otherwise the existing one just gets the
    // new percentage.
    if (m_barPictures[team] != picture) {
        if (bar)
            bar->removeFromParent();
        bar = ProgressBar::createWithSpriteFrameName(picture);
        // The midpoint is the end that stays fixed, 0 for the left and 1 for the right, so both
        // bars shrink towards the outer side of their team.
        bar->setMidpoint({ static_cast<float>(team), 0 });
        bar->setPosition(team == 0 ? 92 : -92, 4.5f);
        // A torpedo strike shows only the defender's life.
        bar->setVisible(team == 1 || !m_isTorpedoStrike);
        m_layout->getChildByTag(sides[team].lifeHolder)->addChild(bar, 100);
        m_barPictures[team] = picture;
    }
    bar->setPercentage(percentage);
}

namespace {

constexpr int mostFleets = 3;
constexpr float step = 10; // how far the fighting fleet sticks out of the row

// Moves the picture of a fleet and the tile behind it.
void moveFleet(const Node& row, int fleet, float by)
{
    // In a row, tags 1 to 3 are the pictures and 4 to 6 the tiles behind them, so fleet 2 moves
    // the nodes 2 and 5. A part that the row lacks is skipped.
    for (int tag : { fleet, fleet + mostFleets })
        if (Node* part = row.getChildByTag(tag))
            part->setPositionX(part->getPositionX() + by);
}

} // namespace

void BattleHeader::initFleets(const Dictionary& info, SelectorResolver* owner)
{
    m_fleets = LayoutReader::read("mult_fight_fleetNode.ccbi", owner).root;
    addChild(m_fleets);
    setLabel(*m_fleets, Skip, Global::translate("singal_skip"));
    setSingleSkipVisible(false);
    for (int team : { 0, 1 }) {
        Node* row = m_fleets->getChildByTag(team + 1);
        int count = std::min(numberOf(info, std::string(sides[team].name) + "FleetNum"), mostFleets);
        // A row appears only if the side has more than one fleet. With two, fleets 1 and 2 are
        // shown and 3 is hidden; with one, the whole row stays hidden.
        for (int i = 1; i <= mostFleets; ++i)
            setShown(row, { i, i + mostFleets }, count > 1 && i <= count);
        // Fleet 1 fights first, so it sticks out towards the middle from the start.
        moveFleet(*row, 1, team == 0 ? step : -step);
    }
}

// Moves on to a team's next fleet: the one that fought goes back into the row and turns grey, and
// the next one comes out. Without a row of fleets it does nothing.
void BattleHeader::flushFleet(int team)
{
    if (!m_fleets)
        return;
    Node* row = m_fleets->getChildByTag(team + 1);
    float way = team == 0 ? step : -step;
    // A reference, so that the increment below is kept for the next call.
    int& index = m_fleetIndexes[team];
    if (auto* beaten = row->getChildByTag<Sprite>(index)) {
        // The fleet moves back before the grey copy is made, because the copy takes over its
        // position.
        moveFleet(*row, index, -way);
        // In a hidden row no copy is made, or a grey ship would appear where nothing was shown.
        if (beaten->isVisible()) {
            auto grey = GraySprite::createWithTexture(beaten->getTexture(), beaten->getTextureRect());
            grey->setPosition(beaten->getPosition());
            grey->setOpacity(90);
            row->addChild(grey);
            beaten->setVisible(false);
        }
    }
    // After the third fleet the index becomes 4 and none comes out.
    if (++index <= mostFleets)
        moveFleet(*row, index, way);
}

void BattleHeader::setSkipVisible(bool isVisible) { setShown(m_layout, { Skip, Buttons }, isVisible); }

void BattleHeader::setSkipEnabled(bool isEnabled) { m_layout->getChildByPath<MenuItem>({ Buttons, 1 })->setEnabled(isEnabled); }

// Concerns the second skip button, which belongs to the row of fleets; callers needn't know
// whether this battle has one.
void BattleHeader::setSingleSkipVisible(bool isVisible)
{
    if (m_fleets)
        setShown(m_fleets, { Skip, Buttons }, isVisible);
}
