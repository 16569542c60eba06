#include "sample/role/BookMark.h"
#include "client/IoBuffer.h"

#include <algorithm>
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

// What the server and the members of an alliance do with each record.
std::string appliedTo(BookMark::List list, client::IoBuffer& changes, int count)
{
    for (; count > 0; --count) {
        int cell = changes.readInt();
        auto found = std::ranges::find(list, cell, [](const Ref<BookMark>& one) { return one->getIndex(); });
        Ref<BookMark> bookMark = *found;
        bool isMoved = changes.readBoolean();
        if (isMoved) {
            list.erase(found);
            list.insert(list.begin() + changes.readByte(), bookMark);
        }
        int operation = changes.readByte();
        if (operation == 1)
            std::erase(list, bookMark);
        if (operation == 2 || operation == 3)
            bookMark->setTempName(changes.readUtf());
        if (operation == 2 || operation == 4)
            bookMark->revertTempType(changes.readByte() ^ bookMark->getTempType());
    }
    EXPECT_EQ(changes.length(), 0);
    return textOf(list);
}

} // namespace

TEST(BookMarkTest, ChangesLeadToTheSameListElsewhere)
{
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
        client::IoBuffer changes;
        int count = BookMark::writeChanges(list, changes);
        EXPECT_EQ(appliedTo(listOf(6), changes, count), textOf(list)) << "round " << round;
    }
}

TEST(BookMarkTest, WhatIsAsBeforeIsntSent)
{
    BookMark::List list = listOf(4);
    Ref<BookMark> moved = list[1];
    EXPECT_TRUE(BookMark::sortBookMarkLocation(list, moved.get(), 0, true));
    EXPECT_TRUE(BookMark::sortBookMarkLocation(list, moved.get(), 0, false));
    moved->revertTempType(BookMark::Friendly);
    moved->revertTempType(BookMark::Friendly);
    client::IoBuffer changes;
    EXPECT_EQ(BookMark::writeChanges(list, changes), 0);
}
