/*
 * Fills prepared layout nodes with an officer's data, and builds the list of his skills from
 * scratch. The functions keep no state: each takes the officer and the node, so the same node can
 * be filled again for another officer, and hidden parts, colours and the glow are set anew each
 * time. All attribute panels go through fillRows() and fillRow(), and the caller's function
 * decides which rows get an arrow. The skill lists are stacked from the bottom up by addSkills(),
 * and createOfficerSkillView() puts the result into a scroll view of a given size.
 */
#include "scene/officer/OfficerCard.h"

#include "animatePacker/AnimatePacker.h"
#include "decor/BalancedLines.h"
#include "decor/ScrollView.h"
#include "engine/action/Actions.h"
#include "engine/base/Format.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/officer/OfficerSystemRules.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of officerCard.ccbi
constexpr int portrait = 1;
constexpr int namePlate = 2; // tag of the plate with the labels for the name, the level and the rank
constexpr int nameLabel = 1;
constexpr int levelLabel = 2;
constexpr int rankBadge = 100;
constexpr int storyMenu = 4;
constexpr int ground = 10;
constexpr int glow = 98;

// Nodes of officerProperty.ccbi
constexpr int titleLabel = 1;
// The rows have consecutive tags, here 2 to 9, so that fillRows() can count through them.
constexpr int firstRow = 2;
constexpr int rowCount = 8;
constexpr int rowIcon = 1;
constexpr int rowValue = 2;
constexpr int rowArrow = 3;
constexpr int rowName = 4;

constexpr float iconWidth = 30;
constexpr float gap = 5;
constexpr Color3 activeSkill { 0, 255, 0 };

using Attributes = std::vector<OfficerInfo::Attribute>;

void fillRow(Node& row, const OfficerInfo::Attribute& attribute, bool hasArrow)
{
    row.setVisible(true);
    auto* icon = row.getChildByTag<Sprite>(rowIcon);
    icon->setSpriteFrame(attribute.iconName);
    // An icon without a width keeps its scale, which avoids a division by zero. Others end up 30
    // wide: a picture 60 wide is scaled by 0.5.
    if (float width = icon->getContentSize().width)
        icon->setScale(iconWidth / width);
    setLabel(row, rowName, Global::translate(attribute.name));
    auto* value = row.getChildByTag<Label>(rowValue);
    value->setString(formatText("%.2f%%", static_cast<double>(attribute.value)));
    // White is set as well, since the row may still be green from an earlier officer.
    value->setColor(attribute.isEquipAddAttraibute ? Global::globalGreen : Color3 { 255, 255, 255 });
    row.getChildByTag(rowArrow)->setVisible(hasArrow);
}

// Fills the panel's rows with attributes. Attributes of 0 are left out, and the next ones move up.
template <class Fill> void fillRows(Node& panel, const char* title, const Attributes& attributes, Fill fill)
{
    constexpr float leastShown = 0.01F;
    setLabel(panel, titleLabel, Global::translate(title));
    int row = firstRow;
    for (const OfficerInfo::Attribute& attribute : attributes)
        if (attribute.value >= leastShown && row < firstRow + rowCount)
            fillRow(*panel.getChildByTag(row++), attribute, fill(attribute));
    for (; row < firstRow + rowCount; ++row)
        panel.getChildByTag(row)->setVisible(false);
}

void showGlow(Sprite& sprite, bool isAwake)
{
    // The card may have been filled before; without this, an old glow would run on below the new
    // one.
    sprite.stopAllActions();
    sprite.setVisible(isAwake);
    if (ActionRef shine = isAwake ? Singleton<AnimatePacker>::getInstance()->getAnimate("awake_ani") : nullptr)
        sprite.runAction(repeatForever(shine));
}

const Attributes& attributesOf(const OfficerInfo& officer, bool isBasic)
{
    return isBasic ? officer.getTheBasicAttributeInfoArray() : officer.getTheExtraAttributeInfoArray();
}

// Attributes are matched by the name of their icon, not by their position, since the two lists can
// differ in length and order. One that the others lack, or any at all if there is no officer to
// compare, counts as not higher.
bool isHigher(const OfficerInfo::Attribute& attribute, const Attributes& others)
{
    auto other = std::ranges::find(others, attribute.iconName, &OfficerInfo::Attribute::iconName);
    return other != others.end() && other->value < attribute.value;
}

