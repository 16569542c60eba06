/*
 * Builds a screen with a reading panel at the bottom and a carousel of shelves above it. A tap on
 * a shelf points m_current at it and refills the panel from OfficerSystem, and the read button
 * sends the sid of that same shelf. The refilling goes through flushReadingNode(), whether a tap,
 * an event or keepFresh() asks for it.
 */
#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "decor/GraySprite.h"
#include "decor/RotateMenu.h"
#include "dialogs/OnTop.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/ProgressBar.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/Menu.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/main/PlayerPushes.h"
#include "game/officer/OfficerHandler.h"
#include "game/officer/OfficerSystem.h"
#include "kit/str_kit.h"
#include "sample/role/Bubble.h"
#include "sample/role/Player.h"
#include "scene/PageArrows.h"
#include "scene/PagedScreen.h"
#include "scene/officer/StoredAmount.h"
#include "ui/BobbingMark.h"
#include "ui/KeepFresh.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// The sid is the key for the reading request, for the BookShelfInfo and for the bubble of a shelf.
// The order of the rows is also the order of m_shelves, which flushReadingNode() relies on when it
// pairs them by index.
const struct Shelf {
    int sid;
    const char* picture;
    const char* name;
} shelves[] = {
    { 101, "officer_readBook_green.png", "officer_shelf_1" },
    { 102, "officer_readBook_blue.png", "officer_shelf_2" },
    { 103, "officer_readBook_purple.png", "officer_shelf_3" },
};

// Nodes of OfficerReadingbooks.ccbi
enum Part { Terms = 2, Store, Buttons, ShelfName = 6 };
enum Term { Merits = 1, Duration, Level };
enum StorePart { Track = 2, Amount };

constexpr int markTag = 101;

// The library, where the player reads books for merits, with which he trains his officers. Each shelf can be read at the
// same time as the others.
class OfficerLibraryScene : public PagedScreen, public Openable {
public:
    void open(Object*) override { initAndSlideIn(zOnTop()); }
    // The panel comes first because addBar() looks for the track in it and addShelves() measures
    // it to find where the shelves begin. flushReadingNode() uses the bar and the shelves, so it
    // is handed to keepFresh() after both.
    bool init() override
    {
        constexpr float margin = 12;
        if (!PagedScreen::init("officerLibrary"))
            return false;
        m_reading = LayoutReader::read("OfficerReadingbooks.ccbi", this).root;
        m_reading->setPosition(listLeft, margin);
        m_reading->getChildByPath<MenuItemSprite>({ Buttons, 1 })
            ->setDisabledImage(GraySprite::createWithSpriteFrameName("menu_golden.png"));
        addChild(m_reading);
        addBar();
        addShelves();
        keepFresh(m_reading, [this](Node&) { flushReadingNode(); });
        return true;
    }
    MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override
    {
        // The handler looks at m_current when tapped, so it sends the shelf chosen by then, not
        // the one that was current when the layout was read.
        return handlerNamed(name, { { "read", [this](Object*) { make<OfficerHandler>()->readBook(m_current->sid); } } },
            PagedScreen::onResolveCCBCCMenuItemSelector(name));
    }
    void change(Object*, int code) override
    {
        if (code == OfficerSystem::eventRead || code == PlayerPushes::eventLevelRisen)
            flushReadingNode();
    }

private:
    void addBar()
    {
        constexpr float inset = 4;
        Node* track = m_reading->getChildByPath({ Store, Track });
        auto fill = Sprite::createWithSpriteFrameName("officer_progress.png");
        const Size room { track->getContentSize().width - 2 * inset, track->getContentSize().height - 2 * inset };
        // The fill is stretched to the track less 4 on each side. With a track of 200 x 20 the
        // room is 192 x 12, so a picture of 96 x 12 is scaled by 2 across and 1 upward.
        fill->setScale(room.width / fill->getContentSize().width, room.height / fill->getContentSize().height);
        m_bar = ProgressBar::create(fill);
        // With the midpoint at the left and a change only across, the bar grows to the right at
        // its full height.
        m_bar->setMidpoint({ 0, 0 });
        m_bar->setBarChangeRate({ 1, 0 });
        m_bar->setAnchorPoint(0, 0);
        m_bar->setPosition(inset, inset);
        track->addChild(m_bar);
    }
    void addShelves()
    {
        constexpr float height = 440, margin = 12;
        // A panel at y 12 that is 300 high gives 12 + 300 + 12 = 324. The room takes the height
        // from there to the margin below the title, while the carousel keeps its fixed height.
        const float bottom = m_reading->getPositionY() + m_reading->getContentSize().height + margin;
        auto room = NineSlice::createWithSpriteFrameName("officer_library_room.png", { 20, 30, 20, 460 });
        room->setContentSize(listWidth, getContentSize().height - screenTitleHeight - margin - bottom);
        room->setAnchorPoint(0, 0);
        room->setPosition(listLeft, bottom);
        addChild(room);
        auto carousel = RotateMenu::create({ listWidth, height }, 0.3F);
        carousel->setAnchorPoint(0, 0);
        carousel->setPosition(listLeft, bottom);
        for (const Shelf& shelf : shelves) {
            auto picture = Sprite::createWithSpriteFrameName(shelf.picture);
            const Size size = picture->getContentSize();
            // The handler keeps a reference to an element of the global array, not to a copy made
            // by the loop, so m_current stays valid afterwards.
            auto item = MenuItemSprite::create(picture, nullptr, nullptr, [this, &shelf](Object*) {
                m_current = &shelf;
                flushReadingNode();
            });
            auto mark = Sprite::createWithSpriteFrameName("ty_81.png");
            mark->setScale(1.4F);
            mark->setPosition(size.width - 30, size.height - 10);
            bobMark(mark.get());
            item->addChild(mark, 1, markTag);
            carousel->addMenuItem(item);
            m_shelves.push_back(item);
        }
        addChild(carousel);
        addArrows(*carousel);
    }
    // Adds arrows beside the shelves. They show that the shelves turn, and turn them when tapped.
    void addArrows(RotateMenu& carousel)
    {
        constexpr float inset = 36, share = 0.3F; // the arrows stand at this share of the carousel's height
        auto arrows = Menu::create();
        for (auto [picture, side] : { std::pair("left_page_1.png", -1.F), { "right_page_1.png", 1.F } }) {
            auto arrow = MenuItemSprite::create(Sprite::createWithSpriteFrameName(picture), nullptr, nullptr, [&carousel, side](Object*) {
                // side is -1 for the left arrow and 1 for the right one, so a tap on the left adds
                // one unit angle and a tap on the right takes one away.
                carousel.setAngle(carousel.getAngle() - side * carousel.getUnitAngle());
                carousel.updatePositionWithAnimation(false);
            });
            const Size size = carousel.getContentSize();
            arrow->setPosition(carousel.getPosition() + Point { size.width / 2 + side * (size.width / 2 - inset), size.height * share });
            arrows->addChild(arrow);
        }
        swayArrows(*arrows->getChildren().front(), *arrows->getChildren().back());
        addChild(arrows, 1);
    }

