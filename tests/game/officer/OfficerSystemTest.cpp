/*
 * Feeds hand-written bytes to OfficerPort and OfficerHandler and checks what OfficerSystem keeps
 * of them. push() delivers news and answer() delivers the reply to a command, and both demand that
 * the last byte is read. Most tests start with recruit(), which sets up a small known crew. What
 * the game announces is caught on the way: events by the Witness, and award shows by a class that
 * takes the place of the real scene and writes into a list shared by the tests. The final test
 * reads a battle written by the practice server.
 */
#include "game/officer/OfficerSystem.h"
#include "classLoad/ClassLoader.h"
#include "client/ActionEvent.h"
#include "engine/base/Values.h"
#include "game/battle/FightReader.h"
#include "game/core/Openable.h"
#include "game/core/PromptManager.h"
#include "game/officer/OfficerHandler.h"
#include "game/officer/OfficerPort.h"
#include "sample/Factories.h"
#include "sample/LoadedPlayer.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Bubble.h"
#include "server/sea/Battle.h"
#include "stage/Block.h"
#include "stage/Witness.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr int ada = 60001;
constexpr int otto = 60002; // an officer who has a combination with Ada
constexpr int adasChips = 61001;
constexpr int ottosChips = 61002;

std::vector<std::string> shows;

// Takes the place of the award show, and notes what it would have shown.
class ShowWitness : public Object, public Openable {
public:
    void open(Object* parameter) override
    {
        // A note is made of the type, the number of entries and the sid: "11:3:1" is a show of
        // type 11 with three entries for box 1.
        const auto* award = as<OfficerAward>(parameter);
        shows.push_back(std::to_string(award->type) + ":" + std::to_string(award->officers.size()) + ":" + std::to_string(award->sid));
    }
};
Delegating<ShowWitness> show("OfficerShowAwardScene");

class OfficerSystemTest : public LoadedPlayer {
protected:
    OfficerSystemTest()
    {
        load();
        // The list is global and would otherwise still hold the shows of the test before.
        shows.clear();
        Global::globalListenerList->addListener(witness.get());
    }
    // The prompts belong to a single shared instance, so they would stay for the next test.
    ~OfficerSystemTest() override { PromptManager::instance()->clear(); }

    static OfficerSystem& officers() { return OfficerSystem::instance(); }

    // Writes an officer without super chips.
    static Block& officer(Block& block, int id, int sid, int rank, int level, int exp = 0)
    {
        // The closing 0 is the number of super chips. Returning the block lets calls be nested or
        // continued with further fields.
        return block.i(id, sid, rank, level, exp).b(0);
    }
    static void push(Block& block)
    {
        OfficerPort().transmit(*make<ScriptedServer>(), block.buffer);
        // A byte left over means that the port has misjudged the length of some entry, even if all
        // values checked later happen to be right.
        EXPECT_EQ(block.buffer.length(), 0);
    }
    // Sends the officers' state with these lists. Boxes 1 and 2 are in it, box 1 has been opened once.
    static void pushState(Block& officersAndPlaces, Block& chips)
    {
        Block block;
        // The 2 announces two boxes, each with its sid and the times it has been opened.
        block.b(63).i(500).l(7000).b(2).s(1).b(1).s(2).b(0).i(0, 0, 0);
        // The parts are copied as they are, so each must begin with its own count, even when it is
        // 0.
        for (Block* part : { &officersAndPlaces, &chips })
            block.buffer.write(part->buffer.getArray(), part->buffer.top());
        block.b(1).s(101).i(60); // a book that is being read
        block.i(3, 1).s(1); // officers add 3 ships and have one combination: that of Ada and Otto
        block.s(205).b(0, 1).i(0).s(0).b(0); // step of the tutorial, and an empty shop
        block.b(2, 1).s(7).b(3).s(1, ada).b(0); // 3 stars for duel 7, and the field guide with Ada
        push(block);
    }
    // Puts Ada and Otto into the fleet, leaves a second Ada ashore, and adds 30 chips of Ada.
    static void recruit()
    {
        Block people, chips;
        people.i(3);
        // The innermost call writes first, so the officers follow as 11, 12 and 13, which fits the
        // count of 3. Then come two places: officer 11 stands in place 1 and officer 12 in place
        // 4.
        officer(officer(officer(people, 11, ada, 2, 20, 5), 12, otto, 1, 30), 13, ada, 1, 1).s(2).i(11).s(1).i(12).s(4);
        chips.s(1).i(adasChips, 30);
        pushState(people, chips);
    }

