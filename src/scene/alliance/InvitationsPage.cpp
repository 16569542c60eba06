/*
 * Lists the player's invitations page by page. The list calls ask with a page number, which is
 * stored before the request goes out. The answer arrives later in changeO, which gives the items
 * to the list under that number, and createInfoNode turns an item into a row. A row's button makes
 * a second request, whose answer opens the popup.
 */
#include "scene/alliance/InvitationsPage.h"

#include "engine/base/Values.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/InviteInfo.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "scene/alliance/AllianceInfoScene.h"
#include "ui/TableRow.h"

using namespace engine;

namespace {

// Head and rows are built from the same columns, so that they line up.
const TableRow::Columns columns { { "RankScene_level", 36, 56, true }, { "alliance_list_scene_alliance_name", 74, 150 },
    { "alliance_invite_inviter", 236, 146 }, { "alliance_invite_time", 442, 92, true } };

} // namespace

bool InvitationsPage::init(Size size)
{
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    Ref<Node> head = TableRow::createHead(columns);
    Size headSize = head->getContentSize();
    float left = (size.width - headSize.width) / 2;
    head->setPosition(left, size.height - headSize.height);
    addChild(head);
    auto ask = [this](int page) {
        // The answer is filed under this number in changeO, so it has to be set before the
        // request.
        m_invitePage = page;
        make<AllianceHandler>()->getInviteInfoByIndex(page);
    };
    // The list gets the height that the head leaves: a page of 700 with a head of 40 gives it 660.
    m_inviteListView = PagedList::create({ headSize.width, size.height - headSize.height }, this, "no_person_invite", ask);
    m_inviteListView->setKeepsPages(false); // invitations come and go
    m_inviteListView->setPosition(left, 0);
    addChild(m_inviteListView);
    return true;
}

// Asks again when the player comes back to the page: invitations may have come or gone meanwhile.
void InvitationsPage::setVisible(bool isVisible)
{
    GameScreen::setVisible(isVisible);
    if (isVisible)
        reload();
}

Ref<Node> InvitationsPage::createInfoNode(Object* item)
{
    auto* invitation = as<InviteInfo>(item);
    auto row = TableRow::create(columns,
        { std::to_string(invitation->getAllianceLevel()), invitation->getAllianceName(), invitation->getName(),
            str_kit::getTimepage(invitation->getTime(), false) });
    row->addButton("ty_91.png", Global::translate("alliance_scene_check"),
        [name = invitation->getAllianceName()] { make<AllianceHandler>()->getAllianceInviteInfo(name); });
    return row;
}

void InvitationsPage::change(Object*, int code)
{
    // A hidden page needn't ask now, as setVisible reloads it when it is shown again.
    if (code == LoginHandle::eventPlayerReplaced && isVisible())
        reload();
}

void InvitationsPage::changeO(Object* source, int code, Object* object)
{
    // Here the source carries the invitations themselves. One that isn't an Array is passed over.
    if (code == AllianceHandler::eventInvitations)
        if (auto* invitations = as<Array>(source))
            m_inviteListView->takePage(m_invitePage, as<Integer>(object)->value, ListItems(invitations->items));
    // The popup gets reload as its callback, so that the list can be brought up to date from
    // there.
    if (code == AllianceHandler::eventInviter)
        AllianceInfoScene::showInvitation(*as<client::IoBuffer>(object), { this, &InvitationsPage::reload });
}
