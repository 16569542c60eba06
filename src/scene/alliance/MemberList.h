#pragma once

#include "scene/alliance/MemberTable.h"

// The members of the player's alliance, and the way out of it.
class MemberList : public MemberTable {
public:
    static engine::Ref<MemberList> create(engine::Size size) { return engine::createNode<MemberList>(size); }
    bool init(engine::Size size);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

protected:
    void show() override;

private:
    engine::Ref<engine::Label> m_count;
};
