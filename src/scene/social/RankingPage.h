#pragma once

#include "scene/ReturningPage.h"
#include "ui/BuildScrollView.h"
#include "ui/CellOf.h"

// A ranking that comes page by page, and begins anew when it is looked at again.
class RankingPage : public ReturningPage, public ScrollViewContentProducer {
public:
    void onEnter() override
    {
        ReturningPage::onEnter();
        reload();
    }
    int hasNode(engine::Object* item, const Cells& cells) override { return cellOf(item, cells); }

protected:
    virtual void reload()
    {
        m_pages = 0;
        clear(); // an answer about the ranking before
        ask();
    }
    virtual void ask() = 0; // for the next page
    void askAnew() override { reload(); }
    void show(ListItems items, bool hasMore)
    {
        if (hasMore)
            items.push_back(engine::make<engine::Object>()); // the way to the next page
        m_list->reset(items, this);
    }

    int m_pages = 0; // that have come
    engine::Ref<BuildScrollView> m_list;
};
