#pragma once

#include "game/mail/Email.h"
#include "sample/role/PlayerPart.h"

// What the player had written when he closed the form without sending it. The form shows it again when he next writes
// to the same receiver.
class UnsentLetter : public PlayerPart {
public:
    static UnsentLetter& instance() { return ofPlayer<UnsentLetter>(); }
    void takeOver(const PlayerPart& before) override { letter = static_cast<const UnsentLetter&>(before).letter; }
    // Drops the letter if it is the one that has just been sent: the player may have closed the form before the answer came.
    void noteSent(const Email& sent)
    {
        if (letter && letter->getReceiver() == sent.getReceiver() && letter->getContent() == sent.getContent())
            letter = nullptr;
    }

    engine::Ref<Email> letter;
};
