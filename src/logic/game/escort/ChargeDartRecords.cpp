/*
 * Builds the convoy records from the bytes of the server's messages. The bytes carry no field
 * names, so the order and width of the reads are the format itself: a read that is moved, dropped
 * or widened shifts everything behind it. Larger records contain smaller ones, as a result reads
 * its awards first and then its losses one by one.
 */
#include "game/escort/ChargeDartRecords.h"

#include "client/IoBuffer.h"

using namespace engine;
using client::IoBuffer;

Ref<ChargeDartMan> ChargeDartMan::bytesRead(IoBuffer& buffer)
{
    auto man = make<ChargeDartMan>();
    man->name = buffer.readUtf();
    man->playerId = buffer.readInt();
    man->type = buffer.readUnsignedByte();
    man->isHigh = buffer.readBoolean();
    return man;
}

Ref<ChargeDartLoss> ChargeDartLoss::bytesRead(IoBuffer& buffer)
{
    auto loss = make<ChargeDartLoss>();
    loss->name = buffer.readUtf();
    loss->mailId = buffer.readInt();
    return loss;
}

Ref<ChargeDartGoods> ChargeDartGoods::bytesRead(IoBuffer& buffer)
{
    auto goods = make<ChargeDartGoods>();
    goods->type = buffer.readUnsignedByte();
    goods->awards = AwardObj::bytesReadAwards(&buffer);
    return goods;
}

Ref<ChargeDartTargetInfo> ChargeDartTargetInfo::bytesRead(IoBuffer& buffer)
{
    auto info = make<ChargeDartTargetInfo>();
    info->playerId = buffer.readInt();
    PlayerCard& card = info->card;
    card.name = buffer.readUtf();
    card.alliance = buffer.readUtf();
    card.level = buffer.readUnsignedByte();
    card.power = buffer.readInt();
    // Four single bytes in the order of this list: plundered, mostPlunders, marker, rank. Sorting
    // the list differently would swap the values without any error.
    for (int* value : { &info->plundered, &info->mostPlunders, &info->marker, &card.rank })
        *value = buffer.readUnsignedByte();
    for (int* value : { &card.prosperity, &card.mostProsperity, &card.headSid, &card.frameSid })
        *value = buffer.readInt();
    buffer.readUnsignedByte(); // skips a value that the game doesn't need
    info->awards = AwardObj::bytesReadAwards(&buffer);
    if (buffer.length() > 0) // not every server sends the player's title
        card.titleSid = buffer.readUnsignedShort();
    return info;
}

Ref<ChargeDartResult> ChargeDartResult::bytesRead(IoBuffer& buffer)
{
    constexpr int smallestLoss = 5;
    auto result = make<ChargeDartResult>();
    result->awards = AwardObj::bytesReadAwards(&buffer);
    // The count is read and limited once, before the first loss is read. With a count of 0 the
    // list stays empty.
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), smallestLoss); i > 0; --i)
        result->losses.push_back(ChargeDartLoss::bytesRead(buffer));
    return result;
}
