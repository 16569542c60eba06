/*
 * Shows a scrolling list with a row for each convoy in the chapter array, and lets the player
 * attack, sweep or reset it from there. A row is computed from the player's own record of the
 * convoy or, if he has none, from the static data. The screen changes no records itself: its
 * buttons open other screens or send a request, and the events that follow rebuild the list. The
 * stars last shown are kept between rebuilds, so that a row can tell new stars from old ones.
 */
#include "classLoad/ClassLoader.h"
#include "common/CampaignRules.h"
#include "game/campaign/CampaignHandler.h"
#include "game/campaign/StorySceneRules.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "sample/Factories.h"
#include "sample/campaign/EQChallengePoint.h"
#include "sample/role/Player.h"
#include "scene/PagedScreen.h"
#include "scene/battle/FightScene.h"
#include "scene/building/SpeedUp.h"
#include "scene/campaign/ChallengeRow.h"
#include "scene/campaign/CheckPointFightSetting.h"
#include "scene/campaign/WipeOutScene.h"

using namespace engine;

namespace {

// The arms convoys, each of which the player can attack several times a day
class EquipmentChapterScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(Object*) override { initAndSlideIn(); }
    bool init() override
    {
        if (!PagedScreen::init("equipmentChapter_title"))
            return false;
        // Filled before the list is made, so that stars won earlier count as known when the screen
        // opens.
        for (int sid : EquipmentChapterSceneRules::chapterArray)
            if (const EQChallengePoint* point = recordOf(sid))
                m_shownStars[sid] = point->getStar();
        m_list = addList(items(), this);
        return true;
    }
    void change(Object*, int code) override
    {
        if (code != FightScene::eventStarsChanged && code != CampaignHandler::eventSwept && code != LoginHandle::eventPlayerReplaced)
            return;
        m_list->reset(items(), this);
        // Tells the listeners of the campaign modes, such as the ruins' chart, that something here
        // may have changed.
        fire(CampaignHandler::eventModes);
    }
    // Events that carry an object get the same treatment as plain ones, since the object isn't
    // needed to rebuild the rows.
    void changeO(Object* source, int code, Object*) override { change(source, code); }

    Ref<Node> createInfoNode(Object* item) override
    {
        int sid = as<Integer>(item)->value;
        const EQChallengePoint* point = recordOf(sid);
        if (!point)
            return nullptr;
        // Null if no convoy comes before this one, which leaves it unlocked. Otherwise one star on
        // the earlier convoy is enough to unlock it.
        const EQChallengePoint* before = recordOf(point->getPrevPoint());
        const bool isLocked = before && before->getStar() == 0;
        const bool isUsedUp = !isLocked && point->getChallengeCount() >= point->getLimitCount();
        const bool canReset = point->getResetCount() < point->getResetLimitCount();
        // With 3 of 3 fights used and 1 of 2 resets, the attack is disabled and the second button
        // offers a reset. At 2 of 2 resets that button stays but is disabled, and the text says
        // that the convoy is over. The exchange hands the row the old stars and stores the new
        // ones: after going from 1 to 3, this row gets 1 as known and the next rebuild gets 3.
        return ChallengeRow {
            .picture = point->getStyle(),
            .name = Global::translate(point->getName()),
            .text = isLocked ? Global::translate("need_win_prePoint", Global::translate(before->getName()))
                : isUsedUp && !canReset
                ? Global::translate("convoy_over")
                : Global::translate("alliance_challenge_fight_num", point->getChallengeCount(), point->getLimitCount()),
            .stars = point->getStar(),
            .knownStars = std::exchange(m_shownStars[sid], point->getStar()),
            .isLocked = isLocked,
            .attack = { "attackGo", !isLocked && !isUsedUp, [sid] { CheckPointFightSetting::open(sid); } },
            .other = isUsedUp ? ChallengeRow::Button { "player_info_clear_skill", canReset, [sid] { reset(sid); } }
                              : ChallengeRow::Button { "wipeOut", !isLocked, [sid] { sweep(sid); } },
        }
            .create();
    }

private:
    static ListItems items()
    {
        ListItems all;
        for (int sid : EquipmentChapterSceneRules::chapterArray)
            all.push_back(make<Integer>(sid));
        return all;
    }
    // What the player has reached against this convoy, or else its static data
    static const EQChallengePoint* recordOf(int sid)
    {
        // The player's record wins over the static data, as it holds his stars and counts.
        for (const Ref<EQChallengePoint>& record : Global::player->getEQChapterArray())
            if (record->getSid() == sid)
                return record.get();
        return CheckPointFactory::instance()->getSample<EQChallengePoint>(sid);
    }
    static void sweep(int sid)
    {
        if (recordOf(sid)->getStar() < CampaignRules::allStars)
            showDialog("wipeOutNeed3star");
        else
            WipeOutScene::open(sid);
    }
    static void reset(int sid)
    {
        // The price depends on the resets already made, so the first one takes the cost at index
        // 0. The lambda keeps the sid and not the record, and looks nothing up until the player
        // agrees.
        EQChallengePoint& record = *Global::player->getEQChapterPoint(sid);
        SpeedUp::askForGems(Global::costAtIndex(record.getGemCost(), record.getResetCount()), "equipmentChapter_reset_prompt",
            "player_info_clear_skill", SpeedUp::NoKind, [sid] { make<CampaignHandler>()->resetPoint(sid); });
    }

    Ref<BuildScrollView> m_list;
    std::map<int, int> m_shownStars; // by the point's sid
};

Delegating<EquipmentChapterScene> equipmentChapterScene("EquipmentChapterScene");

} // namespace
