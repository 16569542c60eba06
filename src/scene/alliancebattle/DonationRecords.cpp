/*
 * Fills a paged table with donations, one line of text and a time for each; FightPages fetches the
 * pages and createInfoNode builds the rows.
 */
#include "scene/alliancebattle/DonationRecords.h"

#include "common/Requests.h"
#include "game/alliancebattle/ShipDonation.h"
#include "sample/Factories.h"
#include "sample/prop/Prop.h"
#include "scene/alliance/EventRow.h"

using namespace engine;

bool DonationRecords::init(Size size)
{
    static const Question question { { noEvent, nullptr, readAll<DonateEventInfoItem>, "there_no_donate_ships_info" },
        AllianceBattleRequest::GetGifts };
    // No columns are needed, as each row is a single event text.
    return FightPages::init(size, question, {});
}

Ref<Node> DonationRecords::createInfoNode(Object* item)
{
    auto* donation = as<DonateEventInfoItem>(item);
    const auto* ship = PropFactory::instance()->getSample<Prop>(donation->sid);
    // If the ship has no sample, its kind stays empty and the row is still built.
    std::string kind = ship ? Global::translate(ship->getName()) : "";
    return createEventRow(Global::translate("alliance_donate_event_tip", donation->name, kind, donation->num), donation->time);
}
