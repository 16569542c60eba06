#pragma once

#include "game/core/Tell.h"
#include "scene/ReturningPage.h"
#include "ui/BuildScrollView.h"
#include "ui/CellOf.h"

#include <utility>

// A ranking that comes page by page. Each time the page opens, the ranking is asked for anew.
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
        clear(); // drops requests for more of the old ranking
        ask();
    }
    virtual void ask() = 0; // asks the server for the next page
    void askAnew() override { reload(); }
    // Does nothing while the first page is on its way, since that page replaces all rows.
    void showMore()
    {
        if (m_pages > 0)
            ask();
    }
    // If the first page of a new ranking doesn't come, the old rows stay, and the player can still ask for more of
    // them.
    void unanswered(const client::ActionEvent& event)
    {
        tellFailure(event);
        if (m_pages == 0)
            m_pages = m_shownPages;
    }
    void show(ListItems items, bool hasMore)
    {
        if (hasMore)
            items.push_back(engine::make<engine::Object>()); // stands for the row that asks for the next page
        m_list->reset(items, this);
    }

    int m_pages = 0; // how many pages of the ranking have come
    engine::Ref<BuildScrollView> m_list;

private:
    int m_shownPages = 0; // pages of the old ranking, whose rows stay until the new one comes
};
