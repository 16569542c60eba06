/*
 * Shows a list of doors to the officer screens, built from one table. A list item is just an index
 * into doors, and createInfoNode() turns it into a row with picture, texts, button and a mark for
 * news. The row of the super chips can be locked, and change() rebuilds the list when an event may
 * have altered that. Opening the screen reports to the tutorial through guideAction(), and leaving
 * it calls leave().
 */
#include "classLoad/ClassLoader.h"
#include "decor/GraySprite.h"
#include "dialogs/OnTop.h"
#include "engine/base/Values.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItem.h"
#include "game/core/AudioManager.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/guide/GuideTarget.h"
#include "game/guide/OfficerSystemGuideManager.h"
#include "game/login/LoginHandle.h"
#include "game/officer/OfficerSystem.h"
#include "game/officer/Recruitment.h"
#include "sample/role/Bubble.h"
#include "sample/role/Player.h"
#include "scene/PagedScreen.h"
#include "ui/BobbingMark.h"
#include "ui/KeepFresh.h"
#include "ui/ListPlace.h"
#include "ui/ListScroll.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// True if the player has a bubble for at least one of the codes; the fold stops at the first hit.
// As the codes are template arguments, each instance is a plain function without parameters and
// fits the pointer Door::hasNews.
template <int... codes> bool hasNews() { return (Global::player->isShowBubble(Bubble::officers, codes) || ...); }

// For doors without news: hasNews is called without a check for null, so a row needs a function
// here.
bool never() { return false; }
bool isMineFullOrCanEquip() { return OfficerSystem::instance().isMineFull() || hasNews<OfficerBubble::SuperChips>(); }

void openSearch() { openRecruitment(OfficerSystemGuideManager::checkGuide() ? RecruitPage::Boxes : RecruitPage::Search); }

// Opens the screen for awakenings. From then on, its mark stays hidden until the next login by hand.
void openAwakening()
{
    OfficerSystem::isOpenedOfficerAwakeScene = true;
    openScreen("OfficerAwakeScene");
}

void openSuperChips()
{
    OfficerSystem::isOpenedOfficerEquipmentScene = true;
    openScreen("OfficerSuperChipScene");
}

// The order of the entries is the order of the rows. The lambdas capture nothing, which lets them
// convert to plain function pointers. A new entry needs no other change, unless it shifts the
// entry to which superChips points.
const struct Door {
    const char* name; // key of the name's text; description is a key, too
    const char* description;
    const char* picture;
    void (*open)();
    bool (*hasNews)();
} doors[] = {
    { "officerManager", "officerManager_describe", "officer_manager.png", [] { openScreen("OfficerManagerScene"); },
        hasNews<OfficerBubble::ReadyToJoin> },
    { "officerSearch", "officerSearch_describe", "officer_search.png", openSearch,
        hasNews<OfficerBubble::FreeBox, OfficerBubble::AnySearch> },
    { "officerLibrary", "officerLibrary_describe", "officer_library.png", [] { openScreen("OfficerLibraryScene"); },
        hasNews<OfficerBubble::Library> },
    { "officerCommand", "officerCommand_describe", "officer_command.png", [] { openScreen("OfficerDeployScene"); }, never },
    { "officer_formation_title", "officer_formation_describe", "officer_formation_icon.png", [] { openScreen("OfficerFormationScene"); },
        hasNews<OfficerBubble::Formations> },
    { "officerRecycle", "officerRecycle_describe", "officer_recycle.png", [] { openScreen("OfficerRecycleScene"); }, never },
    { "officerChallenge", "officerChallenge_describe", "officer_challenge.png", [] { openScreen("OfficerChallengeScene"); }, never },
    { "officerAwake", "officerAwake_describe", "officer_awake.png", openAwakening, hasNews<OfficerBubble::Awakening> },
    { "officerSuperChip", "officerSuperChip_describe", "officer_chip.png", openSuperChips, isMineFullOrCanEquip },
};
// Index in doors, counted from 0: officerManager is 0, officerAwake 7, officerSuperChip 8. It must
// follow if entries are inserted before that one or reordered, or else the lock lands on another
// row.
constexpr int superChips = 8;

