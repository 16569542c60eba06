/*
 * Shows the player's achievements in three categories, with a row for each, a bar for his total
 * points, and badges on categories that hold a reward. choose() sets the category, and flush()
 * then redraws badges, points and rows from the player's data. A claim takes two steps:
 * achievementCompleted() notes the awards and the old points and sends the request, and
 * celebrate() later shows the awards and sends off a star. Until no star is due any more,
 * showPoints() shows the old points. The helpers at the top turn an achievement's current stage
 * into texts, points and awards.
 */
#include "scene/task/AchievementPage.h"

#include "decor/GraySprite.h"
#include "dialogs/AwardPane.h"
#include "dialogs/OnTop.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/social/Rankings.h"
#include "game/task/TaskHandler.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"
#include "sample/task/AchievementScore.h"
#include "scene/ShareMenu.h"
#include "scene/Tabs.h"
#include "scene/task/TaskInfo.h"
#include "ui/BobbingMark.h"
#include "ui/ListScroll.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of achievementPage.ccbi
constexpr int tabMenu = 61;
// Marks the place where init() puts the points bar.
constexpr int pointsTrack = 62;
// Tabs, captions and badges each have three consecutive tags in the order of Category. Category 2
// has tab 102, caption 402 and badge 92.
constexpr int firstTab = 101;
constexpr int firstCaption = 401;
constexpr int firstBadge = 91;
constexpr int rankLabel = 405;
constexpr int pointsLabel = 406;
// Must stay in the order of Category, since init() pairs them with the tabs by index.
constexpr const char* captions[] = { "basis", "military", "glory" };

// Nodes of newsTaskNode.ccbi
enum Part { Name = 1, Description, Track = 4, Progress, Stamp, Points, Icon = 10, Claim = 33, Share = 34, Bar = 100 };
constexpr int buttonMenu = 9;
constexpr float iconSize = 75;

// Achievements with sids 5 to 9 state their goals in millions: a goal of 25000000 is described as
// 25.
constexpr int firstInMillions = 5;
constexpr int lastInMillions = 9;
constexpr int million = 1000000;

int scaleOf(const Achievement& achievement)
{
    return achievement.getSid() >= firstInMillions && achievement.getSid() <= lastInMillions ? million : 1;
}

// The stage that the player works on, or the last one if he has reached all
int stageOf(const Achievement& achievement)
{
    // Progress counts the reached stages, so it is also the index of the next one. With three
    // stages, progress 0 gives 0, 2 gives 2, and 3 is held at 2. The inner max keeps the index at
    // 0 when there are no stages.
    return std::min(achievement.getAchievementProgress(), std::max(achievement.getMaxProgress() - 1, 0));
}

int pointsOf(Achievement& achievement)
{
    const std::vector<int>& points = achievement.getAchievementPoints();
    int stage = stageOf(achievement);
    // The difference of two lookups in one list is what this stage alone brings. If they give 30
    // and 10, the row shows 20.
    return Global::valueAtIndex(points, stage) - Global::valueForLevel(points, stage);
}

const std::vector<std::string>& awardsOf(Achievement& achievement)
{
    // The function returns a reference, so the empty case needs a list that outlives the call.
    static const std::vector<std::string> none;
    const auto* awards = Global::objectAtIndex(achievement.getAchievementAward(), stageOf(achievement));
    return awards ? *awards : none;
}

// The second number or name in an achievement's description
std::string conditionOf(Achievement& achievement, int goal)
{
    constexpr int firstShip = 10000;
    int stage = stageOf(achievement);
    if (const int* number = Global::objectAtIndex(achievement.getAchievementCondition2(), stage)) {
        // Numbers above 10000 are tried as ids of ships and replaced by the ship's name. 10000
        // itself, or an id without a sample, is shown as a plain number.
        const auto* ship = *number > firstShip ? PropFactory::instance()->getSample<Ship>(*number) : nullptr;
        return ship ? Global::translate(ship->getName()) : std::to_string(*number);
    }
    // Without a second number, the third condition supplies a key to translate. If that is missing
    // too, the goal is repeated.
    const std::string* key = Global::objectAtIndex(achievement.getAchievementCondition3(), stage);
    return key ? Global::translate(*key) : std::to_string(goal);
}

