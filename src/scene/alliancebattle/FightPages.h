#pragma once

#include "client/IoBuffer.h"
#include "sample/RecordReader.h"
#include "scene/GameScreen.h"
#include "scene/PagedList.h"

// A list about the battle over the islands that the server sends page by page.
class FightPages : public GameScreen<engine::Node>, public ScrollViewContentProducer {
public:
    void onEnter() override;
    void setVisible(bool isVisible) override;
    void change(engine::Object* source, int code) override;
    void action(client::ActionEvent& event) override;

protected:
    struct Kind {
        int command;
        const char* emptyText;
        ListItems (*read)(client::IoBuffer& page, int count);
        bool beginsWithCount = false; // of the pages; or with the page's number
        bool keepsPages = false;
    };
    template <class T> static ListItems readAll(client::IoBuffer& page, int count) { return readRecords<T>(page, count); }

    using GameScreen::init;
    bool init(engine::Size size, const Kind& kind, float headHeight = 0);

private:
    void ask(int page);

    const Kind* m_kind = nullptr;
    engine::Ref<PagedList> m_list;
};
