/*
 * Builds the panes that tell of rewards. Rewards as objects or as texts become rows, which a tip
 * panel stacks in one or two columns on a glass pane over the running scene; a single reward
 * object gets a panel with its description instead. The showPictures() methods open the pane
 * themselves and add the turning light, while createPanel() leaves both to its caller. Plain texts
 * take another way, through show(), which fits the panel's height to its label.
 */
#include "dialogs/AwardPane.h"

#include "client/IoBuffer.h"
#include "decor/BalancedLines.h"
#include "dialogs/GlassPane.h"
#include "dialogs/TipPanel.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/reward/RewardLook.h"
#include "game/task/TaskAward.h"
#include "kit/str_kit.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

using enum AwardPane::RowPart;
enum PanePart { Text = 1, Ground = 100 }; // nodes of award_pane.ccbi

// Nine rewards still stand in one column of wide rows; ten make five pairs of narrow cells.
constexpr std::size_t mostRows = 9;
constexpr Color3 raised { 120, 235, 120 };

Ref<GlassPane> openPane()
{
    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    Director::instance().getRunningScene()->addChild(pane, ZOrder::panes);
    return pane;
}

// A long list of rewards has two columns.
bool isLong(std::size_t rewards) { return rewards > mostRows; }

Ref<Node> makeRow(const RewardLook& look, const std::string& amount, bool isNarrow, bool isRaised = false)
{
    Ref<Node> row = LayoutReader::read(isNarrow ? "award_cell.ccbi" : "award_row.ccbi").root;
    look.picture({ row->getChildByTag<Sprite>(Picture), row->getChildByTag<Sprite>(Frame), row->getChildByTag<Sprite>(Badge) }, 50, 25);
    setLabel(*row, Name, look.name);
    // The narrow cell leaves less room for the name, so it is fitted to what remains beside the
    // other parts.
    if (isNarrow)
        fit(*row->getChildByTag<Label>(Name), row->getContentSize().width - 80);
    auto* number = row->getChildByTag<Label>(Amount);
    number->setString("x" + amount);
    if (isRaised)
        number->setColor(raised);
    return row;
}

// Lets light turn behind a panel with rewards that the player has just received.
void celebrate(Node* panel)
{
    constexpr float ownSize = 460;
    Size size = panel->getContentSize();
    auto light = Sprite::createWithSpriteFrameName("rotating_light_bg.png");
    light->setPosition(size.width / 2, size.height / 2);
    // The light reaches beyond the longer side of the panel: for one of 500 x 300 the scale is
    // (500 + 260) / 460, about 1.65.
    light->setScale((std::max(size.width, size.height) + 260) / ownSize);
    light->runAction(repeatForever(rotateBy(1, 14)));
    panel->addChild(light, -1);
}

void popUp(const std::vector<Ref<Node>>& rows)
{
    constexpr float firstDelay = 0.15f;
    constexpr float step = 0.07f;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        // Rows start almost invisible and grow one after the other. The third waits 0.15 + 2 *
        // 0.07 = 0.29 s, overshoots to 1.06 and rests at its full size 0.22 s later.
        rows[i]->setScale(0.01f);
        rows[i]->runAction(sequence(delay(firstDelay + step * static_cast<float>(i)), scaleTo(0.14f, 1.06f), scaleTo(0.08f, 1)));
    }
}

Ref<Node> pairOf(const Ref<Node>& left, const Ref<Node>& right)
{
    constexpr float gap = 6;
    Size size = left->getContentSize();
    auto pair = Node::create();
    pair->setContentSize(2 * size.width + gap, size.height);
    for (const Ref<Node>& cell : { left, right }) {
        // With an odd number of rewards the last pair has no right cell. The pair keeps its full
        // width, so the left cell stays in its column.
        if (!cell)
            continue;
        cell->setAnchorPoint(0.5f, 0.5f);
        // Positions are centres. For cells 300 wide the pair is 606 wide, with the centres at 150
        // and 456, which leaves the gap of 6 between them.
        cell->setPosition(cell == left ? size.width / 2 : size.width * 1.5f + gap, size.height / 2);
        pair->addChild(cell);
    }
    return pair;
}

