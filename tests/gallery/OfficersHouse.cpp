/*
 * Registers pages for the officers' college, its recruitment pages, the library and the ways to
 * find an officer. Screens are opened by name, except the three recruitment pages, which share
 * openRecruitment and differ in the RecruitPage they pass.
 */
#include "gallery/GamePage.h"

#include "game/officer/Recruitment.h"
#include "sample/officer/OfficerInfo.h"

using namespace engine;

namespace {

Page house("Officers' house", [](Layer& stage) { asPlayer(stage, [](Node&) { openScreen("OfficerCollegeScene"); }); });
Page boxes("Officers' boxes", [](Layer& stage) { asPlayer(stage, [](Node&) { openRecruitment(RecruitPage::Boxes); }); });
Page search("Officers' search", [](Layer& stage) { asPlayer(stage, [](Node&) { openRecruitment(RecruitPage::Search); }); });
Page shop("Officers' shop", [](Layer& stage) { asAdmiral(stage, [](Node&) { openRecruitment(RecruitPage::Shop); }); });
Page library("Officers' library", [](Layer& stage) { asPlayer(stage, [](Node&) { openScreen("OfficerLibraryScene"); }); });
Page ways("Officer to find", [](Layer& stage) {
    // The officer is a temporary that lives until openScreen returns, just long enough to pass its
    // pointer.
    asPlayer(
        stage, [](Node&) { openScreen("OfficerAcquireScene", OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60002, 1, 1).get()); });
});

} // namespace
