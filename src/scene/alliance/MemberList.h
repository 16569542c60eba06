#pragma once

#include "scene/alliance/MemberTable.h"

// Lists the members of the player's alliance, with a button to leave it, or to dissolve it if he leads it.
class MemberList : public MemberTable {
public:
    static engine::Ref<MemberList> create(engine::Size size) { return engine::createNode<MemberList>(size); }
    bool init(engine::Size size);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    // Tells below a list how many members the alliance has, and how many it has room for.
    static void addCount(PagedList& list);

protected:
    void show() override;
};
