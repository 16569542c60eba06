/*
 * Shows the campaign's chapters on a chart, with the buffs that belong to them. places() describes
 * the chapters for the base class, and flushed() lays out the buffs through addBuff(). A buff's
 * level decides where it goes: below 0 it is grey beside its chapter, at 0 it glows there, and
 * above 0 it stands in m_row. A tap on a glowing buff stores its sid in m_pendingBuff and sends an
 * order; when change() hears the answer, menuEn() raises the level and lets the buff fly into the
 * row.
 */
#include "scene/campaign/StoryScene.h"

#include "animatePacker/AnimatePacker.h"
#include "classLoad/ClassLoader.h"
#include "common/OpeningLevels.h"
#include "decor/CCActionLight.h"
#include "decor/GraySprite.h"
#include "dialogs/TipPanel.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/campaign/StorySceneRules.h"
#include "game/core/AudioManager.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/main/PlayerHandler.h"
#include "game/main/PlayerPushes.h"
#include "game/reward/RewardLook.h"
#include "sample/Factories.h"
#include "sample/campaign/CheckPointInfo.h"
#include "sample/campaign/Tear.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "sample/service/ChapterService.h"
#include "scene/Picture.h"
#include "scene/campaign/CheckPointScene.h"
#include "scene/port/HomeView.h"
#include "ui/PressedPicture.h"

#include <algorithm>
#include <ranges>

using namespace engine;

namespace {

constexpr const char* animations = "UIResource/public/story_scene_ani.xml";
constexpr int buffTag = 321; // a buff on the chart has the tag buffTag + the buff's sid
constexpr float buffWidth = 72;
constexpr int lightAction = 100;
constexpr Point besideChapter { 15, 30 }; // from the middle of the chapter's right edge to its buff
constexpr std::size_t mostBuffs = 7;

Chapter* chapterOf(int sid) { return CheckPointFactory::instance()->getSample<Chapter>(sid); }
bool isRift(const Chapter& chapter) { return as<Tear>(const_cast<Chapter*>(&chapter)); }

std::string iconOf(const ChapterService& buff) { return pictureOr(buff.getIcon(), "buff_output_1.png"); }

bool isRiftOpen() { return Global::player->getIsland()->getCommandLevel() >= OpeningLevels::rift; }

void light(Node& buff)
{
    // The four turns leave the buff at 5, 0, -5 and 0 degrees, so it ends as it began and the
    // endless repeat doesn't tilt it further.
    ActionRef glow = repeatForever(sequence(CCActionLight::create(1, 100, 40), CCActionLight::create(1, 40, 100), rotateBy(0.1f, 5),
        rotateBy(0.1f, -5), rotateBy(0.1f, -5), rotateBy(0.1f, 5)));
    glow->setTag(lightAction);
    buff.runAction(glow);
}

Delegating<StoryScene> storyScene("StoryScene");

} // namespace

void StoryScene::open(Object* chapter)
{
    if (!init())
        return;
    const auto* wanted = as<Integer>(chapter);
    facus(wanted ? wanted->value : current());
    Director::instance().getRunningScene()->addChild(Ref<Node>(this), ZOrder::pages);
}

bool StoryScene::init()
{
    StorySceneRules::isInStoryScene = true;
    // addBuff() dereferences m_row, so the row has to exist before the base class gets a chance to
    // call flushed().
    m_row = Menu::create();
    if (!ChapterChart::init())
        return false;
    root()->addChild(m_row, 9999);
    return true;
}

void StoryScene::onEnter()
{
    ChapterChart::onEnter();
    // init() has set this already, but onExit() clears it, so a scene that is entered again must
    // set it anew.
    StorySceneRules::isInStoryScene = true;
    AudioManager::instance()->playMusic("backGround2", true);
    auto* packer = Singleton<AnimatePacker>::getInstance();
    packer->loadAnimations(animations);
    // places() skips a chapter that has no sample. The test of the button therefore comes first,
    // and chapterOf() is dereferenced only for a chapter that is on the chart.
    for (int sid : Chapter::chapterList)
        if (auto* button = as<MenuItemSprite>(buttonOf(sid)); button && isRift(*chapterOf(sid)))
            button->getNormalImage()->runAction(repeatForever(packer->getAnimate("tear_ani")));
}

