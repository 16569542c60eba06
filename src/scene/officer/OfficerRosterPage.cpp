/*
 * Lists officers or chips by id and builds the details for a row. The list gets this page as its
 * producer, and the producer methods turn an id back into an OfficerInfo through officerOf(), so
 * the page keeps no pointers to the stored officers. m_kind decides which collection is read and
 * whether the buttons train an officer or summon a new one.
 */
#include "scene/officer/OfficerRosterPage.h"

#include "common/OfficerRules.h"
#include "engine/base/Values.h"
#include "engine/draw/NineSlice.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/officer/OfficerHandler.h"
#include "game/officer/OfficerSystem.h"
#include "scene/EmptySign.h"
#include "scene/ShareMenu.h"
#include "scene/officer/OfficerCard.h"
#include "scene/officer/OfficerRow.h"
#include "scene/officer/OfficerTrainScene.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of officerDetailInfoNode.ccbi
enum Part { Card = 1, LeftCaption = 4, RightCaption, Buttons };
enum Button { Left = 1, Right, Share };

// Height of the strip below the list that holds the count. The page of chips has no count and
// gives the strip to the list.
constexpr float footHeight = 44;

MenuItem& buttonOf(const Node& detail, int button) { return *detail.getChildByPath<MenuItem>({ Buttons, button }); }

void setCaptions(const Node& detail, const char* left, const char* right)
{
    setLabel(detail, LeftCaption, Global::translate(left));
    setLabel(detail, RightCaption, Global::translate(right));
}

void officerCompound(int chipSid)
{
    // The limit is tested at the tap, not when the button is made, since officers may have joined
    // in between. At the limit only the toast appears and no request is sent.
    if (OfficerSystem::instance().getTheOfficersArray().size() >= OfficerRules::mostOfficers)
        return toast("officer_max_num_limit");
    make<OfficerHandler>()->sendSummonOfficerRequestToServer(chipSid);
}

} // namespace

bool OfficerRosterPage::init(Kind kind, Size size)
{
    if (!Node::init())
        return false;
    m_kind = kind;
    setContentSize(size);
    float foot = kind == Hired ? footHeight : 0;
    m_list = BuildScrollView::create({ size.width, size.height - foot }, {}, this, 6, {}, 3, true);
    m_list->setPosition(0, foot);
    addChild(m_list);
    m_emptySign = addEmptySign(*this, kind == Hired ? "there_no_officer" : "there_no_officer_chip", { size.width / 2, size.height * 0.6f });
    if (kind == Hired) {
        m_count = Label::create("", "Helvetica-Bold", 22);
        m_count->setPosition(size.width / 2, footHeight / 2 - 4);
        addChild(m_count);
    }
    // flush() uses the list and the sign, so they must exist by now; m_count may stay null.
    flush();
    return true;
}

ListItems OfficerRosterPage::items() const
{
    const OfficerSystem& system = OfficerSystem::instance();
    ListItems items;
    for (const auto& officer : m_kind == Hired ? system.getTheOfficersArray() : system.getTheOfficerChipsArray())
        items.push_back(make<Integer>(officer->getTheId()));
    return items;
}

// The item must be an Integer, as items() makes them. An id may no longer have an officer, so the
// callers test the result for null.
OfficerInfo* OfficerRosterPage::officerOf(Object* item) const
{
    int id = as<Integer>(item)->value;
    return m_kind == Hired ? OfficerSystem::instance().getTheOfficerInfoWithId(id) : OfficerSystem::instance().getTheOfficersArray(id);
}

void OfficerRosterPage::flush()
{
    ListItems shown = items();
    m_list->reset(shown, this);
    m_emptySign->setVisible(shown.empty());
    if (!m_count)
        return;
    m_count->setString(Global::translate("officer_room", static_cast<int>(shown.size()), OfficerRules::mostOfficers));
    // The count turns red at the limit itself: with a limit of 50, 49 is white and 50 is red.
    m_count->setColor(shown.size() < OfficerRules::mostOfficers ? Color3 { 255, 255, 255 } : Global::globalRed);
}

