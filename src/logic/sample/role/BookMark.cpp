/*
 * Reads bookmarks, keeps the player's unsaved edits beside the saved values, and exchanges the
 * differences as records. The temporary name, type and place and the delete mark hold the edits;
 * m_location keeps the place from before them, so writeChanges can compare the two orders.
 * writeChanges and readChanges must agree on the layout of a record and on applying records one
 * after the other. Reading a list or applying records ends with new numbers for the places, which
 * drops moves that aren't saved.
 */
#include "sample/role/BookMark.h"

#include "client/IoBuffer.h"
#include "common/SocialTerms.h"

#include <algorithm>

using namespace engine;
using enum BookmarkChange::Operation;

// The temporary values start equal to the saved ones, so a bookmark just read counts as unchanged.
Ref<BookMark> BookMark::BytesReadBookMark(client::IoBuffer* buffer)
{
    auto bookMark = make<BookMark>();
    bookMark->m_index = buffer->readInt();
    bookMark->m_name = buffer->readUtf();
    bookMark->m_type = buffer->readUnsignedByte();
    bookMark->updateTempDate();
    return bookMark;
}

void BookMark::readList(List& list, client::IoBuffer* buffer)
{
    list.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 6); i > 0; --i)
        list.push_back(BytesReadBookMark(buffer));
    // The message holds no places: the order in which the bookmarks arrive is their order in the
    // list.
    resetBookMarkArrayByTempLocation(list);
}

void BookMark::updateTempDate()
{
    m_tempName = m_name;
    m_tempType = m_type;
}

// Leaves the moved place and the delete mark alone; only name and type are taken over.
void BookMark::updateFormalDate()
{
    m_name = m_tempName;
    m_type = m_tempType;
}

// Works on the temporary type alone, so the saved one stays until updateFormalDate. With flag 4,
// type 5 becomes 1 and the result is false; a second call makes it 5 again and gives true.
bool BookMark::revertTempType(int flag)
{
    m_tempType ^= flag;
    return (m_tempType & flag) != 0;
}

// Makes the present order the saved one: places count from 0 without gaps, and no bookmark counts
// as moved.
void BookMark::resetBookMarkArrayByTempLocation(List& list)
{
    int place = 0;
    for (const Ref<BookMark>& bookMark : list) {
        bookMark->m_location = place++;
        bookMark->m_tempLocation = -1;
    }
}

// Goes back to the order by m_location, which undoes moves made with sortBookMarkLocation, as
// these leave m_location alone.
void BookMark::resortBookMarkArrayByLocation(List& list)
{
    std::ranges::stable_sort(list, {}, [](const Ref<BookMark>& bookMark) { return bookMark->m_location; });
    resetBookMarkArrayByTempLocation(list);
}

// Finds the bookmark by its index, not by its address, so a copy of it will do. Where the result
// is false, the list is unchanged.
bool BookMark::sortBookMarkLocation(List& list, BookMark* bookMark, int mask, bool up)
{
    auto moved = std::ranges::find(list, bookMark->m_index, [](const Ref<BookMark>& other) { return other->m_index; });
    if (moved == list.end())
        return false;
    // The filter looks at the temporary type, so a flag that the player has just switched counts
    // already. Deleted bookmarks are passed over without counting as a step.
    auto canBePassed = [mask](const Ref<BookMark>& other) { return !other->m_isDelete && (mask == 0 || (other->m_tempType & mask) != 0); };
    auto neighbour = moved;
    if (up) {
        // The reverse search begins with the element just before the moved one and gives the
        // nearest match above it.
        auto found = std::find_if(std::make_reverse_iterator(moved), list.rend(), canBePassed);
        if (found == list.rend())
            return false;
        // The base of a reverse iterator points one element behind the one it stands for, hence
        // the step back.
        neighbour = found.base() - 1;
        // Only the moved bookmark jumps; those between keep their order. If B is hidden in A, B,
        // C, then C moves up past A, which gives C, A, B.
        std::rotate(neighbour, moved, moved + 1);
    } else {
        neighbour = std::find_if(moved + 1, list.end(), canBePassed);
        if (neighbour == list.end())
            return false;
        std::rotate(moved, moved + 1, neighbour + 1);
    }
    // The rotation swaps elements but leaves both iterators valid, so they still give the old and
    // the new place.
    const int from = static_cast<int>(moved - list.begin()), to = static_cast<int>(neighbour - list.begin());
    // The bookmark has also passed those that the filter hides: each of them stands one place further up or down now.
    for (const Ref<BookMark>& other : list)
        if (other->m_tempLocation >= std::min(from, to) && other->m_tempLocation <= std::max(from, to))
            other->m_tempLocation += up ? 1 : -1;
    (*neighbour)->m_tempLocation = to;
    return true;
}