std::string describe(Achievement& achievement, const std::string& key)
{
    // The division drops any remainder, so goals in millions should be whole millions.
    int goal = Global::valueAtIndex(achievement.getAchievementCondition(), stageOf(achievement)) / scaleOf(achievement);
    return Global::translate(key, goal, conditionOf(achievement, goal));
}

std::string nameOf(const Achievement& achievement)
{
    return Global::translate(achievement.getName(), achievement.getAchievementProgress(), achievement.getMaxProgress());
}

// Shows no more than the goal: what goes beyond that counts for the next stage, once this stage is claimed.
std::string progressOf(const Achievement& achievement)
{
    const std::int64_t goal = achievement.getMaxValue();
    // A value of 120 with a goal of 100 is shown as 100/100. The comparison is made in 64 bits, so
    // large values aren't cut off.
    const std::int64_t value = std::min<std::int64_t>(achievement.getAchievementValue(), goal);
    // Here the values go in undivided, unlike the goal in describe().
    if (scaleOf(achievement) == million)
        return str_kit::getLongNumString(value) + "/" + str_kit::getLongNumString(goal);
    return std::to_string(value) + "/" + std::to_string(goal);
}

void explain(Achievement& achievement, const std::string& progress, bool isReached = true)
{
    TaskInfo { achievement.getStyle(), nameOf(achievement), progress, describe(achievement, achievement.getDetailed_description()),
        TaskAward::listOf(awardsOf(achievement)), isReached }
        .show();
}

bool hasRewardIn(int category)
{
    const Player::AchievementsBySid* all = Global::player->getAchievementByType(category);
    // A category without a list of achievements has no reward.
    return all && std::ranges::any_of(*all, [](const auto& entry) { return entry.second->getSortNum() == AchievementGroup::Claimable; });
}

} // namespace

bool AchievementPage::init(Size size)
{
    if (!Node::init())
        return false;
    setContentSize(size);
    m_root = LayoutReader::read("achievementPage.ccbi", this).root;
    // Puts the header at the top of the page. With a height of 800 and a header of 200 it sits at
    // 600, and the list gets the 600 below it.
    m_root->setPosition(0, size.height - m_root->getContentSize().height);
    addChild(m_root);
    for (int i = 0; i < 3; ++i) {
        setLabel(*m_root, firstCaption + i, Global::translate(captions[i]));
        // The badges get their movement once here; flush() only shows or hides them.
        bobMark(m_root->getChildByTag(firstBadge + i));
    }
    Node* place = m_root->getChildByTag(pointsTrack);
    m_points = ProgressBar::createWithSpriteFrameName("jindu_3.png");
    m_points->setPosition(place->getPosition());
    m_root->addChild(m_points);
    m_list = BuildScrollView::create({ size.width, size.height - m_root->getContentSize().height }, items(), this, 8,
        { this, &AchievementPage::showAchievementInfo }, 4);
    addChild(m_list);
    // Comes last, since choose() needs the tabs, the points bar and the list.
    choose(Basis);
    return true;
}

MenuItem::Handler AchievementPage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "basis", [this](Object*) { choose(Basis); } }, { "military", [this](Object*) { choose(Military); } },
            { "glory", [this](Object*) { choose(Glory); } }, { "showRank", [](Object*) {
                                                                  auto ranking = make<Integer>(Rankings::Achievements);
                                                                  // The local reference keeps the number alive while
                                                                  // openScreen() runs.
                                                                  openScreen("RankScene", ranking.get());
                                                              } } });
}

void AchievementPage::choose(Category category)
{
    m_category = category;
    for (int i = 0; i < 3; ++i)
        markTab(*m_root->getChildByPath<MenuItem>({ tabMenu, firstTab + i }), i + 1 == category);
    // The rows must be replaced before the scrolling, so that the top is that of the new category.
    flush();
    scrollToTop(*m_list);
}

void AchievementPage::chooseWithReward()
{
    // Picks the first category with a reward in tab order, and falls back on the first tab when
    // there is none.
    for (Category category : { Basis, Military, Glory })
        if (hasRewardIn(category))
            return choose(category);
    choose(Basis);
}

bool AchievementPage::hasReward() { return hasRewardIn(Basis) || hasRewardIn(Military) || hasRewardIn(Glory); }

