/*
 * Shows a single row whose right side follows two flags from the server: the gift is gone, the
 * player has yet to grade, or the gift can be claimed. init() sends the question, read() stores
 * the answer and show() draws it. Later the callbacks of the two requests change one flag and draw
 * the row again, without a new question.
 */
#include "scene/activity/GradeScene.h"

#include "classLoad/ClassLoader.h"
#include "common/Requests.h"
#include "game/activity/ShareActivityHandler.h"
#include "game/core/Command.h"
#include "game/login/LoginHandle.h"
#include "game/login/gotoAppStore.h"
#include "scene/activity/ActivityRow.h"

using namespace engine;

namespace {
Delegating<GradeScene> gradeScene("GradeScene");
}

bool GradeScene::init()
{
    if (!ActivityPage::init("grade_scene_title", "promotion_thumb.png"))
        return false;
    countDown(promotion);
    sendInfo();
    return true;
}

void GradeScene::sendInfo() { ask(command(ActivityRequest::GetRating), ActivityRequest::GetRating); }

void GradeScene::read(client::IoBuffer& reply, int)
{
    // The reads have to keep this order, which is that of the fields in the reply. The last string
    // is a translation key.
    m_isAwardOpen = reply.readBoolean();
    m_gradesFirst = reply.readBoolean();
    m_storeLink = reply.readUtf();
    m_awards = AwardObj::bytesReadAwards(&reply);
    setText(Global::translate(reply.readUtf()));
    show();
}

// One item makes one row. createInfoNode() ignores the item, so its value has no effect.
void GradeScene::show() { showList(std::vector { make<Integer>(promotion) }, this); }

void GradeScene::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced)
        sendInfo();
}

Ref<Node> GradeScene::createInfoNode(Object*)
{
    auto row = ActivityRow::create(Global::translate("grade_award"), m_awards);
    // A closed award comes first, whatever m_gradesFirst says.
    if (!m_isAwardOpen)
        row->tellTaken();
    else if (m_gradesFirst)
        row->offerWay("gotoGread", [this](Object*) { openURL(); });
    else
        row->offerClaim([this](Object*) { getAward(); });
    return row;
}

void GradeScene::openURL()
{
    // An empty link skips the store, but the grade is still reported.
    if (!m_storeLink.empty())
        gotoAppStore(m_storeLink);
    make<ShareActivityHandler>(Callback<>(this, &GradeScene::markGraded))->reportGrade();
}

void GradeScene::getAward() { make<ShareActivityHandler>(Callback<>(this, &GradeScene::markTaken))->getGradeAward(m_awards); }

void GradeScene::markGraded()
{
    m_gradesFirst = false;
    show();
}

void GradeScene::markTaken()
{
    m_isAwardOpen = false;
    show();
}
