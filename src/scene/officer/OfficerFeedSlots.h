#pragma once

#include "game/officer/OfficerSystem.h"
#include "scene/GameScreen.h"

#include <array>
#include <functional>

// Six slots for officers whom the player can do without: they leave him for good, and something gains by it. A tap fills a
// slot out of a list, or empties it again.
class OfficerFeedSlots : public GameScreen<engine::Node> {
public:
    using Ids = std::vector<int>;

    // Called with each change of who is in them
    static engine::Ref<OfficerFeedSlots> create(std::function<void()> changed)
    {
        return engine::createNode<OfficerFeedSlots>(std::move(changed));
    }
    using Node::init;
    bool init(std::function<void()> changed);

    Ids getIds() const;
    OfficerSystem::Officers getOfficers() const;
    void fill(const Ids& ids); // from the first slot on
    void autoAddOfficer(); // those whom he misses least; tells where nobody is left

    // What is asked before they leave, and the key of a warning for good ones
    struct Question {
        std::string title;
        std::string text;
        const char* warning;
    };
    // Without anybody it only says so.
    void ask(const Question& question, std::function<void(const Ids& ids)> confirmed) const;

    void change(engine::Object* source, int code) override;

private:
    void tapSlot(std::size_t slot);
    void flush();

    std::array<int, 6> m_slots {}; // ids; 0: free
    std::function<void()> m_changed;
};