void AchievementPage::flush()
{
    // Covers all categories, so a tab that isn't selected also shows its badge.
    for (int i = 0; i < 3; ++i)
        m_root->getChildByTag(firstBadge + i)->setVisible(hasRewardIn(i + 1));
    showPoints();
    m_list->reset(items(), this, { this, &AchievementPage::showAchievementInfo });
}

// Shows the points. Those for a reward that the player has just claimed only count when the star has reached them.
void AchievementPage::showPoints()
{
    const auto& score = AchievementScore::instance();
    // If the player had 100 points and claims 20, the page shows 100 while the star flies and 120
    // once it has landed.
    int points = m_starsDue > 0 ? m_pointsBefore : score.achievementPoint;
    int most = score.maxAchievementPoints;
    // Without a known maximum the bar stays empty instead of dividing by zero.
    m_points->setPercentage(most > 0 ? static_cast<float>(points) * 100 / static_cast<float>(most) : 0);
    setLabel(*m_root, pointsLabel, std::to_string(points) + "/" + std::to_string(most));
    setLabel(*m_root, rankLabel, Global::translate("current_ranking", score.myAchievementRank));
}

// Achievements that can be claimed come first, then those that are under way. In each group, the highest sid is on top.
ListItems AchievementPage::items() const
{
    std::vector<Ref<Achievement>> sorted;
    // Inserting at the front reverses the order of the sids, and the stable sort keeps that order
    // among equal sort numbers. Sids 1, 2 and 3, with only 2 claimable and the others under way,
    // end up as 2, 3, 1.
    if (const Player::AchievementsBySid* all = Global::player->getAchievementByType(m_category))
        for (const auto& [sid, achievement] : *all)
            sorted.insert(sorted.begin(), achievement);
    std::ranges::stable_sort(sorted, {}, [](const Ref<Achievement>& achievement) { return achievement->getSortNum(); });
    return sorted;
}

Ref<Node> AchievementPage::createInfoNode(Object* item)
{
    Ref<Node> cell = LayoutReader::read("newsTaskNode.ccbi").root;
    BuildScrollView::createMenuItem(cell.get());
    auto bar = ProgressBar::createWithSpriteFrameName("jindu_2.png");
    bar->setPosition(cell->getChildByTag(Track)->getPosition());
    // The tag lets flashNode() find the bar again. Only parts that are the same for all
    // achievements are built here; flashNode() fills in the rest, for new and kept cells alike.
    cell->addChild(bar, 0, Bar);
    auto* button = cell->getChildByPath<MenuItemSprite>({ buttonMenu, Claim });
    button->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_91.png"));
    auto caption = Label::create(Global::translate("daily_scene_get"), "Helvetica-Bold", 20);
    caption->setPosition(button->getContentSize().width / 2, button->getContentSize().height / 2 + 2);
    button->addChild(caption, 1);
    flashNode(item, cell.get());
    return cell;
}

int AchievementPage::hasNode(Object* item, const Cells& cells)
{
    int sid = as<Achievement>(item)->getSid();
    // Compares sids, so a cell is kept even if its achievement is now a different object.
    auto found = std::ranges::find_if(cells, [sid](const auto& entry) { return as<Achievement>(entry.second)->getSid() == sid; });
    return found == cells.end() ? newCell : found->first;
}

