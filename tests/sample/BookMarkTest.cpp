/*
 * Edits lists of bookmarks, writes the edits as changes and applies them to other lists, to show
 * that both sides end up equal. listOf gives equal lists that share no bookmark, writeChanges
 * fills a buffer and returns a count, and appliedTo needs that same count to read the buffer to
 * its end. textOf then turns a list into text that can be compared.
 */
#include "sample/role/BookMark.h"
#include "client/IoBuffer.h"

#include <array>
#include <random>

using engine::make;
using engine::Ref;

namespace {

BookMark::List listOf(int count)
{
    BookMark::List list;
    for (int cell = 0; cell < count; ++cell) {
        list.push_back(make<BookMark>());
        list.back()->setIndex(cell);
        list.back()->setName(std::to_string(cell));
        list.back()->updateTempDate();
    }
    BookMark::resetBookMarkArrayByTempLocation(list);
    return list;
}

std::string textOf(const BookMark::List& list)
{
    std::string text;
    for (const Ref<BookMark>& bookMark : list)
        if (!bookMark->getIsDelete())
            text += bookMark->getTempName() + ":" + std::to_string(bookMark->getTempType()) + " ";
    return text;
}

// The list that the members of an alliance get when they apply these changes.
std::string appliedTo(BookMark::List list, client::IoBuffer& changes, int count)
{
    BookMark::readChanges(list, &changes, count);
    EXPECT_EQ(changes.length(), 0);
    return textOf(list);
}

} // namespace

TEST(BookMarkTest, ChangesLeadToTheSameListElsewhere)
{
    // The seed is fixed, so a round that fails can be repeated with the same edits.
    std::mt19937 random(7);
    for (int round = 0; round < 300; ++round) {
        BookMark::List list = listOf(6);
        for (auto edits = random() % 12; edits > 0; --edits) {
            Ref<BookMark> bookMark = list[random() % list.size()];
            switch (random() % 4) {
            case 0:
                bookMark->setTempName("renamed");
                break;
            case 1:
                bookMark->revertTempType(BookMark::Hostile);
                break;
            case 2:
                bookMark->setIsDelete(random() % 3 == 0);
                break;
            default:
                BookMark::sortBookMarkLocation(list, bookMark.get(), random() % 2 ? BookMark::Hostile : 0, random() % 2);
            }
        }
        // Taken before writeChanges, because that call may put the list itself into a new order,
        // as the next test shows.
        const std::string wanted = textOf(list);
        client::IoBuffer changes;
        int count = BookMark::writeChanges(list, changes);
        EXPECT_EQ(appliedTo(listOf(6), changes, count), wanted) << "round " << round;
    }
}

TEST(BookMarkTest, PlacesThatAreSetAreSentWithThePlayersOrder)
{
    BookMark::List list = listOf(5);
    BookMark::sortBookMarkLocation(list, list[4].get(), 0, true);
    ASSERT_EQ(textOf(list), "0:0 1:0 2:0 4:0 3:0 ");
    list[0]->setTempLocation(2);
    // Place 99 is beyond the list and counts as its end. The bookmarks 2, 4 and 3 keep their order
    // around the places that are set: 2, 4, then 0 at place 2, then 3, and 1 last.
    list[1]->setTempLocation(99);
    client::IoBuffer changes;
    const int count = BookMark::writeChanges(list, changes);
    EXPECT_EQ(appliedTo(listOf(5), changes, count), "2:0 4:0 0:0 3:0 1:0 ");
    EXPECT_EQ(textOf(list), "2:0 4:0 0:0 3:0 1:0 ") << "the player sees what the server has";
}

TEST(BookMarkTest, WhatOthersChangeTakesNothingThatThePlayerHasntSavedYet)
{
    BookMark::List theirs = listOf(3), own = listOf(3);
    theirs[0]->revertTempType(BookMark::Hostile);
    theirs[1]->setTempName("theirs");
    // Both sides change the same two bookmarks, but different properties of them. So the result
    // "own:2" has the own name and the others' type, Hostile.
    own[0]->setTempName("own");
    own[1]->revertTempType(BookMark::Friendly);
    client::IoBuffer changes;
    const int count = BookMark::writeChanges(theirs, changes);
    EXPECT_EQ(appliedTo(own, changes, count), "own:2 theirs:4 2:0 ");
}

TEST(BookMarkTest, WhatIsAsBeforeIsntSent)
{
    BookMark::List list = listOf(4);
    Ref<BookMark> moved = list[1];
    EXPECT_TRUE(BookMark::sortBookMarkLocation(list, moved.get(), 0, true));
    // Moving up and down again cancels out, and so does reverting to the same type twice. Nothing
    // is left to send.
    EXPECT_TRUE(BookMark::sortBookMarkLocation(list, moved.get(), 0, false));
    moved->revertTempType(BookMark::Friendly);
    moved->revertTempType(BookMark::Friendly);
    client::IoBuffer changes;
    EXPECT_EQ(BookMark::writeChanges(list, changes), 0);
}

TEST(BookMarkTest, PlacesBeyondTheListAndRemovalsHarmNoOther)
{
    BookMark::List list = listOf(4);
    client::IoBuffer changes;
    // Cell 1 goes to place 9 in a list of four and ends up last, cell 2 is removed, and cell 7
    // isn't in the list. Its change still has to be read in full, or the buffer wouldn't be empty
    // afterwards.
    for (auto [cell, place, operation] : { std::array { 1, 9, 5 }, { 2, 0, 1 }, { 7, 0, 1 } }) {
        changes.writeInt(cell);
        changes.writeBoolean(true);
        changes.writeByte(place);
        changes.writeByte(operation);
    }
    EXPECT_EQ(appliedTo(list, changes, 3), "0:0 3:0 1:0 ");
}
