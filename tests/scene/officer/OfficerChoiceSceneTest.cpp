#include "scene/officer/OfficerChoiceScene.h"

#include "stage/PlayerStage.h"

using testing::ElementsAre;

namespace {

class OfficerChoiceSceneTest : public PlayerStage {
protected:
    void open(int most, std::vector<int> chosen = {})
    {
        for (const auto& officer : OfficerSystem::instance().getTheOfficersArray())
            if (!officer->getIsInUse())
                ids.push_back(officer->getTheId());
        picker = OfficerChoiceScene::create(OfficerSystem::instance().getTheOfficersArray(), most, chosen,
            [this](const std::vector<int>& answer) { answers.push_back(answer); });
        picker->show();
        pass(0.5f);
    }
    void tapRow(int row) { tap({ 320, 725.f - 120 * static_cast<float>(row) }); }

    std::vector<int> ids; // ids of the offered officers, in the order of the list
    std::vector<std::vector<int>> answers;
    engine::Ref<OfficerChoiceScene> picker;
};

} // namespace

TEST_F(OfficerChoiceSceneTest, NoMoreAreTickedThanThereIsRoomFor)
{
    open(2, { 999 }); // 999 is an officer who was ticked and is gone
    // The third tap finds no room for another tick, the fourth one takes a tick away.
    for (int row : { 2, 0, 1, 2, 3 })
        tapRow(row);
    picker->keyBackClicked();
    pass(1);
    EXPECT_TRUE(picker->getParent()) << "the back key leaves it open";
    tapOn("OK");
    tapOn("OK");
    ASSERT_EQ(answers.size(), 1u);
    EXPECT_THAT(answers[0], ElementsAre(ids[0], ids[3]));
}

TEST_F(OfficerChoiceSceneTest, TheOneTickMoves)
{
    open(1);
    for (int row : { 1, 0, 0 })
        tapRow(row);
    tapOn("OK");
    ASSERT_EQ(answers.size(), 1u);
    EXPECT_THAT(answers[0], ElementsAre(ids[0]));
}
