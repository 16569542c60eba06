/*
 * Lets the player tick officers in a scrolling list and hands the ticked ids to a callback. Two
 * lists of ids hold the state: m_offered gives the rows, m_chosen the ticks. A tap on a row runs
 * select(), which edits m_chosen and resets the list. News about officers goes through
 * forgetLost() first, so that ids of officers who are gone or in use drop out of both lists.
 */
#include "scene/officer/OfficerChoiceScene.h"

#include "engine/base/Values.h"
#include "game/core/Global.h"
#include "scene/EmptySign.h"
#include "scene/officer/OfficerRow.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int title = 1;
constexpr float rowWidth = 556;

OfficerInfo* officerWith(int id) { return OfficerSystem::instance().getTheOfficerInfoWithId(id); }

ListItems itemsOf(const std::vector<int>& ids)
{
    ListItems items;
    for (int id : ids)
        items.push_back(make<Integer>(id));
    return items;
}

} // namespace

bool OfficerChoiceScene::init(const OfficerSystem::Officers& officers, int most, Ids chosen, Done done)
{
    constexpr Point place { 17, 98 };
    constexpr float height = 604;
    if (!PopupScreen::init("officerChoiceBorder.ccbi"))
        return false;
    setSingleClickable(false);
    setText(title, Global::translate(most > 1 ? "officers_choiced" : "officer_choiced"));
    m_most = static_cast<std::size_t>(most);
    m_chosen = std::move(chosen);
    m_done = std::move(done);
    std::ranges::transform(officers, std::back_inserter(m_offered), [](const auto& officer) { return officer->getTheId(); });
    // Needs m_chosen, so it comes after the move above. Officers ticked from the beginning go to
    // the top, and both groups keep their order: 4, 7, 9 with 9 chosen becomes 9, 4, 7. Later
    // ticks don't move rows.
    std::ranges::stable_partition(m_offered, [this](int id) { return isChosen(id); });
    m_emptySign = addEmptySign(*m_root, "there_no_optional_officer", { place.x + rowWidth / 2, place.y + height * 0.6f });
    // Sets the visibility of the empty sign, so the sign must exist by now. It also runs before
    // the list is built, so that lost officers get no row.
    forgetLost();
    m_list = BuildScrollView::create({ rowWidth, height }, itemsOf(m_offered), this, 4, {}, 4, true);
    m_list->setPosition(place);
    m_root->addChild(m_list);
    return true;
}

MenuItem::Handler OfficerChoiceScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &OfficerChoiceScene::close } }, { "sure", { this, &OfficerChoiceScene::sure } } });
}

bool OfficerChoiceScene::isChosen(int id) const { return std::ranges::find(m_chosen, id) != m_chosen.end(); }

void OfficerChoiceScene::forgetLost()
{
    auto isLost = [](int id) {
        const OfficerInfo* officer = officerWith(id);
        return !officer || officer->getIsInUse();
    };
    std::erase_if(m_offered, isLost);
    std::erase_if(m_chosen, isLost);
    m_emptySign->setVisible(m_offered.empty());
}

void OfficerChoiceScene::change(Object*, int code)
{
    if (!OfficerSystem::changesOfficers(code))
        return;
    forgetLost();
    m_list->reset(itemsOf(m_offered), this);
}

Ref<Node> OfficerChoiceScene::createInfoNode(Object* item)
{
    int id = as<Integer>(item)->value;
    const OfficerInfo* officer = officerWith(id);
    if (!officer)
        return nullptr;
    Ref<Node> row = OfficerRow::createToChoose(*officer, rowWidth, [this, id](Object*) { select(id); });
    flashNode(item, row.get());
    return row;
}

int OfficerChoiceScene::hasNode(Object* item, const Cells& cells) { return OfficerRow::find(as<Integer>(item)->value, cells); }

void OfficerChoiceScene::flashNode(Object* item, Node* row)
{
    int id = as<Integer>(item)->value;
    // The last argument tells whether a tap could still add a tick. With m_most 6 it turns false
    // at six ticks; with m_most 1 it stays true, since a tap moves the tick.
    OfficerRow::tick(*row, isChosen(id), m_most == 1 || m_chosen.size() < m_most);
}

void OfficerChoiceScene::select(int id)
{
    // With a limit of one, a tap on the ticked officer leaves him ticked. With a higher limit, a
    // second tap removes the tick, and a tap beyond the limit changes nothing.
    if (m_most == 1)
        m_chosen = { id };
    else if (isChosen(id))
        std::erase(m_chosen, id);
    else if (m_chosen.size() < m_most)
        m_chosen.push_back(id);
    m_list->reset(itemsOf(m_offered), this);
}

void OfficerChoiceScene::sure()
{
    // Keeps a second tap from calling m_done again while the panel closes.
    if (isClosing())
        return;
    close();
    m_done(m_chosen);
}
