#pragma once

#include "scene/GameScreen.h"
#include "scene/PagedList.h"

// The player's fights in the qualifying round. A tapped row opens: it tells of both battles and leads to their reports.
class CrossServerWarQualifyingNode : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<CrossServerWarQualifyingNode> create(engine::Size size)
    {
        return engine::createNode<CrossServerWarQualifyingNode>(size);
    }
    using GameScreen::init;
    bool init(engine::Size size);

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    engine::Ref<engine::Node> createContentNode(engine::Object* item, BuildScrollView* cell) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;

private:
    void makeList();
    void showPage(int page);
    void readReport(int id, bool isAttack);

    engine::Ref<PagedList> m_list;
    bool m_hasReports = false; // whether there were any fights when m_list was made
};
