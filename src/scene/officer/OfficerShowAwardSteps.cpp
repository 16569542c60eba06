// The part of OfficerShowAwardScene that builds the steps for each kind of award

#include "decor/BalancedLines.h"
#include "engine/action/Actions.h"
#include "engine/draw/ProgressBar.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/main/Rank.h"
#include "game/officer/OfficerSystem.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "scene/officer/LightRays.h"
#include "scene/officer/OfficerCard.h"
#include "scene/officer/OfficerComparison.h"
#include "scene/officer/OfficerShowAwardScene.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <map>

using namespace engine;

namespace {

// Nodes of officerShowAwardScene.ccbi
constexpr int title = 1; // tag of the ribbon with the title
// Tags have to differ only among the children of one node, so the ribbon and its label can both be
// 1, and the halo too.
constexpr int titleText = 1; // tag of the title's label on the ribbon
constexpr int halo = 1; // tag of the halo in each panel
constexpr int officerPanel = 2;
constexpr int officerCard = 5;
constexpr int textLabel = 3;
constexpr int comparison = 5; // tag of the panel that shows the officer before and after his promotion
constexpr int slotPlace = 6;
constexpr int rayPlace = 7;
constexpr int thingPanel = 9;
constexpr int thingPicture = 2;
constexpr int thingName = 3;
constexpr int thingDescription = 4;
constexpr int thingLevel = 5; // tag of the plate with a super chip's level
constexpr int thingLevelText = 1; // tag of the level's label on the plate

// Nodes of officerAwardSlot.ccbi
constexpr int amountLabel = 1;
constexpr int headSprite = 2;
constexpr int chipMark = 3;
constexpr int progressPanel = 4;
// The bar's place, the arrow and the label are children of progressPanel, so their tags may repeat
// those of the slot's own children, such as headSprite, which is also 2.
constexpr int barPlace = 1;
constexpr int fullArrow = 2;
constexpr int progressLabel = 3;
constexpr int nameLabel = 5;
constexpr int headFrame = 10;

// Both kinds of multiple results are cut to this number; rowsOf(10) lays them out as 3, 4 and 3.
constexpr std::size_t mostSlots = 10;

Ref<Node> createSlot(const RewardLook& look, std::int64_t amount)
{
    constexpr float headWidth = 104, markWidth = 34;
    Ref<Node> slot = LayoutReader::read("officerAwardSlot.ccbi").root;
    look.picture({ slot->getChildByTag<Sprite>(headSprite), slot->getChildByTag<Sprite>(headFrame), slot->getChildByTag<Sprite>(chipMark) },
        headWidth, markWidth);
    setLabel(*slot, nameLabel, look.name);
    setLabel(*slot, amountLabel, "x" + str_kit::getLongNumString(amount));
    // The bar stays hidden unless showProgress() is called for the slot, so friendship draws
    // appear without one.
    slot->getChildByTag(progressPanel)->setVisible(false);
    return slot;
}

// Shows on a bar how many of an officer's chips the player has, and how many he needs to get the officer.
void showProgress(Node& slot, int held, int needed)
{
    // Having more chips than needed counts as full too. When needed is 0 and held isn't negative,
    // this is true, which keeps the percentage below from dividing by zero.
    const bool isFull = held >= needed;
    Node& panel = *slot.getChildByTag(progressPanel);
    panel.setVisible(true);
    auto bar = ProgressBar::createWithSpriteFrameName(isFull ? "progressbar_newgreen.png" : "progressbar_newblue.png");
    // The conversion to float comes before the division, so 30 of 40 chips give 75; a division of
    // whole numbers would lose the fraction.
    bar->setPercentage(isFull ? 100 : static_cast<float>(held) * 100 / static_cast<float>(needed));
    panel.getChildByTag(barPlace)->addChild(bar);
    setLabel(panel, progressLabel, Global::translate("scheduleChapter", held, needed));
    Node* arrow = panel.getChildByTag(fullArrow);
    arrow->setVisible(isFull);
    // The two moves are relative and cancel out, 5 up and 5 down, so the arrow doesn't drift away
    // however often the sequence repeats.
    if (isFull)
        arrow->runAction(repeatForever(sequence(moveBy(0.3f, { 0, 5 }), delay(0.1f), moveBy(0.5f, { 0, -5 }), delay(0.1f))));
}

// Spreads results over rows of at most four. The rows are nearly equally long, the longer ones in the middle.
std::vector<std::size_t> rowsOf(std::size_t count)
{
    // The count must not be 0, as that would give 0 rows and a division by zero; the callers turn
    // empty results away before they get here.
    constexpr std::size_t longest = 4;
    // Rounds up: 4 results need (4 + 3) / 4 = 1 row, 5 need 2.
    const std::size_t rows = (count + longest - 1) / longest;
    std::vector<std::size_t> lengths(rows, count / rows);
    // Hands out the remainder one by one from the middle row on, wrapping round at the end. For 10
    // results, three rows of 3 leave 1, which goes to row 1: 3, 4, 3. For 5 results it goes to the
    // second of two rows: 2, 3.
    for (std::size_t left = count % rows, row = rows / 2; left > 0; --left, row = (row + 1) % rows)
        ++lengths[row];
    return lengths;
}

} // namespace

