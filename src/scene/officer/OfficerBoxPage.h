#pragma once

#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

class OfficerBox;

// The page with the boxes of officers' chips. The player can open each box a few times a day. The first box costs nothing, the others cost
// gems.
class OfficerBoxPage : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    static engine::Ref<OfficerBoxPage> create(engine::Size size) { return engine::createNode<OfficerBoxPage>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* box) override;

private:
    static ListItems getBoxItemArray();
    static void describe(engine::Node& row, OfficerBox& box);
    static void showChances(engine::Node& row, const OfficerBox& box);

    engine::Ref<BuildScrollView> m_list;
};
