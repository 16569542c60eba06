/*
 * Checks what OfficerCard writes into nodes read from layout files, without opening a scene. The
 * fixture loads the detail layout and creates an officer. Tests pass both to OfficerCard's static
 * functions, then read the panel back through rows() and colorOf() or look at the visibility of
 * single nodes. One panel is filled several times within a test, so leftovers from an earlier call
 * would be noticed.
 */
#include "scene/officer/OfficerCard.h"

#include "client/IoBuffer.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "stage/PlayerStage.h"

using namespace engine;

namespace {

enum CardPart { NamePlate = 2, StoryMenu = 4 }; // nodes of officerCard.ccbi
enum RowPart { Value = 2, Arrow, Attribute }; // nodes of officerProperty.ccbi

class OfficerCardTest : public PlayerStage {
protected:
    // The panel's rows as a text, such as "Attack 6.00%^ Critical hits 3.00%". "^" stands for the arrow of a comparison.
    std::string rows() const
    {
        std::string text;
        // Row tags start at 2 and must have no gap: the first missing tag ends the loop. Hidden
        // rows are skipped but don't end it.
        for (int tag = 2; Node* row = panel->getChildByTag(tag); ++tag)
            if (row->isVisible())
                text += (text.empty() ? "" : " ") + row->getChildByTag<Label>(Attribute)->getString() + " "
                    + row->getChildByTag<Label>(Value)->getString() + (row->getChildByTag(Arrow)->isVisible() ? "^" : "");
        return text;
    }
    Color3 colorOf(int row) const { return panel->getChildByPath<Label>({ row, Value })->getColor(); }

    // The panel is a plain pointer into this tree, so detail must be declared first and must
    // outlive it.
    Ref<Node> detail = LayoutReader::read("officerDetail.ccbi").root;
    Node* panel = detail->getChildByTag(OfficerCard::DetailProperties);
    Ref<OfficerInfo> ada = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60001, 1, 1);
};

} // namespace

TEST_F(OfficerCardTest, OnlyWhatHeAddsIsShown)
{
    OfficerCard::setOfficerProperty(*ada, *panel, true);
    EXPECT_EQ(rows(), "Attack 6.00% Critical hits 3.00%");
    auto grown = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60001, 1, 2);
    // The last argument is the officer to compare with. Level 2 gives 6.00 * 1.04 = 6.24 and 3.00
    // * 1.04 = 3.12, so both rows get the arrow.
    OfficerCard::setOfficerProperty(*grown, *panel, true, ada.get());
    EXPECT_EQ(rows(), "Attack 6.24%^ Critical hits 3.12%^");
    OfficerCard::setOfficerProperty(*grown, *panel, false, ada.get()); // shows the additional attributes, which grow by rank, not by level
    EXPECT_EQ(rows(), "Hull 3.00% Accuracy 3.00%");
}

TEST_F(OfficerCardTest, SuperChipsAreGreenUntilAnotherOfficerIsShown)
{
    client::IoBuffer chips;
    chips.writeByte(1);
    chips.writeShort(1002);
    // The copy has to be made before the chips are read, or it would carry them too.
    Ref<OfficerInfo> plain = Ref<OfficerInfo>::cast(ada->copy());
    ada->bytesReadEquip(&chips);
    OfficerCard::setOfficerPropertyNew(*ada, *panel);
    EXPECT_EQ(rows(), "Attack 9.00% Hull 3.00% Accuracy 3.00% Critical hits 3.00%");
    // colorOf() takes a node tag, not an index: 2 is the first row, whose attack rose from 6.00%
    // to 9.00%, and 3 is the hull, which the chip leaves alone.
    EXPECT_EQ(colorOf(2), Global::globalGreen);
    EXPECT_NE(colorOf(3), Global::globalGreen);
    // Fills the same panel again, so the green of the first row has to be taken back.
    OfficerCard::setOfficerPropertyNew(*plain, *panel);
    EXPECT_NE(colorOf(2), Global::globalGreen);
}

TEST_F(OfficerCardTest, TheStoryButtonIsThereWhereItLeadsOn)
{
    Node& card = *detail->getChildByTag(OfficerCard::DetailCard);
    OfficerCard::setOfficerInfo(*ada, card);
    EXPECT_FALSE(card.getChildByTag(StoryMenu)->isVisible());
    OfficerCard::setOfficerInfo(*ada, card, false, true);
    EXPECT_TRUE(card.getChildByTag(StoryMenu)->isVisible());
    EXPECT_FALSE(card.getChildByTag(NamePlate)->isVisible());
    // An officer created without any data gets no skill node.
    EXPECT_FALSE(OfficerCard::createOfficerSkillNode(*make<OfficerInfo>(), 500));
}
