/*
 * Lists the player's titles and describes the chosen one in a panel. flushTittleScrollView takes
 * the titles from TittleSystemManager, settles which one is chosen, rebuilds the rows through
 * createInfoNode and passes the choice to chooseTitle. That marks the row and fills the panel by
 * way of flushTittleInfo and showState. Taps on a row enter at chooseTitle, while events enter at
 * change, which decides whether the choice outlives a rebuild. The static functions need no open
 * screen: they draw or fill in a title from its sid alone.
 */
#include "scene/social/TittleSystemScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "decor/BalancedLines.h"
#include "decor/CCScrollMenu.h"
#include "decor/GraySprite.h"
#include "dialogs/OnTop.h"
#include "engine/base/Format.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/social/TittleHandler.h"
#include "game/social/TittleSystemManager.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<TittleSystemScene> tittleSystemScene("TittleSystemScene");

// Nodes of tittle_system_scene.ccbi
constexpr int listPlace = 1, panelTag = 5;
enum Part {
    Medal = 1,
    State,
    TimeCaption,
    Time,
    MethodCaption,
    Method,
    BuffCaption,
    Buff,
    Buttons,
    ButtonCaption,
    Plate,
    Name,
    NotReceived
};
// The captions that stay the same for every title, so init fills them once. The parts that depend
// on the title are filled in flushTittleInfo and showState.
constexpr struct {
    int part;
    const char* text;
} captions[] { { TimeCaption, "tittle_scene_time" }, { MethodCaption, "tittle_scene_getMethod" }, { BuffCaption, "tittle_scene_buff" } };

// Tags in a row of the list
constexpr int rowMenu = 1000;
// May equal rowMenu, because the plate is a child of the menu and not of the row. The path {
// rowMenu, rowPlate } therefore stays unambiguous.
constexpr int rowPlate = 1000;

const TittleInfo* findTitle(int sid) { return TittleSystemFactory::instance()->getSample<TittleInfo>(sid); }

// A title without a goal counts as a single step that is still to be done, hence "(0/1)". With 3
// of 10 steps done the result is "(3/10)".
std::string progressOf(const TittleInfo& title)
{
    return title.getTotalProgresses() < 1 ? "(0/1)" : formatText("(%d/%d)", title.getCurrentProgresses(), title.getTotalProgresses());
}

} // namespace

void TittleSystemScene::setTittleLabelColor(Label& label, int quality)
{
    // Qualities count from 1, so quality 1 takes the first colour and quality 4 the last. A
    // quality outside 1 to 4, such as 0 or 5, leaves the label in the colour that it already has.
    constexpr Color3 colors[] { { 47, 218, 51 }, { 13, 190, 255 }, { 255, 29, 215 }, { 255, 255, 0 } };
    if (quality >= 1 && quality <= static_cast<int>(std::size(colors)))
        label.setColor(colors[quality - 1]);
}

Ref<Node> TittleSystemScene::createTittleNode(int sid)
{
    constexpr float margin = 24;
    const TittleInfo* title = findTitle(sid);
    if (!title)
        return nullptr;
    auto plate = Sprite::createWithSpriteFrameName("tittle_name_bg.png");
    auto node = Node::create();
    Size size = plate->getContentSize();
    // The node takes the size of its plate, so that a caller can lay it out like the picture
    // itself.
    node->setContentSize(size);
    plate->setPosition(size.width / 2, size.height / 2);
    node->addChild(plate, 1);
    auto name = Label::create(Global::translate(title->getTittleName()), "Helvetica", 18);
    setTittleLabelColor(*name, title->getQuality());
    fit(*name, size.width - margin);
    name->setPosition(plate->getPosition());
    node->addChild(name, 2);
    return node;
}

// The node must hold labels with the tags titleCaption and titleName, since neither is checked
// here. A sid without a title gets the text for "no title" and leaves the colour of the name
// alone.
void TittleSystemScene::setNodeTittleLabelbySid(const Node& node, int sid)
{
    const TittleInfo* title = findTitle(sid);
    setLabel(node, titleCaption, Global::translate("player_info_tittle_system"));
    auto* name = node.getChildByTag<Label>(titleName);
    name->setString(Global::translate(title ? title->getTittleName() : "tittle_system_null"));
    if (title)
        setTittleLabelColor(*name, title->getQuality());
}

// The news of a title can open this screen while it is already open. Then the new screen takes the place of the old
// one.
void TittleSystemScene::open(Object*)
{
    if (!init())
        return;
    // The search for the open screen is an argument, so it runs before slideIn starts and finds
    // the old screen instead of this one. The Ref keeps the old screen alive until the callback
    // removes it.
    slideIn(zOnTop(), [before = Ref<Node>(onStage<TittleSystemScene>())](Node*) {
        if (before)
            before->removeFromParent();
    });
}

