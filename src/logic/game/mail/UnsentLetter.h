#pragma once

#include "game/mail/Email.h"
#include "sample/role/PlayerPart.h"

// What the player had written when he closed the form without sending it. The form shows it again when he next writes
// to the same receiver.
class UnsentLetter : public PlayerPart {
public:
    static UnsentLetter& instance() { return ofPlayer<UnsentLetter>(); }
    void takeOver(const PlayerPart& before) override { letter = static_cast<const UnsentLetter&>(before).letter; }

    engine::Ref<Email> letter;
};