void StoryScene::onExit()
{
    StorySceneRules::isInStoryScene = false;
    StorySceneRules::fleetDeploy.clear();
    // Releases what onEnter() has loaded; the two calls must name the same file.
    Singleton<AnimatePacker>::getInstance()->freeAnimations(animations);
    AudioManager::instance()->playMusic("backGround", true);
    ChapterChart::onExit();
}

// Looks from the last chapter backwards, since the player fights there now.
int StoryScene::findReward()
{
    // A rift never counts. Any other chapter does if it has a chest ready, or if a buff of level
    // 0, which waits to be switched on, names it as its chapter.
    auto isReady = [](int sid) {
        Chapter* chapter = chapterOf(sid);
        return chapter && !isRift(*chapter)
            && (CheckPointScene::isAnyChestReady(*chapter) || std::ranges::any_of(StorySceneRules::chapterBuffArray, [sid](int buff) {
                   Ref<ChapterService> service = Global::player->getChapterBuff(buff);
                   return service && service->getLevel() == 0 && service->getChapter() == sid;
               }));
    };
    for (int sid : Chapter::chapterList | std::views::reverse)
        if (isReady(sid))
            return sid;
    return 0;
}

int StoryScene::current() const
{
    const CheckPointInfo& record = *Global::player->getCheckPointInfo();
    // A current chapter of 0 has two meanings. If the current point is 0 too, the player is at the
    // first chapter; if a point is set, the result stays 0, which places() takes as "everything is
    // open".
    if (record.getCurrentChapter() != 0)
        return record.getCurrentChapter();
    return record.getCurrentPoint() == 0 && !Chapter::chapterList.empty() ? Chapter::chapterList.front() : 0;
}

std::vector<ChapterChart::Place> StoryScene::places() const
{
    std::vector<Place> all;
    int reached = current();
    const std::vector<int>& chapters = Chapter::chapterList;
    for (std::size_t i = 0; i < chapters.size(); ++i) {
        Chapter* chapter = chapterOf(chapters[i]);
        if (!chapter)
            continue;
        Place place { chapters[i], Global::translate(chapter->getChapterName()) };
        place.at = { static_cast<float>(chapter->getX()), static_cast<float>(chapter->getY()) };
        place.scale = chapter->getScale();
        // Rifts take their stars from the tear marks and open by command level, so neither the
        // player's chapter nor a chest matters to them.
        if (isRift(*chapter)) {
            place.picture = "rift.png";
            place.rank = "rift_rank.png";
            place.stars = sumOfStars(Global::player->getTearMark(chapters[i]));
            place.isOpen = isRiftOpen();
            place.explainsItself = true;
        } else {
            place.picture = chapter->getMapIcon();
            place.rank = chapter->getStyle();
            place.stars = sumOfStars(Global::player->getChapterMark(chapters[i]));
            place.hasChest = CheckPointScene::isAnyChestReady(*chapter);
            place.isOpen = reached == 0 || reached >= chapters[i]; // 0 if the player is past all chapters that this game knows
            // The last two entries of the list get no route: of 8 chapters, those at index 0 to 5
            // have one. The index counts skipped chapters too.
            if (i + 2 < chapters.size()) {
                place.routeAt = { static_cast<float>(chapter->getLineX()), static_cast<float>(chapter->getLineY()) };
                place.routeRotation = chapter->getRotation();
            }
        }
        all.push_back(place);
    }
    return all;
}

void StoryScene::openChapter(int sid)
{
    if (isRift(*chapterOf(sid))) {
        if (!isRiftOpen())
            return HomeView::createTip(Global::translate("tear_tip"));
        // The name must match the one that TearPointScene.cpp registers, and the sid travels as an
        // Integer because open() there reads it as one.
        openScreen("TearPointScene", make<Integer>(sid).get());
        return;
    }
    CheckPointScene::create(sid)->slideIn();
}

void StoryScene::flushed()
{
    const std::vector<int>& buffs = StorySceneRules::chapterBuffArray;
    // The place is the index in the whole array, so a buff in the row keeps its spot even if those
    // before it aren't switched on yet.
    for (std::size_t place = 0; place < std::min(buffs.size(), mostBuffs); ++place)
        addBuff(static_cast<int>(place), buffs[place]);
}