// Picks the steps by the award's type and returns false if there is nothing to show. Each branch
// makes its check before it changes a node, so a refused award leaves the scene as it was.
bool OfficerShowAwardScene::fill(const OfficerAward& award)
{
    switch (award.type) {
    case OfficerAward::Summoned:
    case OfficerAward::Promoted:
    case OfficerAward::Awakened:
        if (award.officers.empty())
            return false;
        // The three awards with a single officer share the card; the functions below add their own
        // title and texts and start the steps.
        showOfficer(*award.officers.front());
        if (award.type == OfficerAward::Summoned)
            setOfficerCompoundAction(*award.officers.front());
        else if (award.type == OfficerAward::Promoted)
            setOfficerAdvanceAction(*award.officers.front());
        else
            setOfficerAwakeAction(*award.officers.front());
        return true;
    case OfficerAward::Reading:
        // For this type, sid is the number of a bookshelf, not of an officer or chip.
        return setOfficerReadAction(award.sid, award.merits);
    case OfficerAward::Implanted:
    case OfficerAward::Strengthened:
        return setOfficerChipActions(award.sid);
    case OfficerAward::FriendshipDraws:
        return setTenOfLuackDrawAction(award.draws);
    case OfficerAward::Search:
    case OfficerAward::TenSearches:
    case OfficerAward::Box:
        // One function serves all three, since the number of slots follows from the number of
        // results.
        return setOfficerTenChipsAction(award.officers);
    }
    return false;
}

void OfficerShowAwardScene::setTitle(const char* key) { setLabel(*m_root, { title, titleText }, Global::translate(key)); }

void OfficerShowAwardScene::setText(const std::string& text)
{
    auto* label = m_root->getChildByTag<Label>(textLabel);
    label->setString(text);
    // The lines can be balanced only once the label has its new text, so this comes after
    // setString().
    balanceLines(*label);
}

// A turn by 360 degrees ends at the angle where it began, so the repetition shows no jump.
void OfficerShowAwardScene::turnHalo(int panel) { m_root->getChildByPath({ panel, halo })->runAction(repeatForever(rotateBy(4, 360))); }

void OfficerShowAwardScene::showOfficer(const OfficerInfo& officer)
{
    turnHalo(officerPanel);
    OfficerCard::setOfficerInfo(officer, *m_root->getChildByPath({ officerPanel, officerCard }));
}

void OfficerShowAwardScene::setOfficerCompoundAction(const OfficerInfo& officer)
{
    setTitle("officer_compound_success");
    setText(Global::translate("to_obtain", Global::translate(officer.getName())));
    run({ { 0.3f, part(officerPanel) }, { 0.3f, part(textLabel), Step::Appears } });
}

void OfficerShowAwardScene::setOfficerAdvanceAction(const OfficerInfo& officer)
{
    constexpr float aboveComparison = 650;
    setTitle("officer_advanced_success");
    // Moves the officer's card up to make room for the two panels of the comparison.
    part(officerPanel)->setPositionY(aboveComparison);
    // Holds the form from the first pass while the second compares with it. It is null in the
    // first pass, so the old rank is shown without a comparison.
    Ref<OfficerInfo> before;
    for (int panel : { 1, 2 }) {
        // Panel 1 gets the rank before the promotion and panel 2 the present one: an officer who
        // now has rank 3 gives 3 - 2 + 1 = 2 and 3 - 2 + 2 = 3. The officer passed in must
        // therefore already be promoted.
        const int rank = officer.getRank() - 2 + panel;
        auto shown = OfficerComparison::formOf(officer, officer.getTheSid(), rank, officer.getLevel());
        Node& properties = *m_root->getChildByPath({ comparison, panel });
        OfficerCard::setOfficerPropertyNew(*shown, properties, before.get());
        OfficerCard::setPropertyTitle(properties, Rank::nameOf(rank));
        before = shown;
    }
    run({ { 0.3f, part(officerPanel) }, { 0.3f, part(comparison), Step::Appears } });
}

void OfficerShowAwardScene::setOfficerAwakeAction(const OfficerInfo& officer)
{
    setTitle("legendGer_tips");
    setText(Global::translate(officer.getName()) + " x1");
    run({ { 0.3f, part(officerPanel) }, { 0.25f, part(textLabel), Step::Appears } });
}

// Fills the panel shared by books and super chips and starts its steps. The callers set the title
// and the level plate first.
void OfficerShowAwardScene::showThing(const std::string& picture, const std::string& name, const std::string& description)
{
    turnHalo(thingPanel);
    Node& panel = *part(thingPanel);
    panel.getChildByTag<Sprite>(thingPicture)->setSpriteFrame(picture);
    setLabel(panel, thingName, name);
    setLabel(panel, thingDescription, description);
    run({ { 0.3f, &panel }, { 0.3f, panel.getChildByTag(thingName), Step::Appears },
        { 0, panel.getChildByTag(thingDescription), Step::Appears } });
}

