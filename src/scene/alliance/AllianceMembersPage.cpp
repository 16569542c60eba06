/*
 * Builds four lists as sub-pages and decides which of them are offered to the player. The order of
 * the entries in init has to match the enum Page, since offerPages addresses the sub-pages by
 * those numbers. What is offered and marked is worked out in init, and again when the player is
 * replaced, the requests change or an office changes.
 */
#include "scene/alliance/AllianceMembersPage.h"

#include "game/alliance/Alliance.h"
#include "game/login/LoginHandle.h"
#include "scene/alliance/CandidateList.h"
#include "scene/alliance/DonationList.h"
#include "scene/alliance/MemberList.h"
#include "scene/alliance/RequestList.h"

using namespace engine;

namespace {
bool isOfficer() { return Alliance::own() && Alliance::own()->getOwnMilitaryRank() != MemberInfo::Ordinary; }
} // namespace

bool AllianceMembersPage::init(Size size)
{
    if (!GameScreen::init())
        return false;
    m_pages = SubPages::create(size,
        { { "alliance_scene_alliance_member_title", [](Size room) { return MemberList::create(room); } },
            { "alliance_scene_alliance_request_title", [](Size room) { return RequestList::create(room); } },
            { "invitation", [](Size room) { return CandidateList::create(room); } },
            { "alliance_scene_donate_statistics_title", [](Size room) { return DonationList::create(room); } } });
    addChild(m_pages);
    offerPages();
    return true;
}

void AllianceMembersPage::setVisible(bool isVisible)
{
    GameScreen::setVisible(isVisible);
    m_pages->setVisible(isVisible);
}

// The test for an officer comes first, as it also makes sure that there is an alliance whose
// requests can be read.
bool AllianceMembersPage::hasRequests() { return isOfficer() && !Alliance::own()->getRequestArray().empty(); }

void AllianceMembersPage::offerPages()
{
    m_pages->setOffered(Requests, isOfficer());
    m_pages->setOffered(Candidates, isOfficer());
    m_pages->showMark(Requests, hasRequests());
}

void AllianceMembersPage::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced || code == Alliance::eventRequests)
        offerPages();
}

void AllianceMembersPage::changeO(Object*, int code, Object*)
{
    if (code == Alliance::eventOffice)
        offerPages();
}
