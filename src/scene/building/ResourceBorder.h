#pragma once

#include "decor/SliderAdapter.h"
#include "engine/scene/Node.h"
#include "sample/Consumer.h"

#include <vector>

// What something costs, beside what the player has. It keeps the button of the screen live only while nothing is lacking.
class ResourceBorder : public engine::Node, public SliderAdapterListener, public client::ChangeListener {
public:
    static constexpr int noSite = -1;
    // For an empty site: once something stands there, the costs stay as they were, while the page goes.
    static engine::Ref<ResourceBorder> create(const engine::Ref<engine::Object>& consumer, engine::MenuItem* button, int emptySite = noSite)
    {
        return engine::createNode<ResourceBorder>(consumer, button, emptySite);
    }
    using Node::init;
    bool init(const engine::Ref<engine::Object>& consumer, engine::MenuItem* button, int emptySite);
    // Whether all is there that the next level of a technology needs
    static bool checkTechResearch(engine::Object& technology);
    // In one line, without what the player has
    static std::string describeCosts(engine::Object& consumer);
    // What keeps the player from it: a building's level, else what there isn't enough of
    static std::string describeLack(engine::Object& consumer);

    void onEnter() override;
    void onExit() override;

    // So many pieces
    void sliderValueChange(int count) override;
    void change(engine::Object* source, int code) override;

    static constexpr float rowHeight = 46;
    static constexpr float headHeight = 26;

private:
    struct Row {
        std::string icon;
        std::string name;
        std::int64_t cost = 0; // of one piece, or the level that is needed
        std::int64_t owned = 0;
        bool isLevel = false;
        std::string resource; // whose packs the "+" offers; empty for none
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
