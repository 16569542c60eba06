/*
 * Registers pages for officers: their cards, training, awakening, awards, roster, places in the
 * fleet and formations. Sample officers are created from a sid, a rank and a level and passed to
 * the widgets directly, while other screens are opened by name and find their data themselves.
 * Several screens appear twice, once through asAdmiral and once through asPlayer, to show them
 * both for an advanced game and for a beginner's. The awards page holds a table of functions, and
 * each button calls one of them to make its award and open the show.
 */
#include "gallery/GamePage.h"

#include "animatePacker/AnimatePacker.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Openable.h"
#include "game/officer/OfficerAward.h"
#include "scene/officer/OfficerAwake.h"
#include "scene/officer/OfficerCard.h"
#include "scene/officer/OfficerPictrueInfoScene.h"
#include "scene/officer/OfficerTrainScene.h"

using namespace engine;

namespace {

Page card("Officer", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        auto officer = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60101, 7, 92);
        // Changes the officer before any card is filled, so the details and the skill list below
        // are both drawn from the changed skill.
        officer->setOneSkillInfoDictWithSkillSid_Description_IsActive_IsComboSkill(1, "", true, true);
        // The Ref takes hold of the root node, which must outlive the temporary result of read().
        Ref<Node> detail = LayoutReader::read("officerDetail.ccbi").root;
        detail->setPosition(50, 600);
        page.addChild(detail);
        // The layout's parts are found by tag and dereferenced without a check, so
        // officerDetail.ccbi must contain both tags used here.
        OfficerCard::setOfficerInfo(*officer, *detail->getChildByTag(OfficerCard::DetailCard), true, true);
        OfficerCard::setOfficerPropertyNew(*officer, *detail->getChildByTag(OfficerCard::DetailProperties));

        Ref<Node> skills = OfficerCard::createOfficerSkillNode(*officer, 540);
        // Subtracting the height keeps y plus height at 590, however many skills there are: a list
        // 200 points high is placed at 390 and grows downwards, just below the details that start
        // at 600.
        skills->setPosition(50, 590 - skills->getContentSize().height);
        page.addChild(skills);

        // The second half shows a comparison: the officer at rank 2 against the same sid and level
        // at rank 1.
        auto other = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60004, 2, 9);
        Ref<Node> compared = LayoutReader::read("officerDetail.ccbi").root;
        compared->setPosition(50, 10);
        compared->setScale(0.85F);
        page.addChild(compared);
        OfficerCard::setOfficerInfo(*other, *compared->getChildByTag(OfficerCard::DetailCard));
        // The last argument is the officer to compare with. It is a temporary whose raw pointer is
        // valid only during this call, so the call must not be split so that the officer dies
        // earlier.
        OfficerCard::setOfficerProperty(*other, *compared->getChildByTag(OfficerCard::DetailProperties), true,
            OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60004, 1, 9).get());
    });
});

Page training(
    "Officer's training", [](Layer& stage) { asAdmiral(stage, [](Node&) { OfficerTrainScene::open(4, OfficerTrainScene::Training); }); });
Page promotion(
    "Officer's promotion", [](Layer& stage) { asAdmiral(stage, [](Node&) { OfficerTrainScene::open(1, OfficerTrainScene::Promotion); }); });

Page duels("Officers' masters", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("OfficerChallengeScene"); }); });

Page superChips("Officers' super chips", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("OfficerSuperChipScene"); }); });

Page farewell("Officers' farewell", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("OfficerRecycleScene"); }); });

Page awake("Officer's awakening", [](Layer& stage) { asAdmiral(stage, [](Node&) { OfficerAwake::open(1); }); });
Page awakening("Officers' awakening", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("OfficerAwakeScene"); }); });