// The screen from which the player reaches all other screens about his officers
class OfficerCollegeScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(Object*) override
    {
        // If the layout can't be set up, the screen never slides in and the tutorial isn't told.
        if (!init())
            return;
        slideIn(zOnTop());
        OfficerSystemGuideManager::guideAction();
    }
    void onExit() override
    {
        OfficerSystemGuideManager::leave();
        PagedScreen::onExit();
    }
    bool init() override
    {
        constexpr int school = 103; // sid of the building whose sound plays
        constexpr float margin = 12;
        if (!PagedScreen::init("officer_college_title"))
            return false;
        Ref<Node> head = LayoutReader::read("officer_college.ccbi").root;
        // The head hangs one margin below the title, and the list fills the rest with a margin
        // above and below. With headY at 700, the list is 700 - 24 = 676 high and reaches from 12
        // to 688, which leaves 12 below the head.
        const float headY = getContentSize().height - screenTitleHeight - margin - head->getContentSize().height;
        head->setPosition(listLeft, headY);
        addChild(head);
        m_list = BuildScrollView::create({ listWidth, headY - 2 * margin }, getOfficerCollegeItemArray(), this, 5);
        m_list->setPosition(listLeft, margin);
        addChild(m_list);
        // not during the tutorial, which points at the beginning of the list
        if (OfficerSystemGuideManager::checkGuide())
            showWhatWaits();
        AudioManager::instance()->playBuildingAudio(school);
        return true;
    }
    void change(Object*, int code) override
    {
        // The lock is worked out when a row is created, so the rows have to be made anew for it to
        // change. The marks don't depend on this, because their state is read again in the
        // callback given to keepFresh().
        if (code == OfficerSystem::eventState || code == OfficerSystem::eventTrained || code == LoginHandle::eventPlayerReplaced)
            // the first officer who can carry super chips unlocks their row
            m_list->reset(getOfficerCollegeItemArray(), this);
    }

    Ref<Node> createInfoNode(Object* item) override
    {
        const int index = as<Integer>(item)->value;
        const Door& door = doors[index];
        const bool isLocked = index == superChips && !OfficerSystem::instance().getEquipIsOpen();
        Ref<Node> row = LayoutReader::read("officerItemNode.ccbi").root;
        row->getChildByTag<Sprite>(Picture)->setSpriteFrame(door.picture);
        setLabel(*row, Name, Global::translate(door.name));
        setLabel(*row, Description, Global::translate(isLocked ? "unlocksuperchip" : door.description));
        auto* button = row->getChildByPath<MenuItem>({ Buttons, 1 });
        // The reference to door may outlive this call, since doors has static storage. The handler
        // doesn't ask about the lock; a locked row relies on its button being hidden below.
        button->setHandler([&door](Object*) { door.open(); });
        // The key of the name also serves as the name of the tutorial's target, so renaming a key
        // in doors changes both.
        GuideTarget::name(door.name, *button);
        for (Part part : { Buttons, ButtonCaption })
            row->getChildByTag(part)->setVisible(!isLocked);
        if (isLocked) {
            GraySprite::turnGrey(*row->getChildByTag<Sprite>(Picture));
            for (Part text : { Name, Description })
                row->getChildByTag(text)->setColor(Global::globalDark);
        }
        Node* mark = row->getChildByTag(Mark);
        bobMark(mark);
        // mark is a child of row, and the callback is tied to the same row, so the plain pointer
        // is enough.
        keepFresh(row, [mark, &door](Node&) { mark->setVisible(door.hasNews()); });
        return row;
    }

private:
    // The values are tags in the layout and count up from 1: Name is 2, Mark is 6. A new part in
    // the middle would shift those after it.
    enum Part { Picture = 1, Name, Description, Buttons, ButtonCaption, Mark }; // nodes of officerItemNode.ccbi

    // The last rows lie below the edge of the list.
    void showWhatWaits() const
    {
        // Relies on the marks' visibility, not on doors, so the rows must have been created and
        // their marks set before.
        scrollToFirst(*m_list, [](Node& row) { return row.getChildByTag(Mark)->isVisible(); });
    }
    static ListItems getOfficerCollegeItemArray()
    {
        ListItems items;
        for (int i = 0; i < static_cast<int>(std::size(doors)); ++i)
            items.push_back(make<Integer>(i));
        return items;
    }

    Ref<BuildScrollView> m_list;
};

// A static object that pairs the class with a name, the kind of string that openScreen() gets in
// the table above.
Delegating<OfficerCollegeScene> officerCollegeScene("OfficerCollegeScene");

} // namespace
