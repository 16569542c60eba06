/*
 * Shows the points of a rift and lets the player fight them, sweep them or pay for a reset. open()
 * builds the screen from the record at hand and asks for the rift's state; change() redraws once
 * progress arrives, and changeI() closes the screen if the rift turns out to be unknown. Stars,
 * beaten points and paid resets are read from the player's TearPointInfo each time, so a redraw is
 * enough to show new data.
 */
#include "classLoad/ClassLoader.h"
#include "common/Prices.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/battle/FightManager.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "sample/Factories.h"
#include "sample/campaign/Tear.h"
#include "sample/campaign/TearPoint.h"
#include "sample/campaign/TearPointInfo.h"
#include "sample/role/Player.h"
#include "scene/GreyReason.h"
#include "scene/building/SpeedUp.h"
#include "scene/campaign/CheckPointFightSetting.h"
#include "scene/campaign/PointScreen.h"

using namespace engine;

namespace {

// Nodes of checkPointBorder.ccbi
constexpr int riftFoot = 131;
constexpr int buttonMenu = 1;
constexpr int resetItem = 2;

// The rift: each point can be beaten once a day, and again once gems have reset the chapter.
class TearPointScene : public PointScreen, public Openable {
public:
    void open(Object* sid) override
    {
        auto* wanted = as<Integer>(sid);
        // Must be set before build(), since chapter() and points() dereference it. Without a
        // chapter the screen is neither built nor shown.
        m_chapter = wanted ? CheckPointFactory::instance()->create<Tear>(wanted->value) : nullptr;
        if (!m_chapter
            || !build({ Global::translate(m_chapter->getChapterName()), Global::translate(m_chapter->getDescription()), "rift_rank.png" },
                riftFoot))
            return;
        addGreyReason(*resetButton(), [](Object*) { showDialog("max pay count"); });
        make<CampaignHandler>()->askTearState(m_chapter->getSid());
        slideIn();
    }
    MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override
    {
        return handlerNamed(name, { { "reset", { this, &TearPointScene::reset } }, { "info", { this, &TearPointScene::showInfo } } },
            PointScreen::onResolveCCBCCMenuItemSelector(name));
    }
    void change(Object* source, int code) override
    {
        PointScreen::change(source, code);
        // No redraw happens while a fight is showing.
        if (code == CampaignHandler::eventProgress && !FightManager::isShowing())
            flush();
        if (code == LoginHandle::eventPlayerReplaced) // the new player's record lacks the points that are beaten
            make<CampaignHandler>()->askTearState(chapter());
    }
    void changeI(Object* source, int code, int value) override
    {
        PointScreen::changeI(source, code, value);
        // The value is the rift's sid, so news of another rift leaves this screen open.
        if (code == CampaignHandler::eventTearUnknown && value == chapter())
            close();
    }

protected:
    int chapter() const override { return m_chapter->getSid(); }
    std::vector<PointGrid::Point> points() const override
    {
        const TearPointInfo& record = *Global::player->getTearPointInfo();
        std::vector<PointGrid::Point> all;
        for (int sid : m_chapter->getCheckPoint()) {
            const auto* data = CheckPointFactory::instance()->getSample<TearPoint>(sid);
            if (!data)
                continue;
            PointGrid::Point point { sid, data->getStyle(), record.getTearPointStar(chapter(), data->getIndex()) };
            // A point opens once the one before it has a star: with stars 3, 0, 0 the first two
            // are open and the third is locked. The first is never locked, and a point without a
            // sample doesn't count as a predecessor.
            point.isLocked = !all.empty() && all.back().stars == 0;
            // The progress is a bit mask by point index: 5 is binary 101, so points 0 and 2 are
            // beaten and point 1 isn't.
            point.isBeaten = record.getProcess(chapter()) >> data->getIndex() & 1;
            point.isNext = sid == record.getCurrentPoint(chapter()) && point.stars == 0;
            all.push_back(point);
        }
        return all;
    }
    void emigrated(int point) override { CheckPointFightSetting::open(point); }
    // One paid reset is allowed; from then on the button is disabled.
    void flushFoot() override { resetButton()->setEnabled(Global::player->getTearPointInfo()->getPayNum(chapter()) < 1); }
    // A result for a whole chapter must name this one, while a single point is accepted if it is a
    // rift point at all.
    bool isOwn(const SweepResult& result) const override
    {
        return result.chapter == chapter() || CheckPointFactory::instance()->getSample<TearPoint>(result.point);
    }

private:
    MenuItem* resetButton() const { return foot()->getChildByPath<MenuItem>({ buttonMenu, resetItem }); }
    void reset()
    {
        // No bit is set, so no point is beaten and gems would buy nothing.
        if (Global::player->getTearPointInfo()->getProcess(chapter()) == 0)
            return showDialog("not need reset");
        // The callback keeps a copy of the sid instead of this, so it doesn't depend on the screen
        // still being there when the player agrees.
        SpeedUp::askForGems(Prices::riftAnew, "tearPointReset_2", "dailyTaskReset", SpeedUp::NoKind,
            [sid = chapter()] { make<CampaignHandler>()->resetTear(sid); });
    }
    void showInfo()
    {
        PromptDialogLayer::tell(Global::translate(m_chapter->getDescription()) + "\n\n" + Global::translate("rift_rule") + "\n\n"
            + Global::translate("AllWipeOut_des"));
    }

    Ref<Tear> m_chapter;
};

// StoryScene::openChapter() opens the screen by this name.
Delegating<TearPointScene> tearPointScene("TearPointScene");

} // namespace