Ref<Node> OfficerRosterPage::createInfoNode(Object* item)
{
    OfficerInfo* officer = officerOf(item);
    return officer ? OfficerRow::create(*officer, getContentSize().width) : nullptr;
}

int OfficerRosterPage::hasNode(Object* item, const Cells& cells) { return OfficerRow::find(as<Integer>(item)->value, cells); }

void OfficerRosterPage::flashNode(Object* item, Node* row)
{
    if (OfficerInfo* officer = officerOf(item))
        OfficerRow::fill(*officer, *row);
}

Ref<Node> OfficerRosterPage::createContentNode(Object* item, BuildScrollView*)
{
    if (!officerOf(item))
        return nullptr;
    auto detail = Node::create();
    flashContentNode(item, detail.get());
    return detail;
}

// Fills an officer's details from the bottom to the top: first his skills, then his card with the buttons.
void OfficerRosterPage::flashContentNode(Object* item, Node* detail)
{
    constexpr float margin = 12;
    OfficerInfo* officer = officerOf(item);
    if (!officer)
        return;
    // Refilling builds everything anew, so the old children must go first or they would pile up.
    detail->removeAllChildren();
    float width = getContentSize().width;
    float y = margin;
    if (Ref<Node> skills = OfficerCard::createOfficerSkillNode(*officer, width - 4 * margin)) {
        skills->setPosition(2 * margin, y);
        detail->addChild(skills, 1);
        // Skills 100 high move the card from y 12 to 112; with a top 300 high the details then
        // become 412 high. Without skills the card starts at the margin.
        y += skills->getContentSize().height;
    }
    Ref<Node> top = LayoutReader::read("officerDetailInfoNode.ccbi").root;
    top->setPosition(0, y);
    detail->addChild(top, 1);
    detail->setContentSize(width, y + top->getContentSize().height);
    // The ground can be sized only after the height is known. It is added last but with the
    // default z order 0, so it lies behind the children added with 1.
    auto ground = NineSlice::createWithSpriteFrameName("ty_di_kuang2.png");
    ground->setAnchorPoint(0, 0);
    ground->setContentSize(detail->getContentSize());
    detail->addChild(ground);

    Node* card = top->getChildByTag(Card);
    OfficerCard::setOfficerInfo(*officer, *card->getChildByTag(OfficerCard::DetailCard), m_kind == Hired, true);
    OfficerCard::setOfficerPropertyNew(*officer, *card->getChildByTag(OfficerCard::DetailProperties));
    if (m_kind == Hired)
        offerGrowth(*officer, *top);
    else
        offerSummons(*officer, *top);
}

void OfficerRosterPage::offerGrowth(const OfficerInfo& officer, const Node& detail) const
{
    setCaptions(detail, "officer_honours", "officer_advanced");
    // The handlers keep the id instead of the officer, whose object may be gone by the time of a
    // tap. Sharing looks him up again and passes on a copy.
    int id = officer.getTheId();
    buttonOf(detail, Left).setHandler([id](Object*) { OfficerTrainScene::open(id, OfficerTrainScene::Training); });
    buttonOf(detail, Right).setHandler([id](Object*) { OfficerTrainScene::open(id, OfficerTrainScene::Promotion); });
    buttonOf(detail, Share).setHandler([id](Object* button) {
        if (OfficerInfo* shared = OfficerSystem::instance().getTheOfficerInfoWithId(id))
            ShareMenu::open(*as<MenuItem>(button), ShareMenu::Officer, shared->copy());
    });
}

void OfficerRosterPage::offerSummons(const OfficerInfo& chips, const Node& detail) const
{
    setCaptions(detail, "officer_acquire_way", "officer_compound");
    buttonOf(detail, Share).setVisible(false);
    // The handler owns this copy, so it stays available for the tap even if the stored chips
    // change meanwhile.
    buttonOf(detail, Left).setHandler([shown = chips.copy()](Object*) { openScreen("OfficerAcquireScene", shown.get()); });
    buttonOf(detail, Right).setHandler([sid = chips.getTheSid()](Object*) { officerCompound(sid); });
}