    static void answer(int command, Block& reply, const Ref<OfficerHandler>& handler = make<OfficerHandler>())
    {
        // The handler reads from a copy, and that copy is the one that must be empty at the end.
        auto buffer = make<client::IoBuffer>(reply.buffer);
        client::ActionEvent event(client::ActionEvent::succeeded, make<Integer>(command), buffer);
        handler->action(event);
        EXPECT_EQ(buffer->length(), 0);
    }
    static std::vector<int> ids(const OfficerSystem::Officers& list)
    {
        std::vector<int> ids;
        for (const auto& entry : list)
            ids.push_back(entry->getTheId());
        return ids;
    }
    static bool isComboActive(int id) { return officers().getTheOfficerInfoWithId(id)->getTheComboSkillInfoArray().at(0).isActive; }
    static int chipsOf(int sid)
    {
        // There is no entry for a kind of which the player has no chips.
        const OfficerInfo* chips = officers().getTheOfficersArray(sid);
        return chips ? chips->getChipsNumber() : 0;
    }

    Ref<Witness> witness = make<Witness>();
};

} // namespace

TEST_F(OfficerSystemTest, WhoGrowsKeepsHisPlaceAndHisCombination)
{
    int troops = Global::player->getTroopTakeNum();
    recruit();
    EXPECT_THAT(witness->heard, HasSubstr("1541 "));
    // The 3 ships are those that pushState() writes as the officers' addition.
    EXPECT_EQ(Global::player->getTroopTakeNum(), troops + 3);
    // The plain pointer is kept on purpose: the comparison after the training shows that the
    // officer was updated in place and not replaced by a new object.
    OfficerInfo* her = officers().getTheOfficerInfoWithId(11);
    EXPECT_TRUE(isComboActive(11) && isComboActive(12));
    // The second Ada is of the right kind, but she isn't in the fleet, so the combination doesn't
    // count for her.
    EXPECT_FALSE(isComboActive(13));

    Block trained;
    // The reply tells the new pool of 400 and one officer. It says nothing about her place, which
    // the game has to keep by itself.
    officer(trained.i(400, 1), 11, ada, 2, 90, 0);
    answer(5, trained);
    EXPECT_EQ(officers().getTheOfficerInfoWithId(11), her);
    EXPECT_EQ(her->getLevel(), 90);
    EXPECT_EQ(her->getTheLocation(), 1);
    EXPECT_TRUE(isComboActive(11));
    EXPECT_TRUE(officers().getEquipIsOpen());
    EXPECT_EQ(officers().getCurExpInPool(), 400);

    // Empty lists change no officers or chips, but leave no officer in the fleet.
    Block nobody, none;
    pushState(nobody.i(0).s(0), none.s(0));
    EXPECT_FALSE(her->getIsInUse() || isComboActive(11));
    EXPECT_EQ(her->getTheLocation(), 0);
    EXPECT_EQ(officers().getTheOfficersArray().size(), 3u);
    EXPECT_EQ(chipsOf(adasChips), 30);
}

TEST_F(OfficerSystemTest, ChipsAddUpAndMakeAnOfficer)
{
    recruit();
    EXPECT_TRUE(officers().getIsFirstGetAdvanceSearch());
    Block one, ten;
    // A search for one must not use up the first search for ten, which is why the flag is checked
    // before and after.
    answer(2, one.s(1).i(adasChips, 2));
    EXPECT_TRUE(officers().getIsFirstGetAdvanceSearch());
    // Ten entries of the same kind with one chip each have to add up to 10, not overwrite one
    // another.
    ten.s(10);
    for (int i = 0; i < 10; ++i)
        ten.i(ottosChips, 1);
    answer(2, ten);
    EXPECT_FALSE(officers().getIsFirstGetAdvanceSearch());
    EXPECT_EQ(chipsOf(adasChips), 32);
    EXPECT_EQ(chipsOf(ottosChips), 10);

    Block summoned;
    // Summoning costs 30 chips, which the reply doesn't mention: 32 - 30 leaves 2.
    officer(summoned.i(1), 20, ada, 1, 1);
    answer(3, summoned);
    EXPECT_EQ(chipsOf(adasChips), 2);
    Block box;
    // Otto is in the box twice, with 3 and 5 chips, so his 10 become 18. The 2 at the end is the
    // new number of times that box 1 has been opened.
    answer(22, box.s(1).b(5).s(ottosChips).b(3).s(adasChips).b(4).s(ottosChips).b(5).b(2));
    EXPECT_EQ(chipsOf(ottosChips), 18);
    EXPECT_EQ(officers().getTimeofTheOfficerBoxSidsAndTimeArray(1), 2);
    // One show for each reply, in order: the single search, the search for ten, the summoning and
    // the box.
    EXPECT_THAT(shows, ElementsAre("3:1:0", "4:10:0", "1:1:0", "11:3:1"));
}