// Each button plays one of the shows for awarded officers and chips.
Page shows("Officers' awards", [](Layer& stage) {
    asAdmiral(stage, [](Node& page) {
        // Fixes the level at 40, so the table below needs to give only sid and rank.
        auto officer = [](int sid, int rank) { return OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(sid, rank, 40); };
        // Makes the given number of chips, and an empty list for 0, which suits the shows that
        // display an item or a text instead.
        auto chips = [](int count) {
            std::vector<Ref<OfficerInfo>> all;
            // The product is taken before the remainder: for i = 9, 45 % 36 is 9, so the sid is
            // 60010. The ten sids for i from 0 to 9 are all different, and the ranks run through
            // 2, 3 and 4 in turn.
            for (int i = 0; i < count; ++i)
                all.push_back(OfficerInfo::createChips(60001 + 5 * i % 36, 2 + i % 3));
            return all;
        };
        // Holds functions rather than finished awards, so each click makes a new award and nothing
        // is built for buttons that aren't pressed.
        const std::pair<const char*, std::function<Ref<OfficerAward>()>> awards[] = {
            { "Summoned", [=] { return make<OfficerAward>(OfficerAward::Summoned, std::vector { officer(60009, 1) }); } },
            { "Promoted", [=] { return make<OfficerAward>(OfficerAward::Promoted, std::vector { officer(60001, 3) }); } },
            { "Awakened", [=] { return make<OfficerAward>(OfficerAward::Awakened, std::vector { officer(60101, 7) }); } },
            { "One search", [=] { return make<OfficerAward>(OfficerAward::Search, chips(1), 3094); } },
            { "Ten searches", [=] { return make<OfficerAward>(OfficerAward::TenSearches, chips(10)); } },
            { "Box", [=] { return make<OfficerAward>(OfficerAward::Box, chips(5), 2); } },
            { "Free box", [=] { return make<OfficerAward>(OfficerAward::Box, chips(2), 1); } },
            { "Reading", [=] { return make<OfficerAward>(OfficerAward::Reading, chips(0), 102, 5000); } },
            { "Chip", [=] { return make<OfficerAward>(OfficerAward::Strengthened, chips(0), 3004); } },
            { "Ten gifts",
                [=] {
                    // This award takes a plain list of ten things instead of officers. Entries
                    // with three numbers give kind, amount and sid; those with two have no sid.
                    // Item 3094 is listed twice on purpose of the count, as two separate gifts.
                    return make<OfficerAward>(std::vector<AwardObj> { { 8, 3, 3094 }, { 8, 1, 3149 }, { 17, 5, 61009 }, { 4, 20000 },
                        { 7, 10 }, { 17, 1, 60004 }, { 5, 5000 }, { 8, 2, 20 }, { 8, 3, 3094 }, { 8, 1, 3150 } });
                } },
        };
        // The ten buttons stand 80 points apart, from 840 down to 120; an eleventh would land at
        // 40.
        float y = 840;
        for (const auto& [name, make] : awards) {
            // The click comes after this function has returned and the table is gone, so the
            // button keeps its own copy of the function. The award is a temporary that lasts until
            // openScreen returns.
            addButton(page, name, { 320, y }, [make = make] { openScreen("OfficerShowAwardScene", make().get()); });
            y -= 80;
        }
    });
});
Page roster("Officers", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("OfficerManagerScene"); }); });
// The same screen as above, opened through asPlayer instead of asAdmiral.
Page newRoster("Officers of a beginner", [](Layer& stage) { asPlayer(stage, [](Node&) { openScreen("OfficerManagerScene"); }); });
Page info("An officer's panel", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        // Loaded before the panel is created, so the animations are already registered with the
        // shared packer when the panel is built.
        Singleton<AnimatePacker>::getInstance()->loadAnimations("UIResource/public/awake_ani.xml");
        OfficerInfoScene::create(*OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60101, 7, 92))->show();
    });
});
Page kind(
    "An officer in the field guide", [](Layer& stage) { asPlayer(stage, [](Node&) { OfficerPictrueInfoScene::create(60002)->show(); }); });
Page story("An officer's story", [](Layer& stage) {
    // The officer exists only for this statement; the story receives a reference to it, not
    // ownership.
    asPlayer(stage, [](Node&) { OfficerCard::showOfficerBgStory(*OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60003, 1, 1)); });
});
Page places("Officers in the fleet", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("OfficerDeployScene"); }); });
// Uses asPlayer where the page before uses asAdmiral, so the same screen is seen with places still
// free.
Page freePlaces("Officers' free places", [](Layer& stage) { asPlayer(stage, [](Node&) { openScreen("OfficerDeployScene"); }); });
Page formations("Formations", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("OfficerFormationScene"); }); });
Page newFormations("Formations of a beginner", [](Layer& stage) { asPlayer(stage, [](Node&) { openScreen("OfficerFormationScene"); }); });

} // namespace