void StoryScene::addBuff(int place, int sid)
{
    Ref<ChapterService> buff = Global::player->getChapterBuff(sid);
    bool works = buff && buff->getLevel() > 0;
    // A waiting buff is tagged sid + buffTag among the chart's buttons, but a working one has the
    // bare sid in m_row. Both are removed before the buff is built anew, so it can't appear twice.
    buttons()->removeChildByTag(sid + buffTag);
    if (const Node* shown = m_row->getChildByTag(sid); works && shown && shown->getRunningActionCount() > 0)
        return; // it still flies into the row: the server tells the new level right after its answer
    m_row->removeChildByTag(sid);
    if (!buff)
        return;
    bool isReady = buff->getLevel() == 0;
    const std::string icon = iconOf(*buff);
    Ref<Sprite> picture
        = isReady || works ? Sprite::createWithSpriteFrameName(icon) : Ref<Sprite>(GraySprite::createWithSpriteFrameName(icon));
    auto item = MenuItemSprite::create(picture, works ? pressedPicture(icon) : picture, nullptr, [this, sid](Object*) { createTips(sid); });
    // Brings every icon to the same width: one of 96 is scaled by 0.75. The lower bound of 1 keeps
    // an empty picture from dividing by zero.
    item->setScale(buffWidth / std::max(1.f, item->getContentSize().width));
    if (works) {
        // Place 0 is at x = 54 and place 2 at 2 * 77 + 54 = 208.
        item->setPosition(static_cast<float>(place) * 77 + 54, 50);
        return m_row->addChild(item, 0, sid);
    }
    const auto& chapters = Chapter::chapterList;
    // The buff's chapter counts from 1, so chapter 3 is at index 2. A chapter of 0 wraps round to
    // a huge index, fails the check below and leaves the buff undrawn.
    auto position = static_cast<std::size_t>(buff->getChapter() - 1);
    const Node* chapter = position < chapters.size() ? buttonOf(chapters[position]) : nullptr;
    if (!chapter)
        return;
    item->setPosition(
        chapter->getPosition() + Point { chapter->getContentSize().width, chapter->getContentSize().height / 2 } + besideChapter);
    buttons()->addChild(item, 10, sid + buffTag);
    if (isReady)
        light(*item);
}

void StoryScene::createTips(int sid)
{
    Ref<ChapterService> buff = Global::player->getChapterBuff(sid);
    if (buff->getLevel() == 0) {
        // Remembered until eventBuffSent arrives in change(), as menuEn() needs the sid then.
        m_pendingBuff = sid;
        return make<PlayerHandler>()->sendActionBuff(sid);
    }
    TipPanel panel(Global::translate(buff->getName()));
    panel.picture({ .icon = iconOf(*buff) });
    panel.tell(Global::translate(buff->getDescription()));
    panel.head(Global::translate("chapter_buffer_effect"));
    // The steps end at the first level without a positive value. A buff of level 2 shows steps 1
    // and 2 as met and the later ones as unmet.
    for (int level = 1; buff->getValue(level) > 0; ++level)
        panel.need(Global::translate("chapter_buffer_step", buff->getStarNum(level),
                       Global::translate(buff->getDescription() + "tips", buff->getValue(level))),
            level <= buff->getLevel());
    panel.open();
}

// Lets a buff fly from its chapter into the row of those that are switched on.
void StoryScene::menuEn(int sid)
{
    const Node* from = buttons()->getChildByTag(sid + buffTag);
    Ref<ChapterService> buff = Global::player->getChapterBuff(sid);
    if (!from || !buff)
        return;
    // The buff lies on the chart but the row hangs from root(), so the position goes through world
    // coordinates. It is read before the refresh, since addBuff() removes the waiting item.
    Point start = root()->toNode(chart()->toWorld(from->getPosition()));
    // With level 1, addBuff() puts the buff into the row, where it is looked up below.
    buff->setLevel(1);
    flashScene();
    Node* target = m_row->getChildByTag(sid);
    if (!target)
        return;
    Point home = target->getPosition();
    target->setPosition(start);
    target->runAction(easeOut(moveTo(1, home), 2));
}

void StoryScene::change(Object* source, int code)
{
    ChapterChart::change(source, code);
    // The exchange empties m_pendingBuff before menuEn() runs, so a later event can't start the
    // same flight again.
    if (code == PlayerHandler::eventBuffSent && m_pendingBuff)
        menuEn(std::exchange(m_pendingBuff, 0));
    if (code == PlayerPushes::eventChapterBuff)
        flashScene();
}
