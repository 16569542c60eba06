/*
 * Lets the player put officers into slots and asks for confirmation before they are given away.
 * The array m_slots holds the state, and flush() draws the nodes from it, so each change of the
 * array is followed by flush(). Taps, the choice screen and the automatic choice change the array,
 * as does change() when an officer is no longer available. After such a change m_changed tells the
 * owner, who reads the slots with getIds() or getOfficers().
 */
#include "scene/officer/OfficerFeedSlots.h"

#include "decor/BalancedLines.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Tell.h"
#include "scene/officer/OfficerCard.h"
#include "scene/officer/OfficerChoiceScene.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of officerFeedSlot.ccbi
enum Part { FreeSign = 1, Filled, AreaMenu };
enum FilledPart { Head = 1, Name, Frame = 10 };

OfficerInfo* officerWith(int id) { return OfficerSystem::instance().getTheOfficerInfoWithId(id); }

} // namespace

bool OfficerFeedSlots::init(std::function<void()> changed)
{
    constexpr int columns = 3;
    constexpr float gap = 9;
    if (!Node::init())
        return false;
    m_changed = std::move(changed);
    const int rows = static_cast<int>(m_slots.size()) / columns;
    for (int i = 0; i < columns * rows; ++i) {
        Ref<Node> slot = LayoutReader::read("officerFeedSlot.ccbi").root;
        Size size = slot->getContentSize();
        Size step { size.width + gap, size.height + gap };
        // The last column and row need no gap after them: slots 100 wide give 3 * 109 - 9 = 318.
        setContentSize(columns * step.width - gap, static_cast<float>(rows) * step.height - gap);
        // The y axis points up, so the first row gets the larger y. Slot 4 is in column 1 of the
        // second row, at y 0.
        slot->setPosition(static_cast<float>(i % columns) * step.width, static_cast<float>(rows - 1 - i / columns) * step.height);
        auto* area = slot->getChildByPath<MenuItem>({ AreaMenu, 1 });
        area->setContentSize(size);
        area->setHandler([this, i](Object*) { tapSlot(static_cast<std::size_t>(i)); });
        // The tag is the index in m_slots, by which flush() finds the node again.
        addChild(slot, 0, i);
    }
    // Draws without calling m_changed, since the owner has no pointer to this node until create()
    // returns.
    flush();
    return true;
}

OfficerFeedSlots::Ids OfficerFeedSlots::getIds() const
{
    Ids ids;
    std::ranges::copy_if(m_slots, std::back_inserter(ids), [](int id) { return id != 0; });
    return ids;
}

OfficerSystem::Officers OfficerFeedSlots::getOfficers() const
{
    OfficerSystem::Officers officers;
    // Ids whose officer can't be found are left out, so the result may be shorter than getIds().
    for (int id : getIds())
        if (OfficerInfo* officer = officerWith(id))
            officers.emplace_back(officer);
    return officers;
}

void OfficerFeedSlots::fill(const Ids& ids)
{
    // Cleared first, because a short list overwrites only the first slots. Ids beyond the sixth
    // are dropped.
    m_slots.fill(0);
    std::copy_n(ids.begin(), std::min(ids.size(), m_slots.size()), m_slots.begin());
    flush();
    m_changed();
}

void OfficerFeedSlots::autoAddOfficer()
{
    Ids ids;
    for (const auto& officer : OfficerSystem::instance().getTheAutoSelectedForDisbandOfficersArray())
        ids.push_back(officer->getTheId());
    if (ids.empty())
        toast("officer_recycle_no");
    fill(ids);
}

void OfficerFeedSlots::tapSlot(std::size_t slot)
{
    // The exchange returns the old id: a filled slot is emptied and the tap ends here, while a
    // free one goes on to the choice.
    if (std::exchange(m_slots[slot], 0)) {
        flush();
        return m_changed();
    }
    // The choice screen may answer after this node is gone, so the callback holds only a weak
    // reference.
    auto take = [slots = Weak<OfficerFeedSlots>(this)](const Ids& ids) {
        if (slots)
            slots->fill(ids);
    };
    const auto most = static_cast<int>(m_slots.size());
    OfficerChoiceScene::create(OfficerSystem::instance().getTheCandidateForDisbandOfficersArray(), most, getIds(), take)->show(zOnTop());
}

void OfficerFeedSlots::ask(const Question& question, std::function<void(const Ids& ids)> confirmed) const
{
    constexpr int bestOfPlain = 2; // officers of a higher quality add a warning to the question
    // The dialog keeps this copy, so the confirmed officers are those the question was about, even
    // if the slots change meanwhile.
    const Ids ids = getIds();
    if (ids.empty())
        return toast("officer_choiced");
    // Quality 3 adds the warning, quality 2 doesn't.
    bool hasGood = std::ranges::any_of(getOfficers(), [](const auto& officer) { return officer->getQuality() > bestOfPlain; });
    std::string text = hasGood ? question.text + "#n" + Global::translate(question.warning) : question.text;
    PromptDialogLayer::create(question.title, text, { Global::translate("buyQueueOK"), [=](Object*) { confirmed(ids); } },
        { Global::translate("buyQueueCancel") })
        ->show();
}

// Empties the slots of officers who can't be given away any more, since they were trained or sent to sea meanwhile.
void OfficerFeedSlots::change(Object*, int code)
{
    if (!OfficerSystem::changesOfficers(code))
        return;
    const auto before = m_slots;
    const OfficerSystem::Officers free = OfficerSystem::instance().getTheCandidateForDisbandOfficersArray();
    // A free slot stays 0 whether or not the search finds anything.
    for (int& id : m_slots)
        if (std::ranges::none_of(free, [id](const auto& officer) { return officer->getTheId() == id; }))
            id = 0;
    flush();
    // The owner hears of it only if a slot was really emptied, though the slots are redrawn in
    // either case.
    if (m_slots != before)
        m_changed();
}

void OfficerFeedSlots::flush()
{
    constexpr float headWidth = 96, nameRoom = 180;
    for (int i = 0; i < static_cast<int>(m_slots.size()); ++i) {
        const Node& slot = *getChildByTag(i);
        // A slot whose officer can't be found is drawn as free, although its id stays in the
        // array.
        const OfficerInfo* officer = officerWith(m_slots[static_cast<std::size_t>(i)]);
        slot.getChildByTag(FreeSign)->setVisible(!officer);
        slot.getChildByTag(Filled)->setVisible(officer);
        if (!officer)
            continue;
        const Node& filled = *slot.getChildByTag(Filled);
        OfficerCard::setOfficerHead(*officer, *filled.getChildByTag<Sprite>(Head), *filled.getChildByTag<Sprite>(Frame), headWidth);
        auto* name = filled.getChildByTag<Label>(Name);
        name->setString(Global::translate(officer->getName()));
        fit(*name, nameRoom);
    }
}