    // The marks and the pool are refreshed even if the current shelf has no info; the terms and
    // the button then stay as they were.
    void flushReadingNode() const
    {
        for (std::size_t i = 0; i < m_shelves.size(); ++i)
            m_shelves[i]->getChildByTag(markTag)->setVisible(Global::player->isShowBubble(Bubble::officers, shelves[i].sid));
        showPool();
        const BookShelfInfo* shelf = OfficerSystem::instance().getBookShelfInfo(m_current->sid);
        if (!shelf)
            return;
        // The shelf is being read while this is above 0. With an end time of 1000 and the clock at
        // 940, the label shows 60 seconds in green and the button is off; at 1000 it shows the
        // cost time in white.
        const int left = shelf->getEndTime() - client::currentTimeSeconds();
        const bool isOldEnough = Global::player->getLevel() >= shelf->getLimiteLevel();
        auto setTerm = [this](Term term, const std::string& text) {
            auto* label = m_reading->getChildByPath<Label>({ Terms, term });
            label->setString(text);
            return label;
        };
        setLabel(*m_reading, ShelfName, Global::translate(m_current->name));
        setTerm(Merits, Global::translate("officer_feat_num", shelf->getValue()));
        setTerm(Duration, Global::translate("officer_CD") + str_kit::getTimeString(left > 0 ? left : shelf->getCostTime()))
            ->setColor(left > 0 ? Color3 { 123, 224, 123 } : Color3 { 255, 255, 255 });
        setTerm(Level, Global::translate("alliance_info_level", shelf->getLimiteLevel()))
            ->setColor(isOldEnough ? Color3 { 255, 255, 255 } : Global::globalRed);
        m_reading->getChildByPath<MenuItem>({ Buttons, 1 })->setEnabled(left <= 0 && isOldEnough);
    }
    void showPool() const
    {
        const int merits = OfficerSystem::instance().getCurExpInPool();
        const int limit = OfficerSystem::theExpLimit();
        showStoredAmount(
            *m_reading->getChildByPath<Label>({ Store, Amount }), std::to_string(merits) + "/" + std::to_string(limit), merits >= limit);
        // 150 merits of 600 give 25. At or above the limit the bar stays at 100, and this branch
        // also keeps a limit of 0 from being divided by.
        m_bar->setPercentage(merits >= limit ? 100 : 100 * static_cast<float>(merits) / static_cast<float>(limit));
    }

    Ref<Node> m_reading;
    Ref<ProgressBar> m_bar;
    std::vector<Ref<MenuItemSprite>> m_shelves;
    // Points into shelves and is never null, so the handlers use it unchecked.
    const Shelf* m_current = shelves;
};

Delegating<OfficerLibraryScene> officerLibraryScene("OfficerLibraryScene");

} // namespace
