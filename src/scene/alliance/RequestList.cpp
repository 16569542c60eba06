#include "scene/alliance/RequestList.h"

#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceHandler.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "ui/TableRow.h"

using namespace engine;

namespace {

const TableRow::Columns columns { { "RankScene_name", 16, 186 }, { "RankScene_level", 240, 56, true },
    { "alliance_scene_Power", 322, 92, true } };

} // namespace

bool RequestList::init(Size size)
{
    constexpr float width = 606, gap = 6;
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    float left = (size.width - width) / 2;
    m_rules = JoinRulesPane::create();
    float top = size.height - m_rules->getContentSize().height;
    m_rules->setPosition(left, top);
    addChild(m_rules);
    Ref<Node> head = TableRow::createHead(columns);
    top -= head->getContentSize().height + gap;
    head->setPosition(left, top);
    addChild(head);
    m_list = PagedList::create({ width, top }, this, "no_request");
    m_list->setPosition(left, 0);
    addChild(m_list);
    show();
    return true;
}

// Who comes back finds the rules that hold.
void RequestList::setVisible(bool isVisible)
{
    GameScreen::setVisible(isVisible);
    if (isVisible)
        m_rules->reset();
}

void RequestList::show()
{
    const Alliance* alliance = Alliance::own();
    if (!alliance)
        return;
    m_list->setItems(alliance->getRequestArray());
    if (alliance->getRequestArray().empty())
        m_list->removeFootButton();
    else
        m_list->setFootButton(
            "ty_40.png", "ty_41.png", Global::translate("alliance_refuse_all"), [] { make<AllianceHandler>()->cancelAllRequest(); });
}

Ref<Node> RequestList::createInfoNode(Object* item)
{
    auto* player = as<MemberRequestInfo>(item);
    auto row
        = TableRow::create(columns, { player->getName(), std::to_string(player->getLevel()), str_kit::getNumString(player->getPower()) });
    std::string name = player->getName();
    row->onTap([name] { PlayerMessageInfoScene::ask(name); });
    row->addButton("ty_91.png", Global::translate("alliance_request_accept"), [name] { make<AllianceHandler>()->acceptRequest(name); });
    row->addButton(
        "ty_92.png", Global::translate("alliance_request_refuse"), [name] { make<AllianceHandler>()->refuseSingleRequest(name); });
    return row;
}

void RequestList::change(Object*, int code)
{
    if (code == Alliance::eventRequests || code == LoginHandle::eventPlayerReplaced)
        show();
}
