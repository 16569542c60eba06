/*
 * Shows the points of one chapter and, at the foot, up to three chests that its stars open.
 * PointScreen gets its content through the overrides: points() turns samples and the player's
 * record into grid entries, flushFoot() redraws the chests, and emigrated() opens the fight screen
 * for a point. Chest state isn't stored here but worked out anew from the player's marks.
 */
#include "scene/campaign/CheckPointScene.h"

#include "engine/widget/MenuItem.h"
#include "game/campaign/StorySceneRules.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "sample/Factories.h"
#include "sample/campaign/CheckPoint.h"
#include "sample/campaign/CheckPointInfo.h"
#include "sample/role/Player.h"
#include "sample/service/ChapterService.h"
#include "scene/campaign/CheckPointFightSetting.h"
#include "scene/campaign/ChestTip.h"
#include "ui/SetLabel.h"

#include <ranges>

using namespace engine;

namespace {

// Nodes of checkPointBorder.ccbi
constexpr int chestFoot = 130;
constexpr int chests = 3;
constexpr int chestMenu = 1;
constexpr int firstLight = 10;
constexpr int firstThreshold = 20;

} // namespace

bool CheckPointScene::init(int sid)
{
    // The chapter has to be set before build(), because the overrides read m_chapter without a
    // test. An unknown sid ends init() before anything is built.
    m_chapter = CheckPointFactory::instance()->create<Chapter>(sid);
    if (!m_chapter
        || !build({ Global::translate(m_chapter->getChapterName()), Global::translate(m_chapter->getDescription()), m_chapter->getStyle() },
            chestFoot))
        return false;
    for (int chest = 0; chest < chests; ++chest)
        foot()->getChildByPath<MenuItem>({ chestMenu, chest })->setHandler([this, chest](Object*) { clickChest(chest); });
    return true;
}

std::vector<PointGrid::Point> CheckPointScene::points() const
{
    const CheckPointInfo& record = *Global::player->getCheckPointInfo();
    std::vector<PointGrid::Point> all;
    for (int sid : m_chapter->getCheckPoint()) {
        const auto* data = CheckPointFactory::instance()->getSample<CheckPoint>(sid);
        if (!data)
            continue;
        // A point without a known predecessor is open from the start. Otherwise it stays locked
        // until the predecessor has at least one star.
        const auto* before = CheckPointFactory::instance()->getSample<CheckPoint>(data->getPrevPoint());
        PointGrid::Point point { sid, data->getStyle(), record.getCheckPointStar(data->getChapter(), data->getIndex()) };
        point.isLocked = before && record.getCheckPointStar(before->getChapter(), before->getIndex()) == 0;
        // The current point counts as next only while it has no stars, so a point that is already
        // won isn't marked.
        point.isNext = sid == record.getCurrentPoint() && point.stars == 0;
        all.push_back(point);
    }
    return all;
}

int CheckPointScene::stars() const { return sumOfStars(Global::player->getChapterMark(m_chapter->getSid())); }

bool CheckPointScene::isChestReady(Chapter& chapter, int chest)
{
    const std::vector<int>& list = chapter.getChestArray(); // in pairs: the stars that open a chest, and its bag
    // Chest 1 has its stars at list[2] and its bag at list[3]. A list with an incomplete pair has
    // no such chest, and the bounds test comes first so that list[entry] is never read past the
    // end.
    const auto entry = static_cast<std::size_t>(2 * chest);
    return entry + 1 < list.size() && sumOfStars(Global::player->getChapterMark(chapter.getSid())) >= list[entry]
        && Global::player->getCheckPointInfo()->getChestMark(chapter.getSid(), chest) == 0;
}

bool CheckPointScene::isAnyChestReady(Chapter& chapter)
{
    return std::ranges::any_of(std::views::iota(0, chests), [&](int chest) { return isChestReady(chapter, chest); });
}

// Tells the player when new stars have made the chapter's buff stronger.
void CheckPointScene::tellRisenBuff()
{
    for (int sid : StorySceneRules::chapterBuffArray) {
        Ref<ChapterService> buff = Global::player->getChapterBuff(sid);
        if (!buff || buff->getChapter() != m_chapter->getSid())
            continue;
        // The new level is stored whether or not a message follows, so one rise is told once. A
        // stored 0 stays silent: going from 0 to 2 on the first pass tells nothing, while 2 to 3
        // later does.
        const int before = std::exchange(m_buffLevel, buff->getLevel());
        if (before > 0 && before < buff->getLevel())
            PromptManager::instance()->addMsg(Global::translate("chapter_buff_rises", buff->getStarNum(buff->getLevel()),
                                                  Global::translate(buff->getDescription() + "tips", buff->getValue())),
                2500);
    }
}

void CheckPointScene::flushFoot()
{
    // This runs with each redraw of the foot, so a rise in the buff is noticed as soon as the
    // stars are shown again.
    tellRisenBuff();
    const std::vector<int>& list = m_chapter->getChestArray();
    for (int chest = 0; chest < chests; ++chest) {
        auto entry = static_cast<std::size_t>(2 * chest);
        bool exists = entry + 1 < list.size();
        foot()->getChildByPath({ chestMenu, chest })->setVisible(exists);
        if (!exists)
            continue;
        bool isOpened = Global::player->getCheckPointInfo()->getChestMark(m_chapter->getSid(), chest) != 0;
        bool isReady = isChestReady(*m_chapter, chest);
        // An opened chest keeps its own picture even though its stars still suffice, since
        // isChestReady() is false once the chest mark is set. Chest 1 that is neither opened nor
        // ready gets "chest_lock_1.png".
        std::string frame = (isOpened ? "chest_unvisible_" : isReady ? "chest_activity_" : "chest_lock_") + std::to_string(chest) + ".png";
        showChest(chest, firstLight + chest, frame, isReady);
        setLabel(*foot(), firstThreshold + chest, std::to_string(list[entry]));
    }
}

void CheckPointScene::emigrated(int point) { CheckPointFightSetting::open(point); }

void CheckPointScene::clickChest(int chest)
{
    // The pair is read without a bounds test. This relies on flushFoot() having hidden each chest
    // that has no complete pair.
    auto entry = static_cast<std::size_t>(2 * chest);
    const std::vector<int>& list = m_chapter->getChestArray();
    bool isOpened = Global::player->getCheckPointInfo()->getChestMark(m_chapter->getSid(), chest) != 0;
    ChestTip tip { Global::translate("check_point_chest_des", list[entry]), list[entry + 1], isOpened, stars() >= list[entry] };
    // The callback takes the chapter's sid by value and not this screen, so it doesn't depend on
    // the screen still being there when the player opens the chest.
    tip.show([chapter = m_chapter->getSid(), chest] { make<CampaignHandler>()->openChest(chapter, chest); });
}
