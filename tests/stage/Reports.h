#pragma once

#include "game/mail/Email.h"
#include "game/spy/spyFightManager.h"
#include "server/sea/Battle.h"

#include <initializer_list>

// The reports that the server tells of battles between Captain Practice and Red Anna, as the game has read them

engine::Ref<Email> defenceMail(); // she has attacked his port
engine::Ref<Email> scoutMail();
engine::Ref<Email> returnMail();
engine::Ref<Email> arenaMail();
engine::Ref<Email> crossServerMail();

// A duel between the player's first spy and a stranger's
engine::Ref<spyFightManager> spyReport(unsigned seed);

// A fleet with so many ships of each kind
practice::BattleSide::Fleet fleetOf(std::initializer_list<int> sids, int count);
