#include "gallery/GamePage.h"

#include "engine/layout/LayoutReader.h"
#include "scene/officer/OfficerCard.h"

using namespace engine;

namespace {

Page card("Officer", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        auto officer = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60101, 7, 92);
        officer->setOneSkillInfoDictWithSkillSid_Description_IsActive_IsComboSkill(1, "", true, true);
        Ref<Node> detail = LayoutReader::read("officerDetail.ccbi").root;
        detail->setPosition(50, 600);
        page.addChild(detail);
        OfficerCard::setOfficerInfo(*officer, *detail->getChildByTag(1), true, true);
        OfficerCard::setOfficerPropertyNew(*officer, *detail->getChildByTag(2));

        Ref<Node> skills = OfficerCard::createOfficerSkillNode(*officer, 540);
        skills->setPosition(50, 590 - skills->getContentSize().height);
        page.addChild(skills);

        auto other = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60004, 2, 9);
        Ref<Node> compared = LayoutReader::read("officerDetail.ccbi").root;
        compared->setPosition(50, 10);
        compared->setScale(0.85F);
        page.addChild(compared);
        OfficerCard::setOfficerInfo(*other, *compared->getChildByTag(1));
        OfficerCard::setOfficerProperty(
            *other, *compared->getChildByTag(2), true, OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60004, 1, 9).get());
    });
});

} // namespace
