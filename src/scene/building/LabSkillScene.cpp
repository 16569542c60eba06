/*
 * Shows the ships of five classes as lists of skills and lets the player raise or reset each
 * skill. A class gets its list when its tab is first chosen, and the rows bring themselves up to
 * date from the player's data. A reset needs a price that the server tells. The scene asks for it
 * when it opens; a reset tapped before the answer is put aside, and `action` takes it up again
 * once the price is there.
 */
#include "scene/building/LabSkillScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ActionEvent.h"
#include "common/ItemSid.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/Asker.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/building/LabHandler.h"
#include "game/core/AudioManager.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/reward/RewardLook.h"
#include "game/shop/Cashier.h"
#include "game/shop/PropHandler.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/prop/Prop.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"
#include "sample/skill/Skill.h"
#include "scene/Tabs.h"
#include "scene/building/SpeedUp.h"
#include "scene/port/HomeView.h"
#include "ui/KeepFresh.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<LabSkillScene> labSkillScene("LabSkillScene");

// The sids run from the first to the last ship, both included. The place in this table is the
// class number: class 0 belongs to the tab button with tag 1, class 1 to tag 2. The entries must
// therefore keep the order of the buttons, and their number must equal `classes`.
constexpr struct {
    int firstShip;
    int lastShip;
    const char* tab; // the name of the tab's button in the layout document
} shipClasses[] = { { 10001, 10009, "choiceZLJ" }, { 10011, 10019, "choiceQT" }, { 10021, 10029, "choiceXYJ" },
    { 10031, 10039, "choiceHM" }, { 10081, 10086, "choiceQZJ" } };

// Only fills in the text of the question in buyStar. What the player really gets depends on the
// prop that is bought there.
constexpr int stonesInPack = 500;
constexpr int actionGemValue = 1003;

enum ScenePart { Tabs = 4, StoneCount = 6 }; // nodes of lab_skill_scene.ccbi
// Nodes of lab_skill_item.ccbi
enum Part { Icon = 1, Level, Now, Next, Lock, Buttons, Star, Caption, Name, Cost = 11, ResetCaption };
enum Button { UpgradeButton = 1, ResetButton };
enum ValuePart { Attack = 3, Life };

// Falls back to the sample, so that a skill the player hasn't learned still has a name, a highest
// level and skills before it. Null if neither source knows the sid, which callers use to tell that
// there is no such skill.
const Skill* findSkill(int sid)
{
    const Skill* learned = Global::player->getLabSkill(sid);
    return learned ? learned : SkillFactory::instance()->getSample<Skill>(sid);
}

int levelOf(int sid) { return Global::player->getLabSkillLevelBySid(sid); }

void showValues(Node& part, float attack, float life)
{
    setLabel(part, Attack, Global::translate("lab_attack", str_kit::ftoa(attack, 1)));
    setLabel(part, Life, Global::translate("lab_life", str_kit::ftoa(life, 1)));
}

// Brings a row into one of three states. A skill that can rise shows its next values and the cost,
// a locked one shows what is missing instead, and one at its highest level shows neither and loses
// its upgrade button.
void flushSkillItem(Node& cell, int sid)
{
    const Player& player = *Global::player;
    const Skill& skill = *findSkill(sid);
    int level = levelOf(sid);
    bool isHighest = level >= skill.getMaxLevel();
    // At the highest level the lock isn't asked for, as its text would name a level that doesn't
    // exist.
    std::string lock = isHighest ? "" : LabSkillScene::lockOf(skill);
    bool canRise = !isHighest && lock.empty();
    setLabel(cell, Level, "Lv." + std::to_string(level));
    showValues(*cell.getChildByTag(Now), player.getLabSkillAttackBySid(sid), player.getLabSkillLifeBySid(sid));
    showValues(*cell.getChildByTag(Next), player.getNextLabSkillAttackBySid(sid), player.getNextLabSkillLifeBySid(sid));
    for (int part : { Next, Star, Cost })
        cell.getChildByTag(part)->setVisible(canRise);
    setLabel(cell, Lock, lock);
    int cost = player.getUpgradeLabSkillConsumeBySid(sid);
    auto* costLabel = cell.getChildByTag<Label>(Cost);
    costLabel->setString(std::to_string(cost));
    // Too few stones only colour the cost red. The button stays enabled, because upgradeSkill then
    // offers to buy stones.
    costLabel->setColor(player.getPropNum(ItemSid::starStone) < cost ? Global::globalRed : Color3 { 255, 255, 255 });
    setLabel(cell, Caption, Global::translate(isHighest ? "lab_skill_max_des" : "upgradeBuild"));
    auto* upgrade = cell.getChildByPath<MenuItem>({ Buttons, UpgradeButton });
    upgrade->setVisible(!isHighest);
    upgrade->setEnabled(canRise);
    // At level 0 there is nothing to reset.
    cell.getChildByPath({ Buttons, ResetButton })->setVisible(level > 0);
    cell.getChildByTag(ResetCaption)->setVisible(level > 0);
}

} // namespace

