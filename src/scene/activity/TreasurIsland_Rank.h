#pragma once

#include "scene/PagedScreen.h"

// The ranking of the players who have swum around the treasure island most often, and a page with the prizes for the best
// places
class TreasurIsland_Rank : public PagedScreen, public ScrollViewContentProducer {
public:
    bool init() override;
    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    void getRankData();
    void fill(Page page);
    void showRanking(engine::Node& content);
    void showAwards(engine::Node& content);

    engine::Ref<engine::Node> m_contents[2]; // the contents of the two pages; null until the player looks at a page
    engine::Ref<BuildScrollView> m_places;
};
