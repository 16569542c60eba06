/*
 * Shows requests to join as rows that can be accepted or refused, below the pane with the rules.
 * show() lets update() merge the alliance's open requests into m_rows and hands these to the list,
 * which gets its rows from createInfoNode(). Answers are noted in m_answered and sent through
 * AllianceHandler; the rows follow once an event brings the changed requests.
 */
#include "scene/alliance/RequestList.h"

#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceHandler.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "scene/alliance/MemberList.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "ui/ListPlace.h"
#include "ui/TableRow.h"

#include <algorithm>

using namespace engine;

namespace {

const TableRow::Columns columns { { "RankScene_name", 16, 186 }, { "RankScene_level", 240, 56, true },
    { "alliance_scene_Power", 322, 92, true } };
constexpr TableRow::Column answered { nullptr, 492, 190, true };
constexpr Color3 past { 140, 158, 170 };

} // namespace

Ref<RequestList> RequestList::create(Size size) { return createNode<RequestList>(size); }

bool RequestList::init(Size size)
{
    constexpr float gap = 6;
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    float left = (size.width - listWidth) / 2;
    m_rules = JoinRulesPane::create();
    // Lays out from the top down: rules, a gap of 6, the head, then the list with what remains. If
    // top is 500 below the rules and the head is 40 high, the list is 500 - 46 = 454 high.
    float top = size.height - m_rules->getContentSize().height;
    m_rules->setPosition(left, top);
    addChild(m_rules);
    Ref<Node> head = TableRow::createHead(columns);
    top -= head->getContentSize().height + gap;
    head->setPosition(left, top);
    addChild(head);
    m_list = PagedList::create({ listWidth, top }, this, "no_request");
    m_list->setSinglePage(PagedList::footHeight);
    m_list->setPosition(left, 0);
    addChild(m_list);
    MemberList::addCount(*m_list);
    show();
    return true;
}

// Drops changes to the rules that the player didn't save, and requests that have been answered, when he comes back to
// the page.
void RequestList::setVisible(bool isVisible)
{
    GameScreen::setVisible(isVisible);
    if (!isVisible)
        return;
    m_rules->reset();
    m_rows.clear();
    show();
}

void RequestList::show()
{
    if (!Alliance::own())
        return;
    update();
    m_list->setItems(m_rows);
    if (Alliance::own()->getRequestArray().empty())
        m_list->removeFootButton();
    else
        m_list->setFootButton("ty_40.png", "ty_41.png", Global::translate("alliance_refuse_all"), [this] {
            // Noted before sending, so that update() drops these rows once they are no longer open
            // and doesn't keep them as answered by someone else.
            answer(Alliance::own()->getRequestArray());
            make<AllianceHandler>()->cancelAllRequest();
        });
}

void RequestList::update()
{
    // A row goes only if this player has answered it and it is no longer open. Take rows 5, 6 and
    // 7: if he answers 5 and another officer answers 6, then 5 disappears, 6 stays as a past
    // request, and 7 stays open.
    std::erase_if(m_rows, [this](const Request& row) { return m_answered.contains(row->getRequestId()) && !isOpen(row->getRequestId()); });
    // A known request is swapped for its new object in its old place, which brings new values
    // without moving the row; an unknown one goes to the end.
    for (const Request& request : Alliance::own()->getRequestArray())
        if (auto row = std::ranges::find(m_rows, request->getRequestId(), &MemberRequestInfo::getRequestId); row != m_rows.end())
            *row = request;
        else
            m_rows.push_back(request);
}

bool RequestList::isOpen(int request)
{
    const std::vector<Request>& open = Alliance::own()->getRequestArray();
    return std::ranges::find(open, request, &MemberRequestInfo::getRequestId) != open.end();
}

void RequestList::answer(const std::vector<Request>& requests)
{
    for (const Request& request : requests)
        m_answered.insert(request->getRequestId());
}

Ref<Node> RequestList::createInfoNode(Object* item)
{
    Request player(as<MemberRequestInfo>(item));
    std::string name = player->getName();
    std::vector<std::string> texts { name, std::to_string(player->getLevel()), str_kit::getNumString(player->getPower()) };
    // Decided from the alliance's list at the time the row is made. A past row gets neither tap
    // nor buttons.
    if (!isOpen(player->getRequestId())) {
        TableRow::Columns withAnswer = columns;
        withAnswer.push_back(answered);
        texts.push_back(Global::translate("alliance_request_past"));
        auto row = TableRow::create(withAnswer, texts);
        row->setTextColor(past);
        return row;
    }
    auto row = TableRow::create(columns, texts);
    row->onTap([name] { PlayerMessageInfoScene::ask(name); });
    row->addButton("ty_91.png", Global::translate("alliance_request_accept"), [this, player, name] {
        answer({ player });
        make<AllianceHandler>()->acceptRequest(name);
    });
    row->addButton("ty_92.png", Global::translate("alliance_request_refuse"), [this, player, name] {
        answer({ player });
        make<AllianceHandler>()->refuseSingleRequest(name);
    });
    return row;
}

void RequestList::change(Object*, int code)
{
    if (code == Alliance::eventRequests || code == LoginHandle::eventPlayerReplaced)
        show();
}