bool TittleSystemScene::init()
{
    if (!PagedScreen::init("tittle_scene_tittle"))
        return false;
    Ref<Node> content = LayoutReader::read("tittle_system_scene.ccbi", this).root;
    addChild(content);
    m_panel = content->getChildByTag(panelTag);
    for (auto [part, text] : captions) {
        auto* caption = m_panel->getChildByTag<Label>(part);
        caption->setString(Global::translate(text));
        caption->setColor(Global::globalBlue);
    }
    // The grey picture shows whenever flushTittleInfo disables the button, which it does for a
    // title that is locked or already worn.
    m_panel->getChildByPath<MenuItemSprite>({ Buttons, 1 })->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_38.png"));
    Node* place = content->getChildByTag(listPlace);
    m_list = BuildScrollView::create(place->getContentSize(), {}, this, 6);
    place->addChild(m_list);
    // Needs both m_panel and m_list, because it fills the list and then the panel. It must stay
    // below the lines that set them.
    flushTittleScrollView();
    // Fills the panel again as time passes, so that the time left of a title counts down without
    // any event.
    keepFresh(m_panel, [this](Node&) { flushTittleInfo(); });
    return true;
}

MenuItem::Handler TittleSystemScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The handler reads m_chosen at the moment of the tap, so one button serves whichever title is
    // chosen by then. It needs no check for null, because flushTittleInfo hides the whole panel,
    // button included, while nothing is chosen.
    return handlerNamed(name, { { "useTittle", [this](Object*) { make<TittleHandler>()->useOneTittle(m_chosen->getSid()); } } },
        PagedScreen::onResolveCCBCCMenuItemSelector(name));
}

// Keeps the title chosen that the player is looking at, unless he has won or put on another.
void TittleSystemScene::change(Object*, int code)
{
    // An event of VIPDailyAndWeeklyPackageDataManager has the same number as eventWorn, so the worn title is compared,
    // too.
    const bool isWornAnew = m_wornSid != TittleSystemManager::instance().getUsingSid();
    // m_wornSid still holds the title from the last rebuild here, as flushTittleScrollView is what
    // updates it. Without an argument the choice falls back to the first title of the list; the
    // other branch passes the sid of the present choice to keep it.
    if (code == TittleSystemManager::eventWon || (code == TittleSystemManager::eventWorn && isWornAnew))
        flushTittleScrollView();
    else if (code == TittleSystemManager::eventChanged || code == LoginHandle::eventPlayerReplaced)
        flushTittleScrollView(m_chosen ? m_chosen->getSid() : 0);
}

// Chooses the title with chosenSid, or the first one if no title in the list has that sid. An
// empty list leaves nothing chosen.
void TittleSystemScene::flushTittleScrollView(int chosenSid)
{
    TittleSystemManager::Titles titles = TittleSystemManager::instance().getAllTittleInfoArray();
    // Remembered for change, which compares it with the manager's value to notice that another
    // title has been put on.
    m_wornSid = TittleSystemManager::instance().getUsingSid();
    m_chosen = titles.empty() ? nullptr : titles.front();
    for (const Ref<TittleInfo>& title : titles)
        if (title->getSid() == chosenSid)
            m_chosen = title;
    // The rows must exist before chooseTitle runs, because it walks through them to mark the
    // chosen one.
    m_list->reset(titles, this);
    chooseTitle(m_chosen.get());
}

// Makes one row of the list. An item that is not a TittleInfo gives no row.
Ref<Node> TittleSystemScene::createInfoNode(Object* item)
{
    auto* title = as<TittleInfo>(item);
    if (!title)
        return nullptr;
    // The normal picture tells whether the title can be used. The second picture marks the row
    // that is chosen, not the title that is worn; the worn title gets its own mark further down.
    auto plate = MenuItemSprite::create(Sprite::createWithSpriteFrameName(title->getIsCanUse() ? "tittle_unlock.png" : "tittle_lock.png"),
        Sprite::createWithSpriteFrameName("tittle_using.png"), nullptr, [this, title](Object*) { chooseTitle(title); });
    Size size = plate->getContentSize();
    auto row = Node::create();
    row->setContentSize(size);
    // chooseTitle finds the row of a title by this object.
    row->setUserObject(title);
    plate->setPosition(size.width / 2, size.height / 2);
    plate->setTag(rowPlate);
    auto menu = CCScrollMenu::createWithItem(plate);
    row->addChild(menu, 0, rowMenu);
    constexpr float left = 34; // room on each side of the title's name, for the lock or the mark
    // The width is fixed and the height is 0, so a long name wraps onto more lines instead of
    // running under the lock or the mark. On a plate 300 wide, 232 remain for the name.
    auto name = Label::create(Global::translate(title->getTittleName()), "Helvetica-Bold", 20, { size.width - 2 * left, 0 });
    setTittleLabelColor(*name, title->getQuality());
    constexpr float aside = 8; // the title's name moves aside for the lock on its left, or for the mark on its right
    float shift = title->getIsUsing() ? -aside : title->getIsCanUse() ? 0 : aside;
    name->setPosition(plate->getPosition() + Point { shift, 0 });
    row->addChild(name, 1);
    if (title->getIsUsing()) {
        auto mark = Sprite::createWithSpriteFrameName("tittle_worn.png");
        mark->setPosition(size.width - 20, size.height / 2);
        row->addChild(mark, 1);
    }
    return row;
}

