#pragma once

#include "scene/PagedScreen.h"

// Who has swum around the treasure island most often, and what the best places bring.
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

    engine::Ref<engine::Node> m_contents[2]; // null until a page is first shown
};
