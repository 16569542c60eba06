/*
 * Fills a chart with the chapters of the ruins and places a shaking chest beside each chapter
 * whose reward is ready. The base class asks for the places, the current chapter and the chapter
 * with a reward; after that, flushed adds the chests and the glow to the buttons. All of it is
 * read from the player's record on each call. Once open, the screen checks the period at once and
 * then watches it every second, and the events of the ruins redraw the chart. Opening a chapter or
 * a chest is handed on to the chapter's screen class.
 */
#include "classLoad/ClassLoader.h"
#include "decor/CCActionLight.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "sample/Factories.h"
#include "sample/campaign/RuinsPointInfo.h"
#include "sample/role/Player.h"
#include "scene/campaign/ChapterChart.h"
#include "scene/campaign/RuinsPointScene.h"
#include "ui/PulseLight.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int chestTag = 5000; // a chapter's chest has the tag chestTag + the chapter's sid
constexpr int clearedTag = 100;
// Equal to clearedTag without harm, since one is the tag of an action and the other that of a
// child node.
constexpr int pulseAction = 100;

// The chart of the ruins. A chapter's chest lies beside it once it can be opened.
class RuinsCityScene : public ChapterChart, public Openable {
public:
    void open(Object*) override
    {
        // If the layout can't be set up, the screen is never added to the scene, and no timer
        // starts.
        if (!init())
            return;
        Director::instance().getRunningScene()->addChild(Ref<Node>(this), ZOrder::pages);
        CampaignHandler::checkRuinsPeriod();
        schedule(&RuinsCityScene::tick, 1);
    }
    void change(Object* source, int code) override
    {
        // The base class sees each event first; the ruins' own events then cause a redraw in
        // addition.
        ChapterChart::change(source, code);
        if (code == CampaignHandler::eventRuinsPeriod || code == CampaignHandler::eventRuinsProgress || code == CampaignHandler::eventModes)
            flashScene();
    }

