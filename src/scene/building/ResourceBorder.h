#pragma once

#include "decor/SliderAdapter.h"
#include "sample/Consumer.h"
#include "scene/GameScreen.h"

#include <vector>

// A table of what something costs and how much the player has. It disables the order button while anything is lacking.
class ResourceBorder : public GameScreen<engine::Node>, public SliderAdapterListener {
public:
    static constexpr int noSite = -1;
    // With `emptySite`, the table no longer changes once a building stands on that site, since its page is about to
    // close.
    static engine::Ref<ResourceBorder> create(const engine::Ref<engine::Object>& consumer, engine::MenuItem* button, int emptySite = noSite)
    {
        return engine::createNode<ResourceBorder>(consumer, button, emptySite);
    }
    using Node::init;
    bool init(const engine::Ref<engine::Object>& consumer, engine::MenuItem* button, int emptySite);
    // Whether the player has all that the technology's next level needs.
    static bool checkTechResearch(engine::Object& technology);
    // The costs in one line, without what the player has.
    static std::string describeCosts(engine::Object& consumer);
    // The text that says which level is too low, or else which resources the player lacks; empty if he lacks nothing.
    static std::string describeLack(engine::Object& consumer);

    void onEnter() override;

    // Shows the costs of so many pieces.
    void sliderValueChange(int count) override;
    void change(engine::Object* source, int code) override;

    static constexpr float rowHeight = 46;
    static constexpr float headHeight = 26;

private:
    struct Row {
        std::string icon;
        std::string name;
        std::int64_t cost = 0; // amount for one piece, or the level that is needed
        std::int64_t owned = 0;
        bool isLevel = false;
        std::string resource; // the resource that the "+" button offers to fill up; empty if there is no such button
    };
    static std::vector<Row> findRows(engine::Object& consumer);
    void addHead();
    void flush();
    void showRow(engine::Node& node, const Row& row) const;

    engine::Ref<engine::Object> m_consumer;
    engine::Weak<engine::MenuItem> m_button;
    std::vector<engine::Ref<engine::Node>> m_rows;
    int m_count = 1;
    int m_emptySite = noSite;
};