std::string LabSkillScene::lockOf(const Skill& skill)
{
    int level = levelOf(skill.getSid());
    // A skill can't rise above the player's own level: at player level 10, a skill at level 10
    // needs the player to reach 11.
    if (level >= Global::player->getLevel())
        return Global::translate("commander_level_require", level + 1);
    const Skill* first = findSkill(skill.getPreSkillSid());
    const Skill* second = findSkill(skill.getPreSkillSid2());
    // One skill before this one is enough if its level is higher than this one's. At level 3, a
    // first or second skill at level 4 opens the way; with both at 3, the text asks for level 4. A
    // skill with no first skill before it is free.
    if (!first || levelOf(first->getSid()) > level || (second && levelOf(second->getSid()) > level))
        return {};
    if (!second)
        return Global::translate("pre_skill_level_require", level + 1, Global::translate(first->getName()));
    return Global::translate(
        "pre_skill_level_require2", level + 1, Global::translate(first->getName()), Global::translate(second->getName()));
}

bool LabSkillScene::init()
{
    if (!PagedScreen::init("lab_scene_title"))
        return false;
    choose(FirstPage);
    // Asking this early usually spares the player the wait at the first reset.
    if (Global::isConnected()) // if no answer comes, the first reset asks again
        quietly([this] { gemValue(); });
    constexpr int laboratory = 102;
    AudioManager::instance()->playBuildingAudio(laboratory);
    return true;
}

MenuItem::Handler LabSkillScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // Each tab's handler keeps its own class number. Names that are neither a tab nor one of the
    // two buttons below go on to the base class.
    for (int number = 0; number < classes; ++number)
        if (name == shipClasses[number].tab)
            return [this, number](Object*) { chooseClass(number); };
    return handlerNamed(name, { { "buyStar", [](Object*) { buyStar(); } }, { "showInfo", [](Object*) { showInfo(); } } },
        PagedScreen::onResolveCCBCCMenuItemSelector(name));
}

Ref<Node> LabSkillScene::makePage(Page)
{
    m_content = LayoutReader::read("lab_skill_scene.ccbi", this).root;
    // The stone count refreshes itself, so buying or spending stones needs no call from here.
    keepFresh(m_content, [](Node& root) { setLabel(root, StoneCount, std::to_string(Global::player->getPropNum(ItemSid::starStone))); });

    chooseClass(0);
    return m_content;
}

// Builds the list of a class at the first choice and from then on only shows or hides it, so a
// list that the player returns to is still the same one.
void LabSkillScene::chooseClass(int number)
{
    constexpr float footHeight = 70;
    auto& list = m_lists[static_cast<std::size_t>(number)];
    if (!list) {
        ListItems ships;
        for (int sid = shipClasses[number].firstShip; sid <= shipClasses[number].lastShip; ++sid)
            ships.push_back(make<Integer>(sid));
        list = BuildScrollView::create({ pageSize().width, pageSize().height - footHeight }, ships, this, 4);
        list->setPosition(listLeft, 10 + footHeight);
        m_content->addChild(list);
    }
    // Goes through all classes, since the tab chosen before has to lose its mark and its list has
    // to vanish. Classes never chosen have no list yet.
    for (int other = 0; other < classes; ++other) {
        if (auto& shown = m_lists[static_cast<std::size_t>(other)])
            shown->setVisible(other == number);
        markTab(*m_content->getChildByPath<MenuItem>({ Tabs, other + 1 }), other == number);
    }
}