TEST_F(OfficerSystemTest, WhoIsUsedUpIsGone)
{
    recruit();
    Block promoted;
    // Behind the promoted officer stands the list of those used up for it, here just 13, the
    // second Ada. The game has to remove her itself.
    answer(6, officer(promoted.i(1), 11, ada, 3, 20, 5).i(1, 13));
    EXPECT_THAT(ids(officers().getTheOfficersArray()), testing::UnorderedElementsAre(11, 12));
    EXPECT_EQ(officers().getTheOfficerInfoWithId(11)->getRank(), 3);
}

TEST_F(OfficerSystemTest, UncountedSearchesHaveTheirUsualNumbers)
{
    Block counts;
    // The values 20000 and -1 can't be used as totals and are replaced by 20 and 2, while the
    // current counts 5 and 1 are kept.
    answer(14, counts.i(20000, 5, -1, 1));
    const OfficerSystem& system = officers();
    EXPECT_THAT((std::vector { system.getLowSearchTotalCount(), system.getLowSearchCurrentCount(), system.getHighSearchTotalCount(),
                    system.getHighSearchCurrentCount() }),
        ElementsAre(20, 5, 2, 1));
}

TEST_F(OfficerSystemTest, ListsBeginWithWhoIsUsedOrNeeded)
{
    Block people, chips;
    people.i(6);
    officer(people, 1, 60009, 1, 1); // an officer of quality 4
    officer(people, 2, 60003, 1, 30);
    officer(people, 3, 60004, 1, 31);
    officer(people, 4, 60030, 1, 1); // an officer of quality 1
    officer(people, 5, 60031, 1, 1, 5); // an officer who has been trained
    // Behind the last officer come the places: 2 in place 1 and 3 in place 2.
    officer(people, 6, 60101, 1, 1).s(2).i(2).s(1).i(3).s(2); // an awakened officer
    pushState(people, chips.s(3).i(61009, 39, 61030, 10, 61029, 9));
    // Those in the fleet lead, and there the level decides and not the place: 3 with level 31
    // stands before 2 with level 30. The awakened officer follows, then quality 4, and of the two
    // with quality 1 the trained one comes first.
    EXPECT_THAT(ids(officers().getTheOfficersArray()), ElementsAre(3, 2, 6, 1, 5, 4));
    // Only 4 and 1 are offered: 2 and 3 are in use, 5 has been trained and 6 is awakened. The
    // lowest quality comes first.
    EXPECT_THAT(ids(officers().getTheCandidateForDisbandOfficersArray()), ElementsAre(4, 1));
    // the first chips suffice for an officer
    EXPECT_THAT(ids(officers().getTheOfficerChipsArray()), ElementsAre(61030, 61009, 61029));
    // A promotion uses up untrained officers only, so 60030 offers one card, while the 5 points of
    // experience keep 60031 from being used.
    EXPECT_EQ(officers().getTheNumberOfCardsAvailableForPromotingTheOfficerRankWithOfficerSid(60030), 1);
    EXPECT_EQ(officers().getTheNumberOfCardsAvailableForPromotingTheOfficerRankWithOfficerSid(60031), 0);
}

TEST_F(OfficerSystemTest, AnUnknownFormationDoesNotHideTheRest)
{
    Block news;
    news.b(113, 3);
    // Four members are announced for formation 1, but the last has the sid 1 and isn't kept, which
    // leaves three.
    news.s(1).b(2).i(15).b(2, 4).s(60029).b(1).s(60030).b(2).s(60031).b(0).s(1).b(1);
    // The static data doesn't know this formation.
    news.s(999).b(1).i(0).b(1, 1).s(60001).b(1);
    // Comes out right only if the unknown formation before it was read in full and then dropped.
    news.s(2).b(0).i(0).b(1, 0);
    // Taken before the push, because other bonuses may already count towards this percentage.
    int before = Global::player->getAttrAdjustment()->getPercent(205);
    push(news);
    EXPECT_EQ(officers().getTheOfficerFormationArray().size(), 6u);
    const OfficerFormation& first = *officers().getOfficerFormationByOrder(1);
    EXPECT_EQ(first.getFormationConstituteArray().size(), 3u);
    EXPECT_TRUE(first.getFormationConstituteArray()[1]->getIsActivate());
    EXPECT_EQ(first.getFormationConstituteArray()[1]->getThePositionX(), 420);
    EXPECT_EQ(Global::player->getAttrAdjustment()->getPercent(205), before + 2);
    EXPECT_EQ(officers().getOfficerFormationState(), OfficerFormation::CanActivate);
    EXPECT_TRUE(Global::player->isShowBubble(Bubble::officers, OfficerBubble::Formations));
}