// Makes the title the chosen one, whether it comes from a tap or from a rebuild of the list. Null
// is allowed: then no title row is marked and the panel disappears.
void TittleSystemScene::chooseTitle(TittleInfo* title)
{
    m_chosen = title;
    for (const Ref<Node>& row : m_list->getContainer()->getChildren()) {
        // A child of the container without a plate is no title row and is passed over.
        auto* plate = row->getChildByPath<MenuItem>({ rowMenu, rowPlate });
        if (!plate)
            continue;
        // Compares the objects themselves, not their sids. This works because m_chosen comes from
        // the same array that the rows were made from. Unselecting the others keeps at most one
        // title marked.
        if (row->getUserObject<TittleInfo>() == title)
            plate->selected();
        else
            plate->unselected();
    }
    flushTittleInfo();
}

// Runs after each choice and also repeatedly through keepFresh, so it only sets values on existing
// nodes and adds none.
void TittleSystemScene::flushTittleInfo()
{
    m_panel->setVisible(m_chosen != nullptr);
    if (!m_chosen)
        return;
    const TittleInfo& title = *m_chosen;
    auto set = [this](Part part, const std::string& text) {
        auto* label = m_panel->getChildByTag<Label>(part);
        label->setString(text);
        return label;
    };
    // A locked title shows medal 0 whatever its quality. A usable title of quality 3 shows
    // "tittle_medal_3.png".
    m_panel->getChildByTag<Sprite>(Medal)->setSpriteFrame(formatText("tittle_medal_%d.png", title.getIsCanUse() ? title.getQuality() : 0));
    setTittleLabelColor(*set(Name, Global::translate(title.getTittleName())), title.getQuality());
    // The text on how to win the title has a number to fill in only if there is a goal, such as 10
    // for a goal of 10 steps.
    int goal = title.getTotalProgresses();
    set(Method, goal < 1 ? Global::translate(title.getGetMethod()) : Global::translate(title.getGetMethod(), goal));
    set(Buff, Global::translate(title.getBuffDes()));
    set(ButtonCaption, Global::translate(title.getIsUsing() ? "tittle_scene_uesing" : "tittle_scene_use"));
    // The button works only for a title that is won and not worn at present.
    m_panel->getChildByPath<MenuItem>({ Buttons, 1 })->setEnabled(title.getIsCanUse() && !title.getIsUsing());
    showState(title);
}

// Shows how long the player can wear the title, or what he still has to do for it.
void TittleSystemScene::showState(const TittleInfo& title)
{
    bool isLocked = !title.getIsCanUse();
    // The locked and the usable state use different labels, and exactly one of the two groups is
    // visible.
    for (Part part : { State, NotReceived })
        m_panel->getChildByTag(part)->setVisible(isLocked);
    for (Part part : { TimeCaption, Time })
        m_panel->getChildByTag(part)->setVisible(!isLocked);
    if (!isLocked) {
        // getTime is the moment when the title ends, and 0 stands for a title without an end. With
        // an end at 1000 and the clock at 940, 60 seconds are left. At 1010 the result would be
        // -10, so it is held at 0 until the title's data changes.
        int left = title.getTime() - client::currentRectifiedTimeSeconds();
        setLabel(*m_panel, Time,
            title.getTime() == 0 ? Global::translate("tittle_scene_time_forever") : str_kit::getTimeString(std::max(left, 0)));
        return;
    }
    // A title can have its goal reached and still be locked. With 10 of 10 steps it then gets the
    // green text, with 9 of 10 the red one. A title without a goal never counts as reached here.
    bool isReached = title.getTotalProgresses() >= 1 && title.getCurrentProgresses() >= title.getTotalProgresses();
    auto* state = m_panel->getChildByTag<Label>(State);
    state->setString(Global::translate(isReached ? "tittle_system_unlocked" : "tittle_scene_lock") + " " + progressOf(title));
    state->setColor(isReached ? Global::globalGreen : Global::globalRed);
    auto* notReceived = m_panel->getChildByTag<Label>(NotReceived);
    notReceived->setString(title.getIsShowReciving() ? Global::translate("notGetAward") : "");
    notReceived->setColor(Global::globalRed);
}
