#pragma once

#include "client/IoBuffer.h"
#include "game/alliance/AllianceHandler.h"
#include "sample/RecordReader.h"
#include "scene/PagedList.h"
#include "scene/ReturningPage.h"
#include "ui/TableRow.h"

// A table on an alliance's screens that the server sends page by page, such as a ranking, the log or players to invite.
class AlliancePages : public ReturningPage, public ScrollViewContentProducer {
public:
    void onEnter() override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    struct Kind {
        int event; // the event that brings a page of the list
        void (AllianceHandler::*ask)(int page);
        ListItems (*read)(client::IoBuffer& page, int count);
        const char* emptyText;
    };
    virtual void ask(int page);
    // Asks for the shown page again after a change. If a question is already on its way, its answer may be outdated, so
    // the page asks again after it.
    void keepUp();
    void takePage(int page, client::IoBuffer reply); // reads a copy of the reply, since other screens may read it, too
    template <class T> static ListItems readAll(client::IoBuffer& page, int count) { return readRecords<T>(page, count); }
    // Also updates what the game knows about the player's alliance and its enemies.
    static ListItems readAlliances(client::IoBuffer& page, int count);

    void askAnew() override { m_list->refresh(); }
    using GameScreen::init;
    bool init(engine::Size size, const Kind& kind, const TableRow::Columns& columns);
    PagedList& list() const { return *m_list; }

private:
    const Kind* m_kind = nullptr;
    engine::Ref<PagedList> m_list;
    engine::Weak<AllianceHandler> m_question; // the question that is on its way
    bool m_isOutdated = false; // whether m_question's answer may be outdated
};
