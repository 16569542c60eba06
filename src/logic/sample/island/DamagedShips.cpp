/*
 * Turns the server's records into list entries. One record can yield two entries with the same
 * sid, one for torpedoed ships and one for the others, so code that looks for a sid must expect
 * both. A full read replaces the list; an update replaces just the kinds it names.
 */
#include "sample/island/DamagedShips.h"

#include "client/IoBuffer.h"

using namespace engine;

namespace {

void add(DamagedShips::List& list, const DamagedShips::List& records)
{
    for (const Ref<DamageShip>& ship : records) {
        if (ship->getTorpedoNum() > 0) {
            // A record with 3 torpedoed ships and 5 others becomes an entry of 3 with the mark
            // set, then the record itself with 5.
            auto hit = make<DamageShip>();
            hit->setSid(ship->getSid());
            hit->setNum(ship->getTorpedoNum());
            hit->setIsTorpedo(true);
            list.push_back(hit);
        }
        // This is the plain count without the hours deducted, which is why update sets expired
        // records to 0 first.
        if (ship->getNum() > 0)
            list.push_back(ship);
    }
}

DamagedShips::List readRecords(client::IoBuffer* buffer)
{
    constexpr int recordSize = 18;
    DamagedShips::List records;
    for (int i = buffer->limitCount(buffer->readShort(), recordSize); i > 0; --i) {
        records.push_back(make<DamageShip>());
        records.back()->bytesRead(buffer);
    }
    return records;
}

} // namespace

void DamagedShips::read(List& list, client::IoBuffer* buffer)
{
    list.clear();
    add(list, readRecords(buffer));
}

int DamagedShips::update(List& list, client::IoBuffer* buffer)
{
    List records = readRecords(buffer);
    for (const Ref<DamageShip>& record : records) {
        // Drops both entries of this sid, torpedoed or not, since add puts the new ones in
        // afterwards.
        std::erase_if(list, [&](const Ref<DamageShip>& ship) { return ship->getSid() == record->getSid(); });
        if (record->getNum(0) <= 0) // too late to repair any, except those that torpedoes have hit: they are counted apart
            record->setNum(0);
    }
    add(list, records);
    // Counts records, not entries: a record that only removes ships counts too.
    return static_cast<int>(records.size());
}