    // A period can end while the chart or a chapter is open.
    void tick() { CampaignHandler::watchRuinsPeriod(); }

protected:
    float chartWidth() const override { return 1400; }
    int current() const override
    {
        int chapter = Global::player->getRuinsPointInfo()->getCurrentChapter();
        // A chapter of 0 means that the record names none that is known, and the stars decide
        // instead.
        return chapter ? chapter : chapterByStars();
    }
    int rewarded() const override
    {
        const std::vector<int>& chapters = RuinsChapter::ruinsChapterList;
        // The first in the order of the list if several chests are ready, and 0 if none is.
        auto ready = std::ranges::find_if(
            chapters, [](int chapter) { return Global::player->getRuinsPointInfo()->getChestMark(chapter) == RuinsPointInfo::Ready; });
        return ready == chapters.end() ? 0 : *ready;
    }
    std::vector<Place> places() const override
    {
        std::vector<Place> all;
        const std::vector<int>& chapters = RuinsChapter::ruinsChapterList;
        for (std::size_t i = 0; i < chapters.size(); ++i) {
            const auto* chapter = CheckPointFactory::instance()->getSample<RuinsChapter>(chapters[i]);
            if (!chapter)
                continue;
            // The name's number comes from the position in the full list. If the second chapter
            // has no data and is skipped, the third is still called by ruins_name_3.
            Place place { chapters[i], Global::translate("ruins_name_" + std::to_string(i + 1)), chapter->getMapIcon() };
            place.at = { static_cast<float>(chapter->getX()), static_cast<float>(chapter->getY()) };
            place.stars = sumOfStars(Global::player->getRuinsChapterMark(chapters[i]));
            // Compares sids, so the chapters' sids have to rise in the order in which they are
            // played.
            place.isOpen = current() >= chapters[i];
            // The route leads on to the next chapter, so the last one has none.
            if (i + 1 < chapters.size()) {
                place.routeAt = { static_cast<float>(chapter->getLineX()), static_cast<float>(chapter->getLineY()) };
                place.routeRotation = static_cast<float>(chapter->getLineRotation());
            }
            all.push_back(place);
        }
        return all;
    }
    void openChapter(int chapter) override
    {
        auto screen = RuinsPointScene::create(chapter);
        screen->setTag(3000);
        screen->slideIn();
    }
    void flushed() override
    {
        for (int chapter : RuinsChapter::ruinsChapterList) {
            // The old chest goes before anything else is decided, so that repeated calls don't
            // pile up chests, and one that has been opened disappears.
            buttons()->removeChildByTag(chapter + chestTag);
            Node* place = buttonOf(chapter);
            if (!place)
                continue;
            int mark = Global::player->getRuinsPointInfo()->getChestMark(chapter);
            markChapter(*place, mark);
            if (mark != RuinsPointInfo::Ready)
                continue;
            auto chest = MenuItemSprite::create(Sprite::createWithSpriteFrameName("ruins_chest_activity.png"), nullptr, nullptr,
                [chapter](Object*) { RuinsPointScene::clickChest(chapter); });
            // Beside the chapter, which would take the chest's taps
            chest->setPosition(place->getPosition() + Point { place->getContentSize().width + chest->getContentSize().width / 2, 20 });
            // The angles are absolute and the last is 0, so the chest comes to rest upright after
            // each round and doesn't drift. A round takes 0.69 seconds of shaking and a pause of 1
            // second.
            chest->runAction(repeatForever(sequence(rotateTo(0.15f, -13), rotateTo(0.15f, 15), rotateTo(0.12f, -10), rotateTo(0.12f, 12),
                rotateTo(0.07f, -5), rotateTo(0.07f, 7), rotateTo(0.01f, 0), delay(1))));
            auto light = Sprite::createWithSpriteFrameName("chest_light.png");
            light->setPosition(chest->getContentSize().width / 2, chest->getContentSize().height / 2);
            light->setScale(1.4f);
            pulseLight(*light, 40);
            // The negative order draws the light behind the chest's own picture, although it is
            // its child.
            chest->addChild(light, -1);
            buttons()->addChild(chest, 10, chapter + chestTag);
        }
    }

private:
    // How far the player's stars lead, for the case that the server names a point that this game doesn't know
    static int chapterByStars()
    {
        // Suppose the first chapter's last point has a star and the later marks are 0. The first
        // chapter is open from the start, and its last point opens the second, so reached becomes
        // the second. That one has no star at its end, so the third stays closed, and the second
        // is returned.
        int reached = 0;
        bool isOpen = true;
        for (int sid : RuinsChapter::ruinsChapterList) {
            const auto* chapter = CheckPointFactory::instance()->getSample<RuinsChapter>(sid);
            if (!chapter)
                continue;
            int mark = Global::player->getRuinsChapterMark(sid);
            // A chapter with stars counts as reached even if the one before it isn't finished.
            if (isOpen || mark != 0)
                reached = sid;
            // The mark holds the stars of all the chapter's points, and the last point has the
            // index count - 1. One star there is enough.
            isOpen = starOf(static_cast<unsigned>(mark), chapter->getCount() - 1) > 0;
        }
        return reached;
    }
    // A chapter glows while its chest waits, and gets a stamp once the chest has been opened.
    static void markChapter(Node& place, int chest)
    {
        // Undoes what an earlier call left behind. A pulse can be stopped at any brightness, so
        // the children are set back to 100 percent after it, or the chapter could stay dim.
        place.removeChildByTag(clearedTag);
        place.stopActionByTag(pulseAction);
        CCActionLight::updateChildren(100, &place);
        if (chest == RuinsPointInfo::Ready) {
            // Fades from 100 to 40 percent in a second and back in another. The tag is what lets
            // the next call find this action and stop it.
            ActionRef pulse = repeatForever(sequence(CCActionLight::create(1, 100, 40), CCActionLight::create(1, 40, 100)));
            pulse->setTag(pulseAction);
            place.runAction(pulse);
        }
        if (chest == RuinsPointInfo::Opened) {
            auto cleared = Sprite::createWithSpriteFrameName("clear.png");
            cleared->setPosition(place.getContentSize().width / 2, place.getContentSize().height / 2);
            place.addChild(cleared, 2, clearedTag);
        }
    }
};

Delegating<RuinsCityScene> ruinsCityScene("RuinsCityScene");

} // namespace
