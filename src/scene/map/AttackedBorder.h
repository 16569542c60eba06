#pragma once

#include "sample/island/AttackEvent.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

// Lists other players' fleets that sail to the player's island, the next to arrive first.
class AttackedBorder : public PopupScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<AttackedBorder> create() { return engine::createNode<AttackedBorder>(); }
    bool init() override;

    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void flush();
    void showAdvice() const;
    void tick();
    static void showTime(const engine::Node& row, const AttackEvent& event);

    engine::Ref<BuildScrollView> m_list;
    std::vector<std::pair<engine::Ref<engine::Node>, int>> m_rows; // rows of the list with the ids of their fleets
};