Ref<Node> showList(const std::vector<Ref<Node>>& rows, Node* pane)
{
    TipPanel panel(Global::translate("daily_lotto_tip_10"));
    if (!isLong(rows.size()))
        for (const Ref<Node>& row : rows)
            panel.add(row, 8);
    else
        for (std::size_t i = 0; i < rows.size(); i += 2)
            panel.add(pairOf(rows[i], i + 1 < rows.size() ? rows[i + 1] : nullptr), 6);
    // In two columns the cells pop up and not their pairs, so a right cell follows its left one by
    // a step.
    popUp(rows);
    return panel.show(pane);
}

Ref<Node> showSingle(const AwardObj& award, Node* pane)
{
    // Relies on the resource types lying together between Metal and Money. Their amounts are
    // shortened, as 1.50K, while others are written in full.
    bool isResource = award.getType() >= AwardObj::Metal && award.getType() <= AwardObj::Money;
    RewardLook look = RewardLook::of(award);
    TipPanel panel(Global::translate("to_obtain", look.name) + "x"
        + (isResource ? str_kit::getLongNumString(award.getNum()) : str_kit::i64toa(award.getNum())));
    panel.picture(look);
    panel.tell(look.description);
    return panel.show(pane);
}

// In a text, only props have names of their own. Other rewards are called by their type.
std::string nameInText(const AwardObj& award)
{
    std::string key = "award_type_name_" + std::to_string(award.getType());
    bool isProp = AwardObj::hasSid(award.getType()) && award.getType() <= AwardObj::ThirdItem;
    // A type without a text of its own falls back to the reward's own name, so that the player
    // never reads a bare key.
    return !isProp && Global::checkTranslate(key) ? Global::translate(key) : RewardLook::of(award).name;
}

} // namespace

Ref<Node> AwardPane::createRow(const AwardObj& award, bool isNarrow)
{
    return makeRow(RewardLook::of(award), str_kit::getLongNumString(award.getNum()), isNarrow, award.getExpUp());
}

Ref<Node> AwardPane::createPanel(const Awards& awards, Node* pane)
{
    // Callers must expect null here. showPictures() checks for an empty list first, since it would
    // otherwise open an empty pane and pass null to celebrate().
    if (awards.empty())
        return nullptr;
    if (awards.size() == 1)
        return showSingle(awards.front(), pane);
    std::vector<Ref<Node>> rows;
    for (const AwardObj& award : awards)
        rows.push_back(createRow(award, isLong(awards.size())));
    return showList(rows, pane);
}

void AwardPane::showPictures(const Awards& awards)
{
    if (!awards.empty())
        celebrate(createPanel(awards, openPane().get()).get());
}

void AwardPane::showPictures(const std::vector<std::string>& awards)
{
    std::vector<Ref<Node>> rows;
    std::vector<TaskAward> list = TaskAward::listOf(awards);
    // The amount is taken as the text it is, without shortening. Even one reward makes a list
    // here, because these rewards carry no description for the single panel.
    for (const TaskAward& award : list)
        rows.push_back(makeRow({ award.name, {}, award.icon, {} }, award.amount, isLong(list.size())));
    if (!rows.empty())
        celebrate(showList(rows, openPane().get()).get());
}

void AwardPane::show(const std::string& text)
{
    Ref<GlassPane> pane = openPane();
    Ref<Node> panel = TipPanel::createNode("award_pane.ccbi", pane.get());
    auto* label = panel->getChildByTag<Label>(Text);
    label->setString(text);
    // The label must have its text by now, since its height decides the panel's: a label 200 high
    // makes a panel of 270. The ground and the label's position then follow that size.
    Size size { panel->getContentSize().width, label->getContentSize().height + 70 };
    panel->setContentSize(size);
    panel->getChildByTag(Ground)->setContentSize(size);
    label->setPosition(size.width / 2, size.height / 2);
}

void AwardPane::showWithData(client::IoBuffer* buffer, const char* titleKey)
{
    std::string list;
    // Makes a text such as "Wood*1500,Stone*20", with a comma before each reward but the first and
    // the amounts in full.
    for (const AwardObj& award : AwardObj::bytesReadAwards(buffer))
        list += (list.empty() ? "" : ",") + nameInText(award) + "*" + str_kit::i64toa(award.getNum());
    show(titleKey ? Global::translate(titleKey, list) : list);
}