bool OfficerShowAwardScene::setOfficerReadAction(int shelf, int merits)
{
    // The shelf serves only as a check here; the text is made from the merits alone.
    if (!OfficerSystem::instance().getBookShelfInfo(shelf))
        return false;
    setTitle("officer_read_success");
    // A book has no level, so the plate used for super chips is hidden.
    m_root->getChildByPath({ thingPanel, thingLevel })->setVisible(false);
    // The name stays empty. The line breaks are put in after the translation, because the
    // translated text is what contains "#n".
    showThing("officer_award_book.png", {}, str_kit::replace(Global::translate("officer_con_getfeats", merits), "#n", "\n"));
    return true;
}

bool OfficerShowAwardScene::setOfficerChipActions(int sid)
{
    Ref<OfficerEquipInfo> chip = OfficerEquipInfo::create(sid);
    if (!chip)
        return false;
    // Reads m_type and not the award given to fill(), so m_type must be set before fill() runs.
    setTitle(m_type == OfficerAward::Implanted ? "chipimplant_success" : "success_advance");
    setLabel(*m_root, { thingPanel, thingLevel, thingLevelText }, "Lv." + std::to_string(chip->getLv()));
    showThing(chip->getImageName(), Global::translate(chip->getName()), Global::translate(chip->getDes()));
    return true;
}

// Places the slots in centred rows and lets them appear one after another behind the title. There
// must be at least one slot, since the first gives the size for all.
void OfficerShowAwardScene::showSlots(const std::vector<Ref<Node>>& slots)
{
    constexpr float alone = 1.6f, shownScale = 0.9f;
    Node& place = *part(slotPlace);
    place.setVisible(true);
    if (slots.size() == 1)
        place.setScale(alone);
    std::vector<Step> steps { { 0.2f, part(title) } };
    const std::vector<std::size_t> rows = rowsOf(slots.size());
    const Size size = slots.front()->getContentSize();
    std::size_t index = 0;
    for (std::size_t row = 0; row < rows.size(); ++row) {
        for (std::size_t column = 0; column < rows[row]; ++column) {
            const Ref<Node>& slot = slots[index++];
            // Gives the distance from the middle in slots: -1.5, -0.5, 0.5 and 1.5 in a row of
            // four, -1, 0 and 1 in a row of three. Rows of different length are thus centred on
            // the same point.
            auto fromMiddle = [](std::size_t i, std::size_t count) { return static_cast<float>(i) - static_cast<float>(count - 1) / 2; };
            slot->setAnchorPoint(0.5f, 0.5f);
            // The row's offset is negated because y grows upwards and the first row belongs at the
            // top.
            slot->setPosition(
                fromMiddle(column, rows[row]) * size.width * shownScale, -fromMiddle(row, rows.size()) * size.height * shownScale);
            place.addChild(slot);
            // The index has already moved on, so 1 means the first slot, which gets a slightly
            // longer step.
            steps.push_back({ index == 1 ? 0.3f : 0.22f, slot });
        }
    }
    run(std::move(steps));
}

bool OfficerShowAwardScene::setOfficerTenChipsAction(const std::vector<Ref<OfficerInfo>>& chips)
{
    if (chips.empty())
        return false;
    setTitle("congratulation");
    part(rayPlace)->setVisible(true);
    part(rayPlace)->addChild(LightRays::create());
    std::vector<Ref<Node>> slots;
    // How many chips the later results have brought, by the chips' sid. A slot shows how many the player had before them.
    std::map<int, int> later;
    // Goes from the last result to the first, because the player's stock already includes all of
    // them. With 50 chips now and two results of 10 for the same officer, the last slot shows 50
    // and the earlier one 50 - 10 = 40.
    for (auto record = chips.rbegin(); record != chips.rend(); ++record) {
        const OfficerInfo& result = **record;
        const OfficerInfo* held = OfficerSystem::instance().getTheOfficersArray(result.getTheSid());
        Ref<Node> slot = createSlot(RewardLook::ofSid(result.getTheSid()), result.getChipsNumber());
        // The map creates a missing entry as 0. The reference lets the addition below reach the
        // entry for the next pass, and it must follow showProgress(), or a slot would leave out
        // its own chips.
        int& gained = later[result.getTheSid()];
        showProgress(*slot, (held ? held->getChipsNumber() : 0) - gained, result.getChipsNumberNeededToGetOfficer());
        gained += result.getChipsNumber();
        slots.push_back(slot);
    }
    // Puts the slots back into the order of the results.
    std::ranges::reverse(slots);
    // Cut only after the loop, so that results beyond the tenth still count in the subtraction for
    // the slots that are shown.
    slots.resize(std::min(slots.size(), mostSlots));
    showSlots(slots);
    return true;
}

bool OfficerShowAwardScene::setTenOfLuackDrawAction(const std::vector<AwardObj>& draws)
{
    if (draws.empty())
        return false;
    setTitle("LucyDraw_success");
    std::vector<Ref<Node>> slots;
    // Keeps the first ten draws and ignores the rest.
    for (const AwardObj& draw : draws)
        if (slots.size() < mostSlots)
            slots.push_back(createSlot(RewardLook::of(draw), draw.getNum()));
    showSlots(slots);
    return true;
}
