/*
 * Lists the officer boxes that OfficerSystem knows for the player, one row each, with a hint below
 * the list. getBoxItemArray() turns the sids into box samples, and createInfoNode() builds a row
 * from a sample: describe() writes its texts, showChances() its price and the openings left. The
 * rows take these numbers once, when they are built, so change() resets the whole list when boxes,
 * the officers' state or the player change. The buttons lead to OfficerBoxChipsProview and
 * buyOfficerBox().
 */
#include "scene/officer/OfficerBoxPage.h"

#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/officer/OfficerSystem.h"
#include "sample/Factories.h"
#include "sample/officer/OfficerBox.h"
#include "sample/role/Bubble.h"
#include "sample/role/Player.h"
#include "scene/officer/OfficerBoxChipsProview.h"
#include "scene/officer/OfficerBoxes.h"
#include "ui/BobbingMark.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of officerRecruit.ccbi
enum Part { Ground = 1, Picture, Name, Buttons, Lines, NoneLeft, FreeCount, Gem, Price, OpenCaption, Mark = 12 };
enum Button { Preview = 1, Open };
// In the Lines node the bullet points have the tags 1 to 4, and their texts follow as 5 to 8.
constexpr int shownLines = 4;

constexpr int freeBox = 1; // sid of the box that the player can open for free

// The limit less the openings already used: with a limit of 5 and 2 used, 3 are left. Callers
// treat 0 and less alike, as none left.
int timesLeft(const OfficerBox& box)
{
    return box.getTimeLimit() - OfficerSystem::instance().getTimeofTheOfficerBoxSidsAndTimeArray(box.getSid());
}

} // namespace

bool OfficerBoxPage::init(Size size)
{
    if (!GameScreen::init())
        return false;
    constexpr float hintHeight = 96, margin = 16;
    setContentSize(size);
    // The list ends above the strip of hintHeight, which stays free for the hint.
    m_list = BuildScrollView::create({ listWidth, size.height - hintHeight }, getBoxItemArray(), this, 8);
    m_list->setPosition(listLeft, hintHeight);
    addChild(m_list);
    auto hint = Label::create(Global::translate("officer_box_hint"), Global::globalDefaultFont, 20, { 560, 0 });
    hint->setColor({ 185, 211, 228 });
    hint->setAnchorPoint({ 0.5f, 0 });
    hint->setPosition(size.width / 2, margin);
    addChild(hint);
    return true;
}

void OfficerBoxPage::change(Object*, int code)
{
    if (code == OfficerSystem::eventBox || code == OfficerSystem::eventState || code == LoginHandle::eventPlayerReplaced)
        m_list->reset(getBoxItemArray(), this);
}

ListItems OfficerBoxPage::getBoxItemArray()
{
    ListItems boxes;
    // A sid without a sample in the factory is left out, so it gets no row.
    for (auto [sid, times] : OfficerSystem::instance().getTheOfficerBoxSidsAndTimeArray())
        if (auto* box = OfficerBoxFactory::instance()->getSample<OfficerBox>(sid))
            boxes.emplace_back(box);
    return boxes;
}

Ref<Node> OfficerBoxPage::createInfoNode(Object* item)
{
    Ref<OfficerBox> box(as<OfficerBox>(item));
    Ref<Node> row = LayoutReader::read("officerRecruit.ccbi").root;
    row->getChildByTag<Sprite>(Ground)->setSpriteFrame(box->getBgSpriteName());
    row->getChildByTag<Sprite>(Picture)->setSpriteFrame(box->getIconSpriteName());
    setLabel(*row, Name, Global::translate(box->getBoxName()));
    // Both handlers hold their own reference to the box, so it stays alive as long as the buttons
    // can be tapped.
    row->getChildByPath<MenuItem>({ Buttons, Preview })->setHandler([box](Object*) { OfficerBoxChipsProview::create(box)->show(); });
    row->getChildByPath<MenuItem>({ Buttons, Open })->setHandler([box](Object*) { buyOfficerBox(*box); });
    describe(*row, *box);
    showChances(*row, *box);
    return row;
}

// Writes the lines that describe a box below each other, since some of them wrap.
void OfficerBoxPage::describe(Node& row, OfficerBox& box)
{
    constexpr float gap = 4;
    const std::vector<std::string>& texts = box.getDescriptionsArray();
    Node* lines = row.getChildByTag(Lines);
    // The place of the first text in the layout is where the lines begin; the places of the others
    // are worked out from it.
    float y = lines->getChildByTag(shownLines + 1)->getPositionY();
    for (int line = 1; line <= shownLines; ++line) {
        auto* point = lines->getChildByTag<Sprite>(line);
        auto* text = lines->getChildByTag<Label>(shownLines + line);
        const bool isTold = line <= static_cast<int>(texts.size());
        point->setVisible(isTold);
        text->setVisible(isTold);
        // Lines without a text are only hidden and take no height. Texts after the fourth are not
        // shown.
        if (!isTold)
            continue;
        point->setSpriteFrame(box.getRhombusIconSpriteName());
        point->setPositionY(y - 12);
        text->setString(Global::translate(texts[static_cast<std::size_t>(line - 1)]));
        text->setPositionY(y);
        // Read after setString(), because the height depends on how often the new text wraps. A
        // text 48 high moves the next line down by 52.
        y -= text->getContentSize().height + gap;
    }
}

// Switches between three looks of a row. With no openings left, just the NoneLeft text remains in
// place of the button, its caption and the cost. Otherwise the free box shows its count, and the
// other boxes show the gem and the price.
void OfficerBoxPage::showChances(Node& row, const OfficerBox& box)
{
    const bool isFree = box.getSid() == freeBox;
    const int left = timesLeft(box);
    auto show = [&row](bool isShown, std::initializer_list<int> parts) {
        for (int part : parts)
            row.getChildByTag(part)->setVisible(isShown);
    };
    row.getChildByPath({ Buttons, Open })->setVisible(left > 0);
    show(left > 0, { OpenCaption });
    show(left <= 0, { NoneLeft });
    show(left > 0 && isFree, { FreeCount });
    show(left > 0 && !isFree, { Gem, Price });
    show(isFree && Global::player->isShowBubble(Bubble::officers, OfficerBubble::FreeBox), { Mark });
    bobMark(row.getChildByTag(Mark));
    setLabel(row, NoneLeft, Global::translate(isFree ? "generalsBox_resettingtime" : "generalsBox_tip1"));
    // Tells which opening comes next, not how many are used: with a limit of 5 and 3 left, it is 5
    // - 3 + 1 = 3. With none left the number would pass the limit, but the label is hidden then.
    setLabel(row, FreeCount, Global::translate("generalsBox_showtime", box.getTimeLimit() - left + 1, box.getTimeLimit()));
    setLabel(row, Price, std::to_string(box.getPrice()));
}
