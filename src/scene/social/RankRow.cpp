/*
 * Builds the rows of rankings and the head above them from two layouts whose columns have the same
 * tags. `create` fills and colours the columns, then adds a picture, a medal and a tap area where
 * the entry calls for them. Nothing is kept between calls: the finished node goes to the caller.
 * `setRankLabelColor` and `showMedal` can also be used alone, the latter on rows with the same
 * tags.
 */
#include "scene/social/RankRow.h"

#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "ui/BuildScrollView.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of rank_item.ccbi; the columns are those of rank_head.ccbi, too
enum Column { Place = 1, Name, Level, Value };
constexpr int medalTag = 5;
constexpr int pictureTag = 6;
constexpr int menuTag = 8;
constexpr const char* medals[] = { "first.png", "second.png", "third.png" };
constexpr Color3 own { 0, 255, 0 };
constexpr float roomForValue = 112;

// `everything` leaves out all buttons that have a flag, so at most the invitation and the GM
// buttons remain on the card.
void showCard(const RankInfoItem& item) { PlayerMessageInfoScene::ask(item.name, PlayerMessageInfoScene::everything); }

} // namespace

void RankRow::setRankLabelColor(Label& label, int rank)
{
    constexpr Color3 white { 255, 255, 255 };
    constexpr Color3 colors[] = { Global::globalRank1Color, Global::globalRank2Color, Global::globalRank3Color };
    // Also guards the index below. Rank 0, negative ranks and those from 4 on get white and the
    // normal font.
    bool isFirst = rank >= 1 && rank <= static_cast<int>(std::size(colors));
    label.setColor(isFirst ? colors[rank - 1] : white);
    label.setFontName(isFirst ? Global::globalDefaultFontBold : Global::globalDefaultFont);
}

Ref<Node> RankRow::create(const Ref<RankInfoItem>& item, const std::string& valuePicture, std::function<void(const RankInfoItem&)> tapped)
{
    constexpr float roomForPlace = 70, roomForName = 220, roomForExtra = 150, pictureSize = 36;
    Ref<Node> row = LayoutReader::read("rank_item.ccbi").root;
    auto set = [&row, &item](Column column, const std::string& text) {
        auto* label = row->getChildByTag<Label>(column);
        label->setFontSize(23);
        setRankLabelColor(*label, item->rank);
        // Comes after the colour of the rank and overrides it, so the player's own row is green
        // even at rank 1.
        if (item->isSelf) {
            label->setFontName(Global::globalDefaultFontBold);
            label->setColor(own);
        }
        label->setString(text);
        return label;
    };
    // `set` returns the label with its text already in it, which `fit` needs to measure. A rank of
    // 0 or less shows the text for `noRank` instead of a number.
    fit(*set(Place, item->rank > 0 ? std::to_string(item->rank) : Global::translate(item->noRank)), roomForPlace);
    fit(*set(Name, item->name), roomForName);
    fit(*set(Level, item->extraText.empty() ? "Lv." + std::to_string(item->intValue) : item->extraText), roomForExtra);
    set(Value, str_kit::getLongNumString(item->longValue));
    if (!valuePicture.empty()) {
        auto* picture = row->getChildByTag<Sprite>(pictureTag);
        picture->setSpriteFrame(valuePicture);
        Size size = picture->getContentSize();
        // Brings the longer side to 36: a picture of 72 x 48 gets the scale 0.5, one of 18 x 18
        // gets 2. The 1 prevents a division by zero for a picture without a size.
        picture->setScale(pictureSize / std::max({ size.width, size.height, 1.f }));
        picture->setVisible(true);
    }
    // Returning here leaves the player's own row without a tap area, and with its number instead
    // of a medal even at ranks 1 to 3.
    if (item->isSelf)
        return row;
    showMedal(*row, item->rank);
    if (!item->hasCard)
        return row;
    auto area = BuildScrollView::createMenuItem(row.get());
    // The handler holds a Ref to the entry, which keeps it alive for as long as the row can be
    // tapped.
    area->setHandler([item, tapped = tapped ? std::move(tapped) : showCard](Object*) { tapped(*item); });
    row->getChildByTag(menuTag)->addChild(area);
    return row;
}

void RankRow::showMedal(const Node& row, int rank)
{
    bool hasMedal = rank >= 1 && rank <= static_cast<int>(std::size(medals));
    auto* medal = row.getChildByTag<Sprite>(medalTag);
    if (hasMedal)
        medal->setSpriteFrame(medals[rank - 1]);
    // Medal and number are both set on each call, so a row can be given another rank later.
    medal->setVisible(hasMedal);
    row.getChildByTag(Place)->setVisible(!hasMedal);
}

Ref<Node> RankRow::createHead(const char* third, const char* value, const char* name)
{
    Ref<Node> head = LayoutReader::read("rank_head.ccbi").root;
    setLabel(*head, Name, Global::translate(name));
    setLabel(*head, Level, Global::translate(third));
    auto* caption = head->getChildByTag<Label>(Value);
    caption->setString(Global::translate(value));
    // Only this caption is fitted to a width; the other two keep the size from the layout.
    fit(*caption, roomForValue);
    return head;
}
