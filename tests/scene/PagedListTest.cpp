/*
 * Drives a PagedList and judges it by the texts it shows and the pages it asks for, with the
 * fixture itself producing the rows. A list without an Ask callback gets all its items through
 * setItems and cuts them into pages of 20. A list with one is fed page by page through takePage.
 * Here the callback only notes the page in `asked`, so each test decides when an answer comes and
 * what it holds.
 */
#include "scene/PagedList.h"
#include "stage/GameStage.h"

using namespace engine;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace {

class PagedListTest : public GameStage, public ScrollViewContentProducer {
protected:
    Ref<Node> createInfoNode(Object* item) override
    {
        auto row = Node::create();
        row->setContentSize(600, 30);
        row->addChild(Label::create(textOf(item)));
        return row;
    }
    // Both ends count: items(1, 41) holds 41 strings.
    static ListItems items(int first, int last)
    {
        ListItems items;
        for (int i = first; i <= last; ++i)
            items.push_back(make<String>("item " + std::to_string(i)));
        return items;
    }
    void show(PagedList::Ask ask = {})
    {
        list = PagedList::create({ 600, 700 }, this, "nothing", std::move(ask));
        scene->addChild(list);
    }
    // Shows a list that asks a server for its pages, and notes them in `asked`.
    void showFromServer()
    {
        show([this](int page) { asked.push_back(page); });
        list->load();
    }
    // Leaves the list on page 2 of 2 with old items on both pages and the newer page 2 still to
    // come; `asked` is then 1, 2, 2.
    void refreshSecondPage()
    {
        showFromServer();
        list->takePage(1, 2, items(1, 2));
        list->turnTo(2);
        list->takePage(2, 2, items(3, 4));
        list->refresh();
    }
    Ref<PagedList> list;
    std::vector<int> asked;
};

} // namespace

TEST_F(PagedListTest, KeepsItsPageAsLongAsThereIsOne)
{
    show();
    list->setItems(items(1, 41));
    list->turnTo(3);
    EXPECT_THAT(texts(), ElementsAre("item 41", "3 / 3"));
    // There is no page 4, so the list has to stay on page 3, where items 41 and 42 then stand.
    list->turnTo(4);
    list->setItems(items(1, 42));
    EXPECT_THAT(texts(), ElementsAre("item 41", "item 42", "3 / 3"));
    // 40 items fill exactly two pages, so the list falls back from page 3 to the last one left.
    list->setItems(items(1, 40));
    EXPECT_THAT(texts(), Contains("2 / 2"));
    list->setItems({});
    EXPECT_THAT(texts(), ElementsAre("nothing", "1 / 1"));
    list->setSinglePage();
    list->setItems(items(1, 21));
    EXPECT_THAT(texts(), AllOf(Contains("item 21"), Not(Contains("1 / 1"))));
}

TEST_F(PagedListTest, AsksOnceForEachPageOfTheServer)
{
    showFromServer();
    list->takePage(1, 3, items(1, 2));
    list->turnTo(2);
    EXPECT_THAT(texts(), Contains("1 / 3")) << "until the answer comes";
    list->takePage(2, 3, items(3, 4));
    // Both pages are held by now, so turning back and forth must not add to `asked`.
    list->turnTo(1);
    list->turnTo(2);
    EXPECT_THAT(texts(), ElementsAre("item 3", "item 4", "2 / 3"));
    EXPECT_THAT(asked, ElementsAre(1, 2));

    list->reload();
    list->takePage(2, 1, {}); // the server answers that only one page is left
    EXPECT_THAT(asked, ElementsAre(1, 2, 2, 1));
}

TEST_F(PagedListTest, ShowsWhatItHasUntilNewerComes)
{
    refreshSecondPage();
    EXPECT_THAT(texts(), Contains("item 4"));
    list->takePage(2, 2, items(4, 5));
    EXPECT_THAT(texts(), Contains("item 5"));
    list->turnTo(1);
    EXPECT_THAT(asked, ElementsAre(1, 2, 2, 1)) << "the other pages are old, too";
}

TEST_F(PagedListTest, StaysWhereThePlayerHasTurnedToMeanwhile)
{
    refreshSecondPage();
    // Shows the old page 1 at once and asks for it anew. The answer for page 2 that comes next
    // must not pull the player back there.
    list->turnTo(1);
    list->takePage(2, 2, items(4, 5));
    EXPECT_THAT(texts(), ElementsAre("item 1", "item 2", "1 / 2"));
    EXPECT_THAT(asked, ElementsAre(1, 2, 2, 1)) << "this page is old, too";
    list->takePage(1, 2, items(2, 3));
    EXPECT_THAT(texts(), ElementsAre("item 2", "item 3", "1 / 2"));
}

TEST_F(PagedListTest, ShowsAPageFromItsTopOnWhenItIsTurnedTo)
{
    show();
    list->setItems(items(1, 20));
    const ScrollView& view = *as<BuildScrollView>(list->getChildren().front())->getScrollView();
    const Point top = view.getContentOffset();
    drag({ 300, 300 }, { 300, 360 });
    pass(2);
    const Point scrolled = view.getContentOffset();
    EXPECT_NE(scrolled, top);
    // Loading keeps the scrolled place, while turning goes to the top, even when it is to the page
    // already shown.
    list->load();
    EXPECT_EQ(view.getContentOffset(), scrolled);
    list->turnTo(1);
    EXPECT_EQ(view.getContentOffset(), top);
}