TEST_F(OfficerSystemTest, OfficersGrowByLevelAndRank)
{
    auto her = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(ada, 3, 11);
    const OfficerInfo& kind = *OfficerFactory::instance()->getSample<OfficerInfo>(ada);
    // An officer of quality 3 adds 6 % of attack, and 0.24 % more for each level above 1. Rank 2 counts as one more level, rank 3 as three.
    EXPECT_FLOAT_EQ(her->getTheBasicAttributeInfoArray().at(0).value, 6 + 0.24F * (10 + 3));
    EXPECT_EQ(her->getMaxRank(), kind.getMaxRank());
    // At the highest rank and level nothing is left to reach, which is told by -1.
    EXPECT_EQ(OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(ada, 10, 100)->getExpForLevelUp(), -1);
    // Rank 3 with level 1 and no experience gives 0, so the total leaves out what the promotions
    // have cost.
    auto pupil = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(ada, 3, 1);
    EXPECT_EQ(OfficerSystem::getOfficerTotalFeat(*pupil), 0);
    pupil->setLevel(3);
    pupil->setCurExp(7);
    // The way to level 2 takes 40 points and the way to level 3 another 130. With the 7 already
    // collected that makes 177.
    EXPECT_EQ(OfficerSystem::getOfficerTotalFeat(*pupil), 40 + 130 + 7);

    Block record; // an officer with two super chips: one raises attack, the static data doesn't know the other
    auto strong = OfficerInfo::bytesReadOfficerInfo(&record.i(7, ada, 1, 95, 3).b(2).s(1002, 999).buffer);
    // The unknown chip 999 is left out, but the officer and his other chip remain.
    EXPECT_EQ(strong->getEquipInfoArray().size(), 1u);
    OfficerInfo::Attribute attack = strong->getTheAllAttributeAdditionArray().at(0);
    // Rank 1 adds no levels, so there are 94 steps above level 1: 6 + 22.56, and 3 more from the
    // chip, make 31.56.
    EXPECT_FLOAT_EQ(attack.value, 6 + 0.24F * 94 + 3);
    EXPECT_TRUE(attack.isEquipAddAttraibute);
    EXPECT_EQ(strong->getEquipByIndex(1)->getTheType(), OfficerEquipInfo::Implanted); // the player can't pay for the next level
    EXPECT_EQ(strong->getEquipByIndex(1)->getComposeAndIntensifyNeededArray().size(), 3u);
}

TEST_F(OfficerSystemTest, BattlesTellTheOfficersOfBothSides)
{
    // Empties the officers' state, so that the one added next is the only attacker to be found in
    // the report.
    state.part<practice::OfficersState>() = {};
    state.part<practice::OfficersState>().add(60109, 7, 92).location = 2;
    practice::BattleSide own = practice::BattleSide::of(state, { { 10001, 50, 0 } });
    client::IoBuffer buffer;
    // The pirates have no officers. Their array must still be there with size 0, which the check
    // further down relies on.
    practice::Battle(own, { "Pirates", 1, { { { 0, 10001, 50 } } } }, 1).write(buffer, 1);
    auto info = make<Dictionary>();
    FightReader::Events events;
    FightReader::bytesReadTotalCommonBattleData(&buffer, *info, events);
    EXPECT_EQ(buffer.length(), 0);
    const auto& attackers = *info->get<Array>("attackerOfficerInfoArray");
    ASSERT_EQ(attackers.size(), 1u);
    const auto& officer = *attackers.at<OfficerInfo>(0);
    EXPECT_EQ(officer.getTheSid(), 60109);
    EXPECT_EQ(officer.getTheLocation(), 2);
    EXPECT_EQ(officer.getEquipInfoArray().size(), 6u);
    EXPECT_EQ(info->get<Array>("defenderOfficerInfoArray")->size(), 0u);
    // Searches by the type of the event, which the projection takes from each entry. The result
    // has to be compared with the end before it is used.
    auto cutIn = std::ranges::find(events, FightEvent::OFFICER_SKILL, [](const auto& event) { return event->getType(); });
    ASSERT_NE(cutIn, events.end());
    EXPECT_EQ((*cutIn)->getSkillSid(), 5109);
}
