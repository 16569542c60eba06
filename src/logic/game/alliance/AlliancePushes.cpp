/*
 * Maps news from the player's own port to changes of his alliance. Each entry is wrapped in
 * toAlliance, which supplies the alliance, and the fight entries also in toFight, which hands the
 * buffer to one replace method of AllianceFight. The handlers are template arguments, so each
 * entry is a plain function.
 */
#include "game/alliance/AlliancePushes.h"

#include "client/IoBuffer.h"
#include "common/Pushes.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceBoxes.h"

using client::IoBuffer;

namespace {

// Ignores a push that comes after the player has left his alliance.
template <void (*read)(Alliance& alliance, IoBuffer& buffer)> void toAlliance(Player&, IoBuffer& buffer)
{
    // The reference lasts until read returns, so the alliance outlives whatever its handler sets
    // off.
    if (engine::Ref<Alliance> alliance(Alliance::own()); alliance)
        read(*alliance, buffer);
}

template <void (AllianceFight::*replace)(IoBuffer* buffer)> void toFight(Alliance& alliance, IoBuffer& buffer)
{
    (alliance.getFight().*replace)(&buffer);
}

void rename(Alliance& alliance, IoBuffer& buffer)
{
    // The name is read and set inside the callback, which captures locals by reference and so is
    // valid only during this call.
    AllianceBoxes::instance().followNewName([&] { alliance.setName(buffer.readUtf()); });
}

void renameMember(Alliance& alliance, IoBuffer& buffer)
{
    // Read first, on its own, because the order of arguments is not fixed.
    int id = buffer.readInt();
    alliance.renameMember(id, buffer.readUtf());
}

void changeBanner(Alliance& alliance, IoBuffer& buffer)
{
    AllianceBanner banner;
    banner.bytesRead(&buffer);
    alliance.setBanner(banner);
}

} // namespace

const ForePort::Pushes alliancePushes {
    { NewsPush::HolderOfIsland, toAlliance<toFight<&AllianceFight::replaceIsland>> },
    { NewsPush::AllianceShips, toAlliance<toFight<&AllianceFight::replaceShips>> },
    { NewsPush::AllianceYards, toAlliance<toFight<&AllianceFight::replaceOrders>> },
    { NewsPush::AllianceStrength, toAlliance<toFight<&AllianceFight::replaceFightBuffer>> },
    { NewsPush::AllianceName, toAlliance<rename> },
    { NewsPush::MemberName, toAlliance<renameMember> },
    { NewsPush::AllianceBanner, toAlliance<changeBanner> },
};
