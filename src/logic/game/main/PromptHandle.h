#pragma once

#include "client/ChangeListener.h"

// Tells the player of what happens, whatever screen is open.
class PromptHandle : public engine::Object, public client::ChangeListener {
public:
    static constexpr int eventFleetAttacks = 1114;
    static constexpr int eventFleetTurnsBack = 1115;
    static constexpr int eventFleetSails = 1116; // fired with changeI and the target's cell
    static constexpr int eventPromoted = 1117;
    static constexpr int eventTaskRewarded = 1118; // fired with changeO and the task
    static constexpr int eventDonated = 1159; // fired with changeO and a Shared<Donate>, or with changeOO, honour and experience

    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int cell) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    void changeOO(engine::Object* source, int code, engine::Object* first, engine::Object* second) override;
};