void AchievementPage::flashNode(Object* item, Node* cell)
{
    Ref<Achievement> achievement(as<Achievement>(item));
    bool isDone = achievement->getSortNum() == Achievement::Done;
    bool isClaimable = achievement->getSortNum() == Achievement::Claimable;
    // showAchievementInfo() reads the achievement back from the cell, so a kept cell must get the
    // new object too.
    cell->setUserObject(achievement);
    auto* icon = cell->getChildByTag<Sprite>(Icon);
    icon->setSpriteFrame(achievement->getStyle());
    // Fits the longer side to 75: a picture of 150 by 100 is scaled by 0.5 to 75 by 50. This must
    // follow the change of frame, which sets the size. The 1 prevents a division by zero.
    icon->setScale(iconSize / std::max({ icon->getContentSize().width, icon->getContentSize().height, 1.f }));
    setLabel(*cell, Name, nameOf(*achievement));
    setLabel(*cell, Description, describe(*achievement, achievement->getDescription()));
    setLabel(*cell, Points, std::to_string(pointsOf(*achievement)));
    setLabel(*cell, Progress, progressOf(*achievement));
    // A goal of at least 1 keeps the division valid. A value of 30 with a goal of 120 fills 25
    // percent, and values beyond the goal stop at 100.
    auto goal = static_cast<float>(std::max<std::int64_t>(achievement->getMaxValue(), 1));
    auto value = static_cast<float>(achievement->getAchievementValue());
    cell->getChildByTag<ProgressBar>(Bar)->setPercentage(std::min(value * 100 / goal, 100.f));
    for (int tag : { static_cast<int>(Track), static_cast<int>(Progress), static_cast<int>(Bar) })
        cell->getChildByTag(tag)->setVisible(!isDone);
    cell->getChildByTag(Stamp)->setVisible(isDone);
    auto* button = cell->getChildByPath<MenuItem>({ buttonMenu, Claim });
    // A finished achievement shows the stamp and the share button in place of the progress and the
    // claim button. Before that, the claim button is visible but only works when there is
    // something to claim.
    button->setVisible(!isDone);
    button->setEnabled(isClaimable);
    // The handler is set on each refresh, so a kept cell claims the achievement it now shows. The
    // captured reference keeps that object alive.
    button->setHandler([this, achievement](Object*) { achievementCompleted(*achievement); });
    auto* share = cell->getChildByPath<MenuItem>({ buttonMenu, Share });
    share->setVisible(isDone);
    share->setHandler([achievement](Object* item) { ShareMenu::open(*as<MenuItem>(item), ShareMenu::Achievement, achievement); });
}

void AchievementPage::showAchievementInfo(Object* item)
{
    // The clicked item lies in a menu, and the menu lies in the cell, hence two parents up.
    auto* achievement = as<Node>(item)->getParent()->getParent()->getUserObject<Achievement>();
    bool isReached = achievement->getSortNum() != Achievement::InProgress;
    explain(*achievement, isReached ? Global::translate("achievement_states_complete") : progressOf(*achievement), isReached);
}

void AchievementPage::showShared(Achievement& achievement, const std::string& owner)
{
    // With full progress, stageOf() picks the last stage for name, text and awards. This changes
    // the caller's object, so it shouldn't be one that tracks the player's own progress.
    achievement.setAchievementProgress(achievement.getMaxProgress());
    explain(achievement, Global::translate("chat_reached_by", owner));
}

void AchievementPage::achievementCompleted(Achievement& achievement)
{
    // Awards and points are copied before the request goes out, because both depend on a state
    // that the claim changes.
    m_claimed = awardsOf(achievement);
    m_pointsBefore = AchievementScore::instance().achievementPoint;
    make<TaskHandler>()->claimAchievement(achievement.getSid());
}

void AchievementPage::celebrate()
{
    if (m_claimed.empty())
        return;
    // Counted before showPoints() runs, so that the old points are shown until the star lands.
    ++m_starsDue;
    showPoints();
    // Empties m_claimed as it hands the awards over, so another call without a new claim does
    // nothing.
    AwardPane::showPictures(std::exchange(m_claimed, {}));
    flyStar();
}

// Waits until the player has closed the pane with his reward, since the pane covers the page.
void AchievementPage::flyStar()
{
    if (isModalOpen())
        return scheduleOnce(&AchievementPage::flyStar, 0.1f);
    auto star = Sprite::createWithSpriteFrameName("special_flag.png");
    star->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    star->setScale(3);
    // The star is a child of the page while the bar is a child of m_root, so the two positions are
    // added to get the goal in the page's coordinates.
    Point goal = m_root->getPosition() + m_points->getPosition();
    auto land = [this](Node*) {
        // The count goes down first, so showPoints() switches to the real score when the last star
        // has landed.
        --m_starsDue;
        showPoints();
    };
    // Moving and shrinking from 3 to 1 both take 0.9 seconds, so the star reaches normal size on
    // arrival. Only then are the points updated and the star removed.
    star->runAction(sequence(together(easeSineIn(moveTo(0.9f, goal)), scaleTo(0.9f, 1)), call(land), removeSelf()));
    addChild(star, 100);
}