Ref<Node> LabSkillScene::createInfoNode(Object* item)
{
    constexpr float iconWidth = 96;
    const auto* ship = PropFactory::instance()->getSample<Ship>(as<Integer>(item)->value);
    // Without a ship the sid is 0. The code below uses `ship` unchecked and so relies on there
    // being no skill with sid 0.
    int sid = ship ? ship->getLabSkillSid() : 0;
    if (!findSkill(sid))
        return nullptr;
    Ref<Node> cell = LayoutReader::read("lab_skill_item.ccbi").root;
    auto* icon = cell->getChildByTag<Sprite>(Icon);
    icon->setSpriteFrame(ship->getIcon());
    // Brings icons of different sizes to one width: a picture 192 wide is scaled by 0.5. The lower
    // bound of 1 prevents a division by zero for an empty picture.
    icon->setScale(iconWidth / std::max(icon->getContentSize().width, 1.f));
    setLabel(*cell, Name, LabHandler::nameOf(sid));
    cell->getChildByPath<MenuItem>({ Buttons, UpgradeButton })->setHandler([sid](Object*) { upgradeSkill(sid); });
    cell->getChildByPath<MenuItem>({ Buttons, ResetButton })->setHandler([this, sid](Object*) { resetSkill(sid); });
    // Captures the sid and not the skill, because findSkill gives a different object once the
    // player has learned the skill.
    keepFresh(cell, [sid](Node& node) { flushSkillItem(node, sid); });
    return cell;
}

// The answer arrives in `action`, which knows it by this action id.
void LabSkillScene::gemValue() { access(ServerPort::lab, command(LabRequest::GetGemValue), actionGemValue); }

void LabSkillScene::action(client::ActionEvent& event)
{
    if (event.actionId() != actionGemValue)
        return PagedScreen::action(event);
    // Empties the note before looking at the answer. After a failed request, a later answer then
    // can't bring up a reset that the player no longer expects.
    int skill = std::exchange(m_toReset, 0);
    if (!event.reply())
        return tellFailure(event);
    m_gemValue = event.reply()->readFloat();
    // Runs the whole reset again, this time with the price known, unless the player has left the
    // screen meanwhile.
    if (skill && !isLeft(*this))
        resetSkill(skill);
}

void LabSkillScene::upgradeSkill(int skill)
{
    if (MenuItem::isSecondTap) // a quick double tap buys one level, not two
        return;
    const int price = Global::player->getUpgradeLabSkillConsumeBySid(skill);
    // With too few stones the player is offered more of them, and the upgrade isn't sent.
    if (Global::player->getPropNum(ItemSid::starStone) < price)
        return PromptDialogLayer::ask(Global::translate("star stone limit"), "buyStarStone", [](Object*) { buyStar(); });
    if (Cashier::maySpend(price, RewardLook::ofSid(ItemSid::starStone).name, LabHandler::nameOf(skill)))
        make<LabHandler>(skill)->upgrade();
}

// A skill can't be reset while another learned skill needs it, unless that one has a second learned skill to rest on.
void LabSkillScene::resetSkill(int skill)
{
    const Skill& own = *findSkill(skill);
    const Skill* next = findSkill(own.getNextSkillSid());
    // True if both skills before the next one are learned, so that one of them is left when this
    // one is reset.
    bool isHeld = next && levelOf(next->getPreSkillSid()) > 0 && levelOf(next->getPreSkillSid2()) > 0;
    std::vector<int> learned;
    // Gathers the learned skills that build on this one, so that the refusal can name them.
    for (int above : { own.getNextSkillSid(), own.getNextSkillSid2() })
        if (levelOf(above) > 0)
            learned.push_back(above);
    if (!isHeld && !learned.empty())
        return LabHandler::refuseReset(learned);
    // Without a price the skill is put aside and the server asked. A tap on another skill before
    // the answer replaces the one put aside.
    if (!m_gemValue) {
        m_toReset = skill;
        return gemValue();
    }
    // The price grows with the level and loses its fraction: level 3 at 2.5 gems a level costs 7
    // gems.
    auto price = static_cast<int>(static_cast<float>(levelOf(skill)) * *m_gemValue);
    SpeedUp::askForGems(price, "choice_reset", "player_info_clear_skill", SpeedUp::NoKind, [skill] { make<LabHandler>(skill)->reset(); });
}

void LabSkillScene::buyStar()
{
    int price = PropFactory::instance()->getSample<Prop>(ItemSid::caseOfStarStones)->getGemCost();
    SpeedUp::askWith(Global::translate("buy_star_stone_confirm", price, stonesInPack), price, "confirm", SpeedUp::NoKind,
        [] { make<PropHandler>(ItemSid::caseOfStarStones)->buyProp(); });
}

// The translated text marks its line breaks with "#n".
void LabSkillScene::showInfo() { HomeView::createTip(str_kit::replace(Global::translate("lab_skill_scene_info"), "#n", "\n")); }
