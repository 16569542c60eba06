/*
 * Lists the captains' duels with their stars and the count of challenges below a common header.
 * The list items hold only the duels' sids; createInfoNode() reads the stars and the count from
 * OfficerSystem each time it builds a row, so resetting the list is enough to bring it up to date.
 * m_shownStars remembers what each row last showed, which lets ChallengeRow tell new stars from
 * known ones. The buttons lead to CheckPointFightSetting for a duel and to WipeOutScene for a
 * sweep.
 */
#include "classLoad/ClassLoader.h"
#include "common/CampaignRules.h"
#include "dialogs/OnTop.h"
#include "engine/base/Values.h"
#include "engine/layout/LayoutReader.h"
#include "game/battle/FightManager.h"
#include "game/campaign/CampaignHandler.h"
#include "game/campaign/StorySceneRules.h"
#include "game/core/Openable.h"
#include "game/login/LoginHandle.h"
#include "game/officer/OfficerSystem.h"
#include "sample/Factories.h"
#include "sample/campaign/OfficerChallengePoint.h"
#include "scene/PagedScreen.h"
#include "scene/battle/FightScene.h"
#include "scene/campaign/ChallengeRow.h"
#include "scene/campaign/CheckPointFightSetting.h"
#include "scene/campaign/WipeOutScene.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of officer_challenge_scene.ccbi
constexpr int countLabel = 1;
constexpr int description = 2;

// The screen with the captains whom the player can challenge to a duel. A defeated captain's officers' chips go to the
// player, a few times a day.
class OfficerChallengeScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(Object*) override { initAndSlideIn(zOnTop()); }
    bool init() override
    {
        if (!PagedScreen::init("officerChallenge"))
            return false;
        constexpr float gap = 10, foot = 12;
        m_head = LayoutReader::read("officer_challenge_scene.ccbi").root;
        const Size head = m_head->getContentSize();
        const float top = getContentSize().height - screenTitleHeight - gap;
        m_head->setPosition((getContentSize().width - head.width) / 2, top - head.height);
        setLabel(*m_head, description, Global::translate("officerChallenge_detail_describe"));
        addChild(m_head);
        // Done before the list exists, so that the first rows take the present stars as known. A
        // sid without an entry would start with 0 known stars, and old stars would pass for new
        // ones.
        for (int sid : OfficerChallengeRules::chapterArray)
            m_shownStars[sid] = OfficerSystem::instance().getOfficerChallengeStar(sid);
        // The list fills the space from foot to one gap below the header: with top at 700 and a
        // header 200 high, it is 478 high and ends at 490.
        m_list = BuildScrollView::create({ head.width, top - head.height - gap - foot }, items(), this, 6);
        m_list->setPosition(m_head->getPositionX(), foot);
        addChild(m_list);
        flushCount();
        return true;
    }
    // While a duel is shown, the list stays as it is: the end of the duel brings the new stars.
    void change(Object*, int code) override
    {
        // Only the state event is held back during a duel. FightScene::eventStarsChanged still
        // gets through, and the rows built then find both the old and the new stars.
        if (code == OfficerSystem::eventState && FightManager::isShowing())
            return;
        for (int own :
            { FightScene::eventStarsChanged, CampaignHandler::eventSwept, OfficerSystem::eventState, LoginHandle::eventPlayerReplaced })
            if (code == own) {
                // Resets the list and the count together, since the count also decides which
                // buttons of the rows are enabled.
                m_list->reset(items(), this);
                flushCount();
            }
    }
    // Events that carry an extra object are treated like the plain ones; the object isn't needed.
    void changeO(Object* source, int code, Object*) override { change(source, code); }

    Ref<Node> createInfoNode(Object* item) override
    {
        const int sid = as<Integer>(item)->value;
        const OfficerSystem& officers = OfficerSystem::instance();
        const auto* duel = CheckPointFactory::instance()->getSample<OfficerChallengePoint>(sid);
        const int stars = officers.getOfficerChallengeStar(sid);
        // The count tells the challenges already used, and all duels share it. When it reaches the
        // limit, both buttons of every row close at once.
        const bool isOpen = officers.getOfficerChallengeCurrentCount() < OfficerSystem::challengeLimitCount;
        return ChallengeRow {
            .picture = duel->getStyle(),
            .name = Global::translate(duel->getName()),
            .text = Global::translate("recommend_power", duel->getFightPower()),
            .stars = stars,
            .knownStars = std::exchange(m_shownStars[sid], stars),
            .attack = { "attackGo", isOpen, [sid] { CheckPointFightSetting::open(sid); } },
            .other = { "wipeOut", isOpen && stars == CampaignRules::allStars, [sid] { WipeOutScene::open(sid); } },
        }
            .create();
    }

private:
    // The rows keep the order of chapterArray. The items carry no stars or counts, so they can't
    // become outdated.
    static ListItems items()
    {
        ListItems all;
        for (int sid : OfficerChallengeRules::chapterArray)
            all.push_back(make<Integer>(sid));
        return all;
    }
    void flushCount()
    {
        setLabel(*m_head, countLabel,
            Global::translate("alliance_challenge_fight_num", OfficerSystem::instance().getOfficerChallengeCurrentCount(),
                OfficerSystem::challengeLimitCount));
    }

    Ref<Node> m_head;
    Ref<BuildScrollView> m_list;
    std::map<int, int> m_shownStars; // the stars that each row shows, by the duel's sid
};

// The class can't be named outside its unnamed namespace; this object ties it to the name given
// here.
Delegating<OfficerChallengeScene> officerChallengeScene("OfficerChallengeScene");

} // namespace