// Puts each bookmark for which setTempLocation has set another place there.
void BookMark::takeTempLocations(List& list)
{
    // Bookmarks without a set place, or already standing at it, form the base list; the others are
    // taken out and put in again.
    List ordered, misplaced;
    for (const Ref<BookMark>& bookMark : list) {
        const auto place = static_cast<int>(ordered.size() + misplaced.size());
        const bool isInPlace = bookMark->m_tempLocation == -1 || bookMark->m_tempLocation == place;
        (isInPlace ? ordered : misplaced).push_back(bookMark);
    }
    // Inserting from the lowest place up means that a later insertion doesn't push an earlier one
    // away, unless both want the same place. In A, B, C with C set to 0, the base is A, B and the
    // result C, A, B.
    std::ranges::stable_sort(misplaced, {}, &BookMark::m_tempLocation);
    for (const Ref<BookMark>& bookMark : misplaced)
        ordered.insert(ordered.begin() + std::clamp(bookMark->m_tempLocation, 0, static_cast<int>(ordered.size())), bookMark);
    // A place beyond the end was clamped, and equal places pushed each other on, so the set places
    // are corrected to the real ones.
    for (std::size_t place = 0; place < ordered.size(); ++place)
        if (ordered[place]->m_tempLocation != -1)
            ordered[place]->m_tempLocation = static_cast<int>(place);
    list = std::move(ordered);
}

// One record: index, whether a place follows, the place, the operation, then name and type as far
// as the operation needs them. Deletion goes before any other change. None still makes sense with
// a place, for a bookmark that was only moved.
void BookMark::writeChange(client::IoBuffer& buffer, int newPlace) const
{
    const BookmarkChange::Operation operation = m_isDelete ? Delete
        : !checkName() && !checkType()                     ? Change
        : !checkName()                                     ? Rename
        : !checkType()                                     ? SetType
                                                           : None;
    buffer.writeInt(m_index);
    buffer.writeBoolean(newPlace >= 0);
    if (newPlace >= 0)
        buffer.writeByte(newPlace);
    buffer.writeByte(operation);
    if (operation == Change || operation == Rename)
        buffer.writeUtf(m_tempName);
    if (operation == Change || operation == SetType)
        buffer.writeByte(m_tempType);
}

// Writes the deleted bookmarks first, since the places of the others count without them. Then each bookmark between the first and the last
// that have moved gets its new place, so that it comes to stand behind those before it.
int BookMark::writeChanges(List& list, client::IoBuffer& buffer)
{
    takeTempLocations(list);
    int count = 0;
    List kept;
    for (const Ref<BookMark>& bookMark : list) {
        if (bookMark->m_isDelete)
            bookMark->writeChange(buffer, -1), ++count;
        else
            kept.push_back(bookMark);
    }
    // The order before the moves, without the deleted bookmarks, which is what the reader has once
    // it has applied the deletions.
    List before = kept;
    std::ranges::stable_sort(before, {}, [](const Ref<BookMark>& bookMark) { return bookMark->m_location; });
    // Only the range from the first to the last difference needs places. If A, B, C, D became A,
    // C, B, D, first is 1 and last is 3, so C gets 1 and B gets 2.
    auto first = static_cast<std::size_t>(std::ranges::mismatch(kept, before).in1 - kept.begin());
    std::size_t last = kept.size();
    while (last > first && kept[last - 1] == before[last - 1])
        --last;
    // Places must go out in rising order: the reader takes each bookmark out and inserts it behind
    // those that are already right.
    for (std::size_t place = 0; place < kept.size(); ++place) {
        bool isMoved = place >= first && place < last;
        if (!isMoved && kept[place]->checkName() && kept[place]->checkType())
            continue;
        kept[place]->writeChange(buffer, isMoved ? static_cast<int>(place) : -1);
        ++count;
    }
    return count;
}

void BookMark::readChanges(List& list, client::IoBuffer* buffer, int count)
{
    for (; count > 0 && !buffer->hasFailed(); --count) {
        int cell = buffer->readInt();
        int place = buffer->readBoolean() ? buffer->readUnsignedByte() : -1;
        // The operation decides which fields follow, so the whole record is read before an unknown
        // index is skipped; otherwise the next record would start at the wrong byte.
        int operation = buffer->readUnsignedByte();
        std::string name = operation == Change || operation == Rename ? buffer->readUtf() : "";
        int type = operation == Change || operation == SetType ? buffer->readUnsignedByte() : 0;
        auto found = std::ranges::find(list, cell, &BookMark::m_index);
        if (found == list.end())
            continue;
        // This reference keeps the bookmark alive while it is out of the list.
        Ref<BookMark> bookMark = *found;
        if (operation == Delete || place >= 0)
            list.erase(found);
        if (operation == Delete)
            continue;
        if (place >= 0)
            list.insert(list.begin() + std::min(place, static_cast<int>(list.size())), bookMark);
        // A name or type that the player has chosen, but not saved yet, stays as it is.
        const bool keepsName = !bookMark->checkName(), keepsType = !bookMark->checkType();
        if (operation == Change || operation == Rename)
            bookMark->m_name = name;
        if (operation == Change || operation == SetType)
            bookMark->m_type = type;
        if (!keepsName)
            bookMark->m_tempName = bookMark->m_name;
        if (!keepsType)
            bookMark->m_tempType = bookMark->m_type;
    }
    resetBookMarkArrayByTempLocation(list);
}