// Adds a list of skills with its title above what the node already holds.
void addSkills(Node& node, const std::vector<OfficerInfo::Skill>& skills, bool isCombo, float width)
{
    if (skills.empty())
        return;
    constexpr float titleHeight = 35;
    // The node's height is the state that passes from one call to the next: a new list starts
    // where the last one ended.
    float y = node.getContentSize().height;
    for (const OfficerInfo::Skill& skill : skills) {
        auto text = Label::create(
            Global::translate(skill.description), Global::globalDefaultFont, 22, { width - 2 * gap, 0 }, HorizontalAlignment::Left);
        text->setAnchorPoint(0, 0);
        text->setPosition(2 * gap, y);
        if (isCombo && skill.isActive)
            text->setColor(activeSkill);
        node.addChild(text);
        // The next text goes above this one, so the first skill of the list ends up lowest. The
        // height is known only once the text has wrapped.
        y += text->getContentSize().height + gap;
    }
    auto bar = NineSlice::createWithSpriteFrameName("officer_manager_title_backGround.png");
    bar->setContentSize(width, titleHeight);
    bar->setAnchorPoint(0, 0);
    bar->setPosition(0, y);
    node.addChild(bar);
    auto title = Label::create(Global::translate(isCombo ? "officer_comboSkill" : "officer_skill"), Global::globalDefaultFont, 24);
    title->setAnchorPoint(0, 0.5F);
    title->setPosition(2 * gap, y + titleHeight / 2);
    node.addChild(title);
    // Makes room for the next call. On an empty node with one text 50 high, the bar sits at 55 and
    // the height becomes 55 + 35 + 5 = 95, where the next list begins.
    node.setContentSize(width, y + titleHeight + gap);
}

} // namespace

std::string OfficerCard::getOfficerBackSpriteName(int quality) { return formatText("officer_backGround_image_%d.png", quality); }
std::string OfficerCard::getOfficerNameBackSpriteName(int quality) { return formatText("officer_name_backGround_image_%d.png", quality); }

void OfficerCard::setOfficerInfo(const OfficerInfo& officer, Node& card, bool showNamePlate, bool showStoryButton)
{
    card.getChildByTag<Sprite>(portrait)->setSpriteFrame(officer.getBigAvatarImageName());
    card.getChildByTag<Sprite>(ground)->setSpriteFrame(getOfficerBackSpriteName(officer.getQuality()));
    showGlow(*card.getChildByTag<Sprite>(glow), officer.getIsAwake());

    Node* plate = card.getChildByTag(namePlate);
    plate->setVisible(showNamePlate);
    auto* name = plate->getChildByTag<Label>(nameLabel);
    name->setString(Global::translate(officer.getName()));
    // Has to follow setString(), since it works on the text that the label holds.
    fit(*name, 210);
    setLabel(*plate, levelLabel, "Lv." + std::to_string(officer.getLevel()));
    plate->getChildByTag<Sprite>(rankBadge)->setSpriteFrame(formatText("ui_ruins_%d.png", officer.getRank()));

    Node* story = card.getChildByTag(storyMenu);
    story->setVisible(showStoryButton);
    // The handler owns a copy of the officer, so the story can be opened even if the caller's
    // officer is gone or changed by then.
    if (showStoryButton)
        story->getChildByTag<MenuItem>(1)->setHandler(
            [shown = Ref<OfficerInfo>::cast(officer.copy())](Object*) { showOfficerBgStory(*shown); });
}

void OfficerCard::setOfficerHead(const OfficerInfo& officer, Sprite& head, Sprite& frame, float width)
{
    head.setSpriteFrame(officer.getAvatarImageName());
    frame.setSpriteFrame(officer.getOfficerHeadBackSpriteName());
    // The lower bound of 1 avoids a division by zero for a frame without a picture. A frame 120
    // wide gets the scale 0.5 for a width of 60.
    float scale = width / std::max(frame.getContentSize().width, 1.f);
    head.setScale(scale); // the head's picture is drawn for the size of the frame
    frame.setScale(scale);
}

