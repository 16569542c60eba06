/*
 * Fits a popup to the skills of one officer and fills in his card. Both create() and open() go
 * through init(), which calls flushScene() for the measuring, placing and drawing.
 */
#include "scene/officer/OfficerInfoScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "scene/officer/OfficerCard.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<OfficerInfoScene> officerInfoScene("OfficerInfoScene");

} // namespace

bool OfficerInfoScene::init(const OfficerInfo& officer)
{
    if (!PopupScreen::init("officerInfoScene.ccbi"))
        return false;
    flushScene(officer, 0, false);
    return true;
}

void OfficerInfoScene::open(Object* parameter)
{
    auto* officer = as<OfficerInfo>(parameter);
    // The popup is shown only if there is an officer and the layout could be loaded.
    if (officer && init(*officer))
        show(zOnTop());
}

void OfficerInfoScene::flushScene(const OfficerInfo& officer, float footHeight, bool isKind)
{
    constexpr float topHeight = 404, margin = 20, mostSkills = 330;
    // A repeated call would otherwise leave the old skills below the new ones.
    if (m_skills)
        m_skills->removeFromParent();
    float width = m_root->getContentSize().width;
    float height = 0;
    // This node serves only to measure the skills. A height of 500 is cut to 330, one of 200
    // stays, and without skills it is 0.
    if (Ref<Node> skills = OfficerCard::createOfficerSkillNode(officer, width - 3 * margin))
        height = std::min(skills->getContentSize().height, mostSkills);
    m_skills = OfficerCard::createOfficerSkillView(officer, { width - 3 * margin, height });
    if (m_skills) {
        m_skills->setPosition(1.5f * margin, footHeight + margin);
        m_root->addChild(m_skills);
    }
    m_root->setContentSize(width, topHeight + height + margin + footHeight);
    part({ Ground })->setContentSize(m_root->getContentSize());
    // The top part hangs from the upper edge, so it moves whenever the height changes.
    part({ Top })->setPositionY(m_root->getContentSize().height);

    setLabel(*m_root, { Top, Title }, Global::translate(officer.getName()));
    OfficerCard::setOfficerInfo(officer, card(), !isKind, isKind);
    OfficerCard::setOfficerPropertyNew(officer, *part({ Top, Detail, OfficerCard::DetailProperties }));
}
