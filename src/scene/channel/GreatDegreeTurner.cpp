/*
 * Steps through the manager's array of degrees by an index and tells its owner after each step.
 * Both the buttons and turnTo go through turn, which moves the index, redraws the name and buttons
 * with flush and then calls m_turned.
 */
#include "scene/channel/GreatDegreeTurner.h"

#include "engine/action/Actions.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/channel/GreatChannelManager.h"
#include "game/core/Global.h"
#include "scene/PageArrows.h"
#include "scene/PagedList.h"

#include <algorithm>

using namespace engine;

Ref<GreatDegreeTurner> GreatDegreeTurner::create(float width, std::function<void()> turned)
{
    return createNode<GreatDegreeTurner>(width, std::move(turned));
}

bool GreatDegreeTurner::init(float width, std::function<void()> turned)
{
    constexpr float fromMiddle = 170;
    setContentSize(width, height);
    m_turned = std::move(turned);
    const std::vector<int>& degrees = GreatChannelManager::pointDegreeArray;
    auto own = std::ranges::find(degrees, GreatChannelManager::instance().getPointDegre());
    // A player whose degree is not in the array starts at the first one.
    m_index = own == degrees.end() ? 0 : static_cast<std::size_t>(own - degrees.begin());

    Ref<Node> root = LayoutReader::read("page_turner.ccbi").root;
    root->setPosition(width / 2, height / 2);
    addChild(root);
    m_name = root->getChildByTag<Label>(PagedList::TurnerText);
    m_name->setColor({ 255, 224, 138 });
    m_last = root->getChildByPath<MenuItem>({ PagedList::TurnerMenu, PagedList::Back });
    m_next = root->getChildByPath<MenuItem>({ PagedList::TurnerMenu, PagedList::Next });
    m_last->setPositionX(-fromMiddle);
    m_next->setPositionX(fromMiddle);
    m_last->setHandler([this](Object*) { turn(-1); });
    m_next->setHandler([this](Object*) { turn(1); });
    // The pictures move, not the buttons, whose motions end when they are pressed.
    constexpr float way = 15;
    m_last->getChildren().front()->runAction(repeatForever(sequence(moveBy(0.5f, { -way, 0 }), delay(0.1f), moveBy(0.8f, { way, 0 }))));
    swayArrow(*m_next->getChildren().front(), way);
    // Calls flush, not turn: the owner has not received the new turner yet, so its callback could
    // not use it.
    flush();
    return true;
}

int GreatDegreeTurner::getDegree() const
{
    const std::vector<int>& degrees = GreatChannelManager::pointDegreeArray;
    return m_index < degrees.size() ? degrees[m_index] : 0;
}

void GreatDegreeTurner::turnTo(int degree)
{
    const std::vector<int>& degrees = GreatChannelManager::pointDegreeArray;
    auto found = std::ranges::find(degrees, degree);
    // An unknown degree, or the one already shown, changes nothing and does not call m_turned.
    // From index 0 to a degree at index 2, the step is 2.
    if (found != degrees.end() && degree != getDegree())
        turn(static_cast<int>(found - degrees.begin()) - static_cast<int>(m_index));
}

void GreatDegreeTurner::turn(int step)
{
    // A step of -1 becomes the largest unsigned value and the sum wraps round, so 2 becomes 1. The
    // range is not checked here; flush hides the button that would leave it.
    m_index += static_cast<std::size_t>(step);
    flush();
    // Comes last, so that getDegree already gives the new degree to the callback.
    m_turned();
}

void GreatDegreeTurner::flush()
{
    m_name->setString(Global::translate("great_channel_chioce_name" + std::to_string(getDegree())));
    m_last->setVisible(m_index > 0);
    // Adding 1 to the index, rather than taking 1 from the size, keeps an empty array from
    // wrapping round.
    m_next->setVisible(m_index + 1 < GreatChannelManager::pointDegreeArray.size());
}
