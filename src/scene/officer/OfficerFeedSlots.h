#pragma once

#include "game/officer/OfficerSystem.h"
#include "scene/GameScreen.h"

#include <array>
#include <functional>

// Six slots for officers whom the player gives away, for merits or to improve a formation. A tap on a free slot opens a list of
// officers to choose from, a tap on a filled slot empties it.
class OfficerFeedSlots : public GameScreen<engine::Node> {
public:
    using Ids = std::vector<int>;

    // The function is called whenever an officer enters or leaves a slot.
    static engine::Ref<OfficerFeedSlots> create(std::function<void()> changed)
    {
        return engine::createNode<OfficerFeedSlots>(std::move(changed));
    }
    using Node::init;
    bool init(std::function<void()> changed);

    Ids getIds() const;
    OfficerSystem::Officers getOfficers() const;
    void fill(const Ids& ids); // puts these officers into the first slots and empties the others
    // fills the slots with the officers of the lowest quality and rank, or tells the player that there are none
    void autoAddOfficer();

    // The question before the officers leave, with the key of a warning if good officers are among them
    struct Question {
        std::string title;
        std::string text;
        const char* warning;
    };
    // Asks the player before the officers in the slots leave. If the slots are empty, a toast says so.
    void ask(const Question& question, std::function<void(const Ids& ids)> confirmed) const;

    void change(engine::Object* source, int code) override;

private:
    void tapSlot(std::size_t slot);
    void flush();

    std::array<int, 6> m_slots {}; // ids of the officers; 0 for a free slot
    std::function<void()> m_changed;
};
