/*
 * Shows a single gift row that passes from sharing, to claiming, to taken. The server's reply sets
 * both flags and the awards in read; after that, markShared and markTaken each change one flag
 * when a request has been answered. Every step ends in show, which rebuilds the row from those
 * fields.
 */
#include "scene/activity/ShareActivityScene.h"

#include "classLoad/ClassLoader.h"
#include "common/Requests.h"
#include "game/activity/ShareActivityHandler.h"
#include "game/core/Command.h"
#include "game/login/LoginHandle.h"
#include "game/login/Shared.h"
#include "game/social/Invitation.h"
#include "scene/activity/ActivityRow.h"

using namespace engine;

namespace {
Delegating<ShareActivityScene> shareActivityScene("ShareActivityScene");
}

bool ShareActivityScene::init()
{
    if (!ActivityPage::init("share_activity_scene_title", "promotion_friends.png"))
        return false;
    setText(Global::translate("share_activity_scene_describe"));
    countDown(promotion);
    getShareActivityData();
    return true;
}

void ShareActivityScene::getShareActivityData()
{
    ask(command(ActivityRequest::GetInvitation), ActivityRequest::GetInvitation);
    Invitation::fetchLink();
}

// The order of the reads must match the reply: two flags, then the awards.
void ShareActivityScene::read(client::IoBuffer& reply, int)
{
    m_isAwardOpen = reply.readBoolean();
    m_sharesFirst = reply.readBoolean();
    m_awards = AwardObj::bytesReadAwards(&reply);
    show();
}

// The list needs one entry to produce one row; createInfoNode ignores its value.
void ShareActivityScene::show() { showList(std::vector { make<Integer>(promotion) }, this); }

void ShareActivityScene::change(Object*, int code)
{
    if (code == ::Shared::eventReported) // sent together with that report, this order would be lost while the connection is down
        make<ShareActivityHandler>(Callback<>(this, &ShareActivityScene::markShared))->reportShare();
    // Another player may have logged in, so the state is fetched again.
    if (code == LoginHandle::eventPlayerReplaced)
        getShareActivityData();
}

Ref<Node> ShareActivityScene::createInfoNode(Object*)
{
    auto row = ActivityRow::create(Global::translate("share_award"), m_awards);
    // Checked first, because a gift already taken must offer neither sharing nor claiming,
    // whatever m_sharesFirst says.
    if (!m_isAwardOpen)
        row->tellTaken();
    else if (m_sharesFirst)
        row->offerWay("shareditem", [](Object*) { Invitation::openShareMenu(); });
    else
        row->offerClaim(
            [this](Object*) { make<ShareActivityHandler>(Callback<>(this, &ShareActivityScene::markTaken))->getAward(m_awards); });
    return row;
}

void ShareActivityScene::markShared()
{
    m_sharesFirst = false;
    show();
}

void ShareActivityScene::markTaken()
{
    m_isAwardOpen = false;
    show();
}
