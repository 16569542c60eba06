/*
 * Collects the rows of a tip first and lays them out last, because the panel's height follows from
 * the measured rows. The methods that add texts, conditions and pictures all end in add(), which
 * stores a node with its gap, so rows appear in the order of the calls. show() then reads the
 * layout, sums up the heights and hangs the rows in from the top down. open() supplies a pane on
 * the running scene for callers that have none.
 */
#include "dialogs/TipPanel.h"

#include "dialogs/GlassPane.h"
#include "dialogs/NodeTranslator.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "sample/skill/Skill.h"

#include <algorithm>

using namespace engine;

namespace {

enum PicturePart { Icon = 1, Frame, Badge }; // nodes of tip_picture.ccbi

constexpr Color3 plain { 214, 230, 240 };
constexpr Color3 gold { 255, 224, 138 };
constexpr Color3 lacking { 255, 0, 0 };
constexpr float margin = 30;
constexpr float markWidth = 38;

Ref<Label> makeText(const std::string& text, bool isBold, Color3 color, HorizontalAlignment alignment, float width = TipPanel::rowWidth)
{
    // Only the width is set; need() and show() read back the height that the text takes up.
    auto label = Label::create(text, isBold ? Global::globalDefaultFontBold : Global::globalDefaultFont, 22, { width, 0 }, alignment);
    label->setColor(color);
    return label;
}

} // namespace

void TipPanel::add(const Ref<Node>& row, float gap) { m_rows.push_back({ row, gap }); }

void TipPanel::tell(const std::string& text)
{
    if (!text.empty())
        add(makeText(text, false, plain, m_isCentred ? HorizontalAlignment::Center : HorizontalAlignment::Left));
}

void TipPanel::tell(const Skill& skill)
{
    // A value of 15 reads "15" if the skill's value is fixed, else "15%".
    tell(Global::translate(skill.getDescription(), std::to_string(skill.getValue()) + (skill.getIsFix() ? "" : "%")));
}

void TipPanel::tellNext(const Skill& skill)
{
    // The level is raised on a copy, so the caller's skill keeps its own.
    Ref<Skill> next(as<Skill>(skill.copy().get()));
    next->setLevel(skill.getLevel() + 1);
    tell(Global::translate("technology_next", next->getValue()));
}

void TipPanel::head(const std::string& text) { add(makeText(text, true, gold, HorizontalAlignment::Left), usualGap * 1.5f); }

void TipPanel::need(const std::string& text, bool isMet)
{
    auto row = Node::create();
    // The text starts behind the mark and gets 432 - 38 = 394, so it ends at the row's right edge.
    auto label = makeText(text, false, isMet ? plain : lacking, HorizontalAlignment::Left, rowWidth - markWidth);
    float height = label->getContentSize().height;
    row->setContentSize(rowWidth, height);
    label->setAnchorPoint(0, 0);
    label->setPosition(markWidth, 0);
    row->addChild(label);
    auto mark = Sprite::createWithSpriteFrameName(isMet ? "ty_02.png" : "ty_01.png");
    mark->setScale(0.8f);
    mark->setPosition(14, height / 2);
    row->addChild(mark);
    add(row);
}

void TipPanel::picture(const RewardLook& look, const std::string& amount, bool isLacking)
{
    Ref<Node> row = LayoutReader::read("tip_picture.ccbi").root;
    look.picture({ row->getChildByTag<Sprite>(Icon), row->getChildByTag<Sprite>(Frame), row->getChildByTag<Sprite>(Badge) }, 100, 40);
    add(row);
    // Only later calls of tell() heed this; head() and need() stay aligned to the left.
    m_isCentred = true;
    if (!amount.empty())
        add(makeText(amount, true, isLacking ? lacking : gold, HorizontalAlignment::Center));
}

Ref<Node> TipPanel::createNode(const std::string& layoutName, Node* pane)
{
    Ref<Node> panel = LayoutReader::read(layoutName).root;
    Size size = pane->getContentSize();
    panel->setAnchorPoint(0.5f, 0.5f);
    panel->setPosition(size.width / 2, size.height / 2);
    pane->addChild(panel);
    NodeTranslator::transZoomIn(pane);
    return panel;
}

Ref<Node> TipPanel::show(Node* pane) const
{
    Ref<Node> panel = createNode("tip_panel.ccbi", pane);
    auto* title = panel->getChildByTag<Label>(Title);
    title->setString(m_title);
    float width = panel->getContentSize().width;
    float titleHeight = m_title.empty() ? 0 : title->getContentSize().height + usualGap;
    // With a title and two rows, each 26 high, and the usual gaps, this comes to 60 + 38 + 38 + 38
    // = 174.
    float height = margin * 2 + titleHeight;
    for (const Row& row : m_rows) {
        Size size = row.node->getContentSize();
        width = std::max(width, size.width + 24);
        height += row.gap + size.height;
    }
    panel->setContentSize(width, height);
    panel->getChildByTag(Ground)->setContentSize(width, height);

    float y = height - margin;
    title->setPosition(width / 2, y);
    y -= titleHeight;
    panel->getChildByTag(TitleLine)->setPosition(width / 2, y);
    panel->getChildByTag(TitleLine)->setVisible(!m_title.empty());
    // Has to subtract just what the first loop added. In the example, y goes from 144 to 106 below
    // the title, the rows end at 68 and 30, and 30 is the lower margin.
    for (const Row& row : m_rows) {
        y -= row.gap;
        row.node->setAnchorPoint(0.5f, 1);
        row.node->setPosition(width / 2, y);
        // The stored nodes themselves move into the panel, not copies, so a TipPanel is good for
        // one show().
        panel->addChild(row.node);
        y -= row.node->getContentSize().height;
    }
    return panel;
}

void TipPanel::open(int zOrder) const
{
    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    Director::instance().getRunningScene()->addChild(pane, zOrder);
    show(pane.get());
}

void createDescribeInfo(const std::string& text, const std::string& title)
{
    TipPanel panel(Global::translate(title));
    // The marks for line breaks are part of the translated text, so they are replaced after the
    // translation.
    panel.tell(str_kit::replace(Global::translate(text), "#n", "\n"));
    panel.open();
}
