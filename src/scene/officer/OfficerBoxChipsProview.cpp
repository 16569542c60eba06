/*
 * Fills a scrolling popup with one block for each quality of chips in an officer box. init() makes
 * one list item per group of the box, holding just the group's index, and createInfoNode() turns
 * such an index into a block: a title from createHead() with the officers' heads in lines below
 * it. Both read m_box, which keeps the box alive as long as the popup.
 */
#include "scene/officer/OfficerBoxChipsProview.h"

#include "engine/base/Values.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/officer/OfficerSystem.h"
#include "scene/officer/OfficerHead.h"
#include "ui/SetLabel.h"

using namespace engine;

bool OfficerBoxChipsProview::init(const Ref<OfficerBox>& box)
{
    constexpr int title = 8, listPlace = 9;
    if (!PopupScreen::init("officerboxPreview.ccbi"))
        return false;
    // Set before the list is created, because createInfoNode() and createHead() read it.
    m_box = box;
    setText(title, Global::translate(box->getBoxName()) + Global::translate("generalsBoxPreview"));
    ListItems groups;
    for (std::size_t i = 0; i < box->getGeneralsSidsArray().size(); ++i)
        groups.push_back(make<Integer>(static_cast<int>(i)));
    Node* place = part({ listPlace });
    place->addChild(BuildScrollView::create(place->getContentSize(), groups, this, 12));
    return true;
}

Ref<Node> OfficerBoxChipsProview::createHead(int quality) const
{
    constexpr int freeOfCharge = 1;
    enum Part { QualityName = 4, Chance }; // nodes of officerboxPreviewinfonode.ccbi
    Ref<Node> head = LayoutReader::read("officerboxPreviewinfonode.ccbi").root;
    auto* title = head->getChildByTag<Label>(QualityName);
    title->setString(Global::translate("generalsBox_Quality" + std::to_string(quality)));
    OfficerSystem::setLabelColor(title, quality);
    const std::vector<int>& chances = m_box->getGeneralsProbsArray();
    // Chances are stored from quality 1 on, so quality 3 takes index 2. A box of the free type, or
    // a quality beyond the end of the array, gets an empty text.
    const bool isTold = m_box->getType() != freeOfCharge && quality <= static_cast<int>(chances.size());
    setLabel(*head, Chance, isTold ? Global::translate("generalsBoxProb", Global::costAtIndex(chances, quality - 1)) : "");
    return head;
}

// Makes the block for one quality: the officers' heads, four in a line.
Ref<Node> OfficerBoxChipsProview::createInfoNode(Object* group)
{
    constexpr int perLine = 4;
    constexpr float gap = 8;
    // The first number of a group is its quality, the others are officers' ids. A group without
    // numbers gets no block.
    const std::vector<int>& numbers = m_box->getGeneralsSidsArray()[static_cast<std::size_t>(as<Integer>(group)->value)];
    if (numbers.empty())
        return nullptr;
    std::vector<Ref<Node>> heads;
    for (std::size_t i = 1; i < numbers.size(); ++i)
        if (Ref<Node> head = OfficerHead::create(numbers[i]))
            heads.push_back(head);

    Ref<Node> title = createHead(numbers.front());
    const Size titleSize = title->getContentSize();
    const float lineHeight = (heads.empty() ? 0 : heads.front()->getContentSize().height) + gap;
    // Rounds up: 5 heads need (5 + 3) / 4 = 2 lines, and no heads need 0, which leaves a row as
    // high as its title.
    const float lines = static_cast<float>((heads.size() + perLine - 1) / perLine);
    auto row = Node::create();
    row->setContentSize(titleSize.width, titleSize.height + lines * lineHeight);
    title->setPosition(0, lines * lineHeight);
    row->addChild(title);
    for (std::size_t i = 0; i < heads.size(); ++i) {
        const float column = static_cast<float>(i % perLine);
        const float line = static_cast<float>(i / perLine);
        const float room = titleSize.width / perLine;
        heads[i]->setPosition(room * column + (room - heads[i]->getContentSize().width) / 2, (lines - 1 - line) * lineHeight);
        row->addChild(heads[i]);
    }
    return row;
}
