/*
 * Shows a popup with a row for each condition and a button to claim its reward. Entering the
 * screen asks for the conditions, and the handler's events then rebuild the rows from its shared
 * RewardsArray. A claim sends only the condition's id, and the rows stay as they are until an
 * event arrives.
 */
#include "scene/activity/CurrentActivity.h"

#include "engine/layout/LayoutReader.h"
#include "game/activity/CurrentActivityHandle.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {
enum RowPart { Condition = 1, Buttons }; // nodes of CurrentActivity_InfoNode.ccbi
}

bool CurrentActivity::init()
{
    if (!PopupScreen::init("CurrentActivity_Rewards.ccbi"))
        return false;
    // The rows get a node of their own, so that clearing them leaves the rest of the popup alone.
    m_rows = Node::create();
    m_root->addChild(m_rows);
    return true;
}

void CurrentActivity::onEnter()
{
    PopupScreen::onEnter();
    make<CurrentActivityHandle>()->getRewardsArray();
}

void CurrentActivity::change(Object*, int code)
{
    if (code == CurrentActivityHandle::eventRows)
        createInfoNodes();
}

void CurrentActivity::changeI(Object*, int code, int)
{
    if (code == CurrentActivityHandle::eventTaken)
        createInfoNodes();
}

void CurrentActivity::createInfoNodes()
{
    constexpr float top = 400, distance = 84;
    m_rows->removeAllChildren();
    float y = top;
    for (const CurrentActivityPromotion& condition : CurrentActivityHandle::RewardsArray) {
        Ref<Node> row = LayoutReader::read("CurrentActivity_InfoNode.ccbi").root;
        row->setPosition(20, y);
        // Rows run downwards: the first is at 400, the second at 316, the third at 232.
        y -= distance;
        setLabel(*row, Condition, condition.conditions);
        auto* button = row->getChildByPath<MenuItem>({ Buttons, 1 });
        button->setEnabled(condition.canGetRewards);
        // The id is copied, so a later tap doesn't depend on the array's element.
        button->setHandler([id = condition.conditionsID](Object*) { make<CurrentActivityHandle>()->sendToGetRewards(id); });
        m_rows->addChild(row);
    }
}
