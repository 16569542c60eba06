/*
 * Gives member lists a shared head, a paged list and a refresh on alliance events. A derived class
 * passes its columns to init(), makes the rows in createInfoNode(), and may override getOrder()
 * and show().
 */
#pragma once

#include "game/alliance/Alliance.h"
#include "scene/GameScreen.h"
#include "scene/PagedList.h"
#include "ui/TableRow.h"

// A table of the alliance's members that keeps up with what happens to them.
class MemberTable : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    using GameScreen::init;
    bool init(engine::Size size, const TableRow::Columns& columns);
    virtual Alliance::CompareType getOrder() const { return Alliance::ByPower; }
    virtual void show();
    void showHead(const TableRow::Columns& columns);

    static const char* officePicture(const MemberInfo& member);
    static void markOwn(TableRow& row, const MemberInfo& member);

    engine::Ref<PagedList> m_list;

private:
    // Private, so that a head is replaced through showHead(), which removes the old one first.
    engine::Ref<engine::Node> m_head;
};
