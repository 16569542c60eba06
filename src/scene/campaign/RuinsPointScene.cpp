/*
 * Supplies a chapter of the ruins to the common chapter screen. The static data of its points is
 * joined with the player's record, which holds stars, beaten points and the state of the chest,
 * and from this the points are worked out afresh on each refresh. A tap on a point leads to the
 * choice of fleets, if the player's level allows it. The chest can be opened from here as well as
 * from the chart of the ruins, and so its method needs no screen.
 */
#include "scene/campaign/RuinsPointScene.h"

#include "client/ClientHelpers.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/campaign/RuinsPoint.h"
#include "sample/campaign/RuinsPointInfo.h"
#include "sample/role/Player.h"
#include "scene/campaign/ChestTip.h"
#include "scene/fleet/MultFleetSetting.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of checkPointBorder.ccbi
constexpr int ruinsFoot = 132;
constexpr int chestItem = 3;
constexpr int chestLabel = 4;
constexpr int chestLight = 5;
// Indexed by the chest's mark, so the order of the pictures has to match the order of the marks.
constexpr const char* chestFrames[] { "ruins_chest_lock.png", "ruins_chest_activity.png", "ruins_chest_unvisible.png" };

void tellRules()
{
    const int left = Global::player->getRuinsPointInfo()->getRuinsCityFlushTime() - client::currentRectifiedTimeSeconds();
    // If the period has just run out, the difference can be negative; at 5 seconds past the end,
    // the time is given for 0 and not for -5.
    PromptDialogLayer::tell(Global::translate("ruinsCity_info_3") + "\n"
        + Global::translate("ruins_period_left", str_kit::getTimeString(std::max(left, 0))) + "\n\n" + Global::translate("AllWipeOut_des"));
}

} // namespace

bool RuinsPointScene::init(int sid)
{
    // Must be set before build, which already calls points and flushFoot, and these need the
    // chapter. For an unknown sid the check below stops before build is reached.
    m_chapter = CheckPointFactory::instance()->create<RuinsChapter>(sid);
    if (!m_chapter
        || !build({ Global::translate("ruinsCity"), Global::translate(m_chapter->getDescription()), "ruins_rank.png" }, ruinsFoot))
        return false;
    // Comes after build, because foot() depends on the tag that is stored there.
    setLabel(*foot(), chestLabel, str_kit::replace(Global::translate("ruinsPoint_chest_tip"), "#n", "\n"));
    return true;
}

MenuItem::Handler RuinsPointScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The base's answer serves for the names that aren't listed here, such as close and
    // allWipeOut.
    return handlerNamed(name,
        { { "showWipeText", [](Object*) { tellRules(); } }, { "clickChest", [this](Object*) { clickChest(chapter()); } } },
        PointScreen::onResolveCCBCCMenuItemSelector(name));
}

std::vector<PointGrid::Point> RuinsPointScene::points() const
{
    const RuinsPointInfo& record = *Global::player->getRuinsPointInfo();
    std::vector<PointGrid::Point> all;
    for (int sid : m_chapter->getRuinsPoint()) {
        const auto* data = CheckPointFactory::instance()->getSample<RuinsPoint>(sid);
        if (!data)
            continue;
        PointGrid::Point point { sid, data->getStyle(), record.getRuinsPointStar(chapter(), data->getIndex()) };
        // Judged by the point listed before this one, so the first is never locked. With stars of
        // 3, 0 and 0, the second is open and the third is locked.
        point.isLocked = !all.empty() && all.back().stars == 0;
        // One bit for each point, and the shift binds before the mask. A process of 5, which is
        // 101 in binary, marks the points with index 0 and 2 as beaten, but not index 1.
        point.isBeaten = record.getPointProcess(chapter()) >> data->getIndex() & 1;
        point.isNext = sid == record.getCurrentPoint() && point.stars == 0;
        all.push_back(point);
    }
    return all;
}

bool RuinsPointScene::isOwn(const SweepResult& result) const
{
    // A result belongs here if it names this chapter, or if its point is one of the ruins' points.
    return result.chapter == chapter() || CheckPointFactory::instance()->getSample<RuinsPoint>(result.point);
}

void RuinsPointScene::emigrated(int sid)
{
    const auto* point = CheckPointFactory::instance()->getSample<RuinsPoint>(sid);
    // A level equal to the limit is enough. The data can't be null for a tapped point, as points()
    // lists only those that have some.
    if (Global::player->getLevel() < point->getLevelLimit())
        return showDialog("checkPointLevelLimit", point->getLevelLimit(), Global::player->getLevel());
    MultFleetSetting::create(sid, MultFleetChoicer::Ruins)->show();
}

void RuinsPointScene::flushFoot()
{
    int mark = Global::player->getRuinsPointInfo()->getChestMark(chapter());
    // The clamp keeps a mark outside 0 to 2 from reading past the pictures.
    showChest(chestItem, chestLight, chestFrames[std::clamp(mark, 0, 2)], mark == RuinsPointInfo::Ready, 40);
}

void RuinsPointScene::clickChest(int sid)
{
    const auto* chapter = CheckPointFactory::instance()->getSample<RuinsChapter>(sid);
    int mark = Global::player->getRuinsPointInfo()->getChestMark(sid);
    // The contents are shown whatever the state of the chest; the two flags tell the tip whether
    // it is opened already or ready to be opened.
    ChestTip tip { Global::translate("ruins_point_chest_des"), chapter->getChest(), mark == RuinsPointInfo::Opened,
        mark == RuinsPointInfo::Ready, "ruins_point_chest" };
    // Captures the sid by value, because the method is static and its caller may be the chart,
    // without a chapter screen behind it.
    tip.show([sid] { make<CampaignHandler>()->openRuinsChest(sid); });
}
