/*
 * Lists the fights against one challenge stage, each as a sentence with its time. The fights are
 * handed in complete, so nothing is requested here, and the popup closes when the membership ends.
 */
#include "scene/alliancebattle/ChallengeFights.h"

#include "game/alliance/AllianceMembership.h"
#include "game/alliancebattle/ChallengeDetailedInfo.h"
#include "scene/alliance/EventRow.h"

using namespace engine;

bool ChallengeFights::init(const ListItems& fights, int title)
{
    if (!PopupScreen::init("alliance_challenge_info_scene.ccbi"))
        return false;
    // A title of 3 gives the key "alliance_challenge_info_3". The text is kept because each row
    // names the stage, and it must be set before the list is created.
    m_title = Global::translate("alliance_challenge_info_" + std::to_string(title));
    setText(Title, m_title);
    setText(Hint, Global::translate("alliance_challenge_reset_time"));
    setShown({ Empty }, fights.empty());
    Node* place = part({ Rows });
    place->addChild(BuildScrollView::create(place->getContentSize(), fights, this, 6, {}, 3));
    return true;
}

Ref<Node> ChallengeFights::createInfoNode(Object* item)
{
    const auto& fight = *as<ChallengeDetailedInfo>(item);
    // The fight that finished the stage tells the points gained; any other tells the damage and
    // its percentage.
    std::string sentence = fight.getIsKiller()
        ? Global::translate("alliance_challenge_info_win_des", fight.getKillerName(), m_title, fight.getLvUpPoint())
        : Global::translate("alliance_challenge_info_des", fight.getKillerName(), m_title, fight.getHurt(), fight.getHurtPercent());
    return createEventRow(sentence, fight.getTime());
}

void ChallengeFights::change(Object*, int code)
{
    if (AllianceMembership::hasEnded(code))
        close();
}
