/*
 * Shows the day's activity points, the boxes they open, and the tasks that bring them. init builds
 * the panel and its bar once; flush then redraws bar, boxes and task list from Global::player and
 * can be called again later. A tap on a box opens it or tells what is in it, and a task's button
 * leads to the screen where it is done. Boxes count from 1, also as node tags, so arrays and bits
 * use box - 1.
 */
#include "scene/reward/ActivationPage.h"

#include "common/DailyGifts.h"
#include "decor/GraySprite.h"
#include "dialogs/AwardPane.h"
#include "dialogs/TipPanel.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/ProgressBar.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/reward/DailyRewardHandler.h"
#include "game/reward/DailyRewards.h"
#include "sample/role/Player.h"
#include "sample/task/ActivationTask.h"
#include "scene/reward/DailyTaskWays.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

enum Part { Points = 8, Progress = 6, Boxes = 10, Lights = 11 }; // nodes of daily_activation_panel.ccbi
constexpr int bar = 4;
constexpr int boxes = std::size(DailyGifts::boxPoints);

bool isFull(int box) { return Global::player->getPlayerActivationValue() >= DailyGifts::boxPoints[box - 1]; }
// The count is a set of bits, one for a box: 5 is binary 101, so boxes 1 and 3 have been opened.
bool isOpened(int box) { return (Global::player->getPlayerActivationCount() >> (box - 1) & 1) != 0; }

} // namespace

bool ActivationPage::init(Size size)
{
    if (!RewardPage::init(size))
        return false;
    m_panel = LayoutReader::read("daily_activation_panel.ccbi").root;
    m_panel->setPosition(0, size.height - m_panel->getContentSize().height);
    addChild(m_panel);
    for (int box = 1; box <= boxes; ++box) {
        m_panel->getChildByPath<MenuItem>({ Boxes, box })->setHandler([box](Object*) { clickItem(box); });
        // The lights pulse from the start and for good; flushBoxState merely shows or hides them.
        m_panel->getChildByPath({ Lights, box })->runAction(repeatForever(sequence(fadeTo(1, 90), fadeTo(1, 255))));
    }
    auto progress = ProgressBar::createWithSpriteFrameName("activity_progress.png");
    m_panel->getChildByTag(Progress)->addChild(progress, 0, bar);
    flush();
    return true;
}

void ActivationPage::flush()
{
    flushActivationProgess();
    flushBoxState();
    // Unfinished tasks come first in the list, finished ones after them.
    const auto& [open, finished] = Global::player->getActivationTask();
    ListItems tasks(open);
    tasks.insert(tasks.end(), finished.begin(), finished.end());
    showList(tasks, m_panel->getPositionY() - gap);
}

// Shows the day's points. The last fifth of the bar belongs to the last box and only fills when that box can be opened.
void ActivationPage::flushActivationProgess()
{
    const int points = Global::player->getPlayerActivationValue();
    // 75 points fill 60 percent and 99 points 79.2; at 100 the bar jumps to full.
    m_panel->getChildByPath<ProgressBar>({ Progress, bar })->setPercentage(points < 100 ? static_cast<float>(points) * 0.8f : 100);
    setLabel(*m_panel, Points, Global::translate("daily_activation_presentValue", points));
}

void ActivationPage::flushBoxState()
{
    for (int box = 1; box <= boxes; ++box) {
        // An opened box can still have enough points, so isOpened is asked first. Box 2 with
        // enough points and not yet opened gets get_box_2.png.
        const char* state = isOpened(box) ? "open" : isFull(box) ? "get" : "normal";
        const std::string picture = std::string(state) + "_box_" + std::to_string(box) + ".png";
        auto* button = m_panel->getChildByPath<MenuItemSprite>({ Boxes, box });
        button->setNormalImage(Sprite::createWithSpriteFrameName(picture));
        button->setSelectedImage(Sprite::createWithSpriteFrameName(picture));
        button->setDisabledImage(Sprite::createWithSpriteFrameName(picture));
        // A box without enough points stays enabled, because a tap on it shows its awards.
        button->setEnabled(!isOpened(box));
        m_panel->getChildByPath({ Lights, box })->setVisible(isFull(box) && !isOpened(box));
    }
}

void ActivationPage::clickItem(int box)
{
    // flushBoxState disables opened boxes, so a full box that gets here is one still to be opened.
    if (isFull(box))
        make<DailyRewardHandler>()->openBox(box);
    else
        showActivationAwardTips(box);
}

void ActivationPage::showActivationAwardTips(int box)
{
    TipPanel panel(Global::translate("daily_activation_box", DailyGifts::boxPoints[box - 1]));
    for (const AwardObj& award : DailyRewards::ofBox(box))
        panel.add(AwardPane::createRow(award));
    panel.open(ZOrder::panes);
}

Ref<Node> ActivationPage::createInfoNode(Object* item)
{
    enum { Name = 2, Value, Done, Caption }; // nodes of daily_activation_node.ccbi
    constexpr int button = 1;
    // The cast relies on flush listing nothing but activation tasks.
    auto* task = static_cast<ActivationTask*>(item);
    const int done = task->getActivationTaskNumber();
    const int total = task->getActivationTaskTotal();
    Ref<Node> row = LayoutReader::read("daily_activation_node.ccbi").root;
    setLabel(*row, Name, Global::translate(task->getActivationTaskName()));
    setLabel(*row, Value, "+" + std::to_string(task->getActivationTaskValue()));
    setLabel(*row, Done, std::to_string(done) + "/" + std::to_string(total));
    setLabel(*row, Caption, Global::translate("jump"));
    auto* way = row->getChildByPath<MenuItemSprite>({ button, 1 });
    way->setDisabledImage(GraySprite::createWithSpriteFrameName("normal_jump_to.png"));
    // At 3 of 5 the button works; at 5 of 5 it is disabled and shows the gray picture.
    way->setEnabled(done < total);
    way->setHandler([flag = task->getActivationTaskFlag()](Object*) { gotoTaskScene(flag); });
    return row;
}