void OfficerCard::setOfficerProperty(const OfficerInfo& officer, Node& panel, bool isBasic, const OfficerInfo* comparedOfficer)
{
    // Like is compared with like: isBasic picks the same kind of attributes from both officers.
    // Without a compared officer the list is empty, so no arrow appears.
    fillRows(panel, isBasic ? "base_property" : "addition_property", attributesOf(officer, isBasic),
        [others = comparedOfficer ? attributesOf(*comparedOfficer, isBasic) : Attributes()](
            const auto& attribute) { return isHigher(attribute, others); });
}

void OfficerCard::setOfficerPropertyNew(const OfficerInfo& officer, Node& panel, const OfficerInfo* comparedOfficer)
{
    fillRows(panel, "general_property", officer.getTheAllAttributeAdditionArray(),
        [others = comparedOfficer ? comparedOfficer->getTheAllAttributeAdditionArray() : Attributes()](
            const auto& attribute) { return isHigher(attribute, others); });
}

void OfficerCard::setPropertyTitle(Node& panel, const std::string& title) { setLabel(panel, titleLabel, title); }

void OfficerCard::setNoProperty(Node& panel)
{
    constexpr std::size_t shown = 6;
    // Sets the title and hides every row. The zeros can't be passed in here, as fillRows() would
    // leave them out, so the loop below shows them with fillRow() directly.
    fillRows(panel, "general_property", {}, [](const auto&) { return false; });
    const auto& names = OfficerSystemRules::attributeNameArray;
    const auto& icons = OfficerSystemRules::attributeIconImgNameArray;
    // The bound covers both arrays, so a shorter one just leads to fewer rows.
    for (std::size_t i = 0; i < std::min({ shown, names.size(), icons.size() }); ++i)
        fillRow(*panel.getChildByTag(firstRow + static_cast<int>(i)), { names[i], 0, icons[i] }, false);
}

Ref<Node> OfficerCard::createOfficerSkillNode(const OfficerInfo& officer, float width)
{
    auto node = Node::create();
    // The combination skills come first because addSkills() stacks upwards: what is added last
    // stands on top.
    addSkills(*node, officer.getTheComboSkillInfoArray(), true, width);
    addSkills(*node, officer.getTheSkillInfoArray(), false, width);
    // No children means that both lists were empty, because addSkills() adds nothing for an empty
    // list.
    return node->getChildren().empty() ? nullptr : node;
}

Ref<Node> OfficerCard::createOfficerSkillView(const OfficerInfo& officer, Size size, const OfficerInfo* neighbour)
{
    constexpr float small = 0.82F;
    Ref<Node> skills = createOfficerSkillNode(officer, size.width);
    if (!skills)
        return nullptr;
    // Built just to measure its height. If either list is too long, the view of this officer gets
    // small letters, and a call with the officers swapped comes to the same result.
    Ref<Node> others = neighbour ? createOfficerSkillNode(*neighbour, size.width) : nullptr;
    const float longest = std::max(skills->getContentSize().height, others ? others->getContentSize().height : 0);
    if (longest > size.height) { // Smaller letters can save the player from scrolling.
        // Laid out wider and then shrunk, so it fills the same width with more words in a line.
        // For a width of 410 the texts wrap at 500, and 500 * 0.82 is 410 again.
        Ref<Node> text = createOfficerSkillNode(officer, size.width / small);
        text->setScale(small);
        // The outer node carries the size after scaling, which the view and the test for bouncing
        // below need.
        skills = Node::create();
        skills->setContentSize(size.width, text->getContentSize().height * small);
        skills->addChild(text);
    }
    auto view = ScrollView::create(size, skills);
    view->setDirection(ScrollDirection::Vertical);
    view->setBounceable(skills->getContentSize().height > size.height);
    // The list is built upwards, so its beginning is at the upper end; the lowest offset brings
    // that end into view.
    view->setContentOffset(view->getMinContainerOffset());
    return view;
}

void OfficerCard::showOfficerBgStory(const OfficerInfo& officer) { openScreen("OfficerStoryScene", officer.copy().get()); }
