#pragma once

#include "client/IoBuffer.h"
#include "game/alliance/AllianceHandler.h"
#include "sample/RecordReader.h"
#include "scene/PagedList.h"
#include "scene/ReturningPage.h"
#include "ui/TableRow.h"

// A table that the server sends page by page.
class AlliancePages : public ReturningPage, public ScrollViewContentProducer {
public:
    void onEnter() override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    struct Kind {
        int event; // brings a page
        void (AllianceHandler::*ask)(int page);
        ListItems (*read)(client::IoBuffer& page, int count);
        const char* emptyText;
    };
    virtual void ask(int page);
    // For what has changed of its own accord: one question at a time, while the page shows
    void keepUp();
    void takePage(int page, client::IoBuffer reply); // others may read it, too
    template <class T> static ListItems readAll(client::IoBuffer& page, int count) { return readRecords<T>(page, count); }
    static ListItems readAlliances(client::IoBuffer& page, int count); // which are newer than what is known of them

    void askAnew() override { m_list->refresh(); }
    using GameScreen::init;
    bool init(engine::Size size, const Kind& kind, const TableRow::Columns& columns);
    PagedList& list() const { return *m_list; }

private:
    const Kind* m_kind = nullptr;
    engine::Ref<PagedList> m_list;
    engine::Weak<AllianceHandler> m_question; // that is on its way
    bool m_isOutdated = false; // its answer, perhaps
};
