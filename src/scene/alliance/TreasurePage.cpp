/*
 * Shows the boxes with the state of the draws, and a list of what has been found. Two paths keep
 * it current: keepFresh() runs show() for time, claims, button and boxes, while change() rebuilds
 * the records on events. Both read AllianceBoxes, so the page keeps no copy of that state. A tap
 * on the button only sends a request, and change() reacts when eventBoxOpened arrives.
 */
#include "scene/alliance/TreasurePage.h"

#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/alliance/AllianceBoxes.h"
#include "game/alliance/AllianceHandler.h"
#include "game/login/LoginHandle.h"
#include "game/reward/RewardLook.h"
#include "ui/KeepFresh.h"
#include "ui/ListScroll.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of allianceBoxGetAwardNode.ccbi
enum Part { Buttons = 1, Time, Description, Claims = 5, FirstBox = 11, FirstGlow = 21, List = 30, NoRecords };
constexpr int claimButton = 1;
enum RecordPart { Icon = 1, Text }; // nodes of treasure_record.ccbi
// Fixes the range of the tags, too: the pictures of the boxes are nodes 11 to 14 and the glows 21
// to 24.
constexpr int boxes = 4;

std::string nameOfBox(int boxNo) { return Global::translate("box_name_" + std::to_string(boxNo)); }

} // namespace

bool TreasurePage::init()
{
    if (!GameScreen::init())
        return false;
    m_root = LayoutReader::read("allianceBoxGetAwardNode.ccbi", this).root;
    addChild(m_root);
    setLabel(*m_root, Description, Global::translate("allianceBoxDescribe") + Global::translate("allianceBoxDescribe_2"));
    Node* place = m_root->getChildByTag(List);
    m_recordListView = BuildScrollView::create(place->getContentSize(), {}, this, 4, {}, 0, true);
    place->addChild(m_recordListView);
    // Needs both the layout and the list view, so it comes after them.
    showRecords();
    keepFresh(m_root, [this](Node&) { show(); });
    return true;
}

MenuItem::Handler TreasurePage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "getBoxAward", [](Object*) { make<AllianceHandler>()->getBoxAward(); } } });
}

void TreasurePage::change(Object*, int code)
{
    if (code == AllianceHandler::eventBoxOpened || code == LoginHandle::eventPlayerReplaced)
        showRecords();
    if (code == AllianceHandler::eventBoxOpened) // shows the newest item, too, if the list was scrolled
        scrollToTop(*m_recordListView);
}

void TreasurePage::showRecords()
{
    const AllianceBoxes::Records& records = AllianceBoxes::instance().getRecords();
    m_recordListView->reset(records, this);
    m_root->getChildByTag(NoRecords)->setVisible(records.empty());
}

void TreasurePage::show() const
{
    const AllianceBoxes& state = AllianceBoxes::instance();
    setLabel(*m_root, Time, state.getTimeText());
    // Closed comes before free, and free before the count: if the boxes are closed, a free draw
    // isn't mentioned.
    setLabel(*m_root, Claims,
        state.isClosed()     ? Global::translate("alliance_box_ranking")
            : state.isFree() ? Global::translate("officer_search_free")
                             : Global::translate("getAwardNum", state.getAwardNum()));
    // The button stays enabled without a draw left, since a new day may have brought a free one.
    m_root->getChildByPath<MenuItem>({ Buttons, claimButton })->setEnabled(!state.isClosed());
    flushBoxState();
}

void TreasurePage::flushBoxState() const
{
    for (int box = 0; box < boxes; ++box) {
        // getOpenBox() counts from 1 and box from 0. If it gives 3, box 2 gets box_open_3.png and
        // its glow, node 23; a value outside 1 to 4 leaves all four shut.
        bool isOpen = box + 1 == AllianceBoxes::instance().getOpenBox();
        m_root->getChildByTag<Sprite>(FirstBox + box)
            ->setSpriteFrame((isOpen ? "box_open_" : "box_disable_") + std::to_string(box + 1) + ".png");
        m_root->getChildByTag(FirstGlow + box)->setVisible(isOpen);
    }
}

Ref<Node> TreasurePage::createInfoNode(Object* item)
{
    constexpr float room = 500;
    // The list is only filled by showRecords(), so each item is a Record and a static cast is
    // enough.
    auto* record = static_cast<Record*>(item);
    RewardLook look = RewardLook::ofSid(record->itemSid);
    Ref<Node> row = LayoutReader::read("treasure_record.ccbi").root;
    look.picture({ row->getChildByTag<Sprite>(Icon) }, 40);
    std::string text = Global::translate("use_and_get", nameOfBox(record->boxNo), look.name, record->num);
    // The sentence about the scorecard uses the same num as the find itself, so a find of 50
    // passes 50 to both texts.
    if (record->scorecardUsed)
        text += " " + Global::translate("get_and_use_alliance_scorecard", record->num);
    auto* label = row->getChildByTag<Label>(Text);
    label->setString(text);
    fit(*label, room);
    return row;
}
