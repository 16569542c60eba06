#pragma once

#include "game/core/Tell.h"
#include "scene/ReturningPage.h"
#include "ui/BuildScrollView.h"
#include "ui/CellOf.h"

#include <utility>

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
        if (m_pages > 0)
            m_shownPages = std::exchange(m_pages, 0);
        clear(); // an answer about the ranking before
        ask();
    }
    virtual void ask() = 0; // for the next page
    void askAnew() override { reload(); }
    // Nothing while the first page is on its way: it takes the place of all that shows.
    void showMore()
    {
        if (m_pages > 0)
            ask();
    }
    // What shows stays, and goes on where it ended.
    void unanswered(const client::ActionEvent& event)
    {
        tellFailure(event);
        if (m_pages == 0)
            m_pages = m_shownPages;
    }
    void show(ListItems items, bool hasMore)
    {
        if (hasMore)
            items.push_back(engine::make<engine::Object>()); // the way to the next page
        m_list->reset(items, this);
    }

    int m_pages = 0; // that have come
    engine::Ref<BuildScrollView> m_list;

private:
    int m_shownPages = 0; // of the ranking before, until this one comes
};
