/*
 * Shows one ranking at a time: column captions, the player's own row and a scrolling list, with
 * four tabs to switch. choose rebuilds the captions and the list for a kind, then flush fills them
 * from the rows that Rankings holds. Requests go out through RankHandler, and change fills the
 * list again when the event for the shown kind arrives. The page number from Rankings steers the
 * requests: 0 asks for the first page, above 0 adds a row for more, and below 0 asks for nothing.
 */
#include "scene/social/RankScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "dialogs/OnTop.h"
#include "engine/text/Label.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/social/RankHandler.h"
#include "scene/social/RankRow.h"
#include "ui/CellOf.h"
#include "ui/ListPlace.h"
#include "ui/MoreRow.h"

using namespace engine;

namespace {

Delegating<RankScene> rankScene("RankScene");

constexpr float margin = 10;

// How each ranking looks, by Rankings::Kind
constexpr struct {
    const char* caption;
    const char* value;
    const char* picture;
} looks[] = {
    { "rank_tab_power", "RankScene_power", "hud_power.png" },
    { "RankScene_star", "RankScene_star_num", "rank_resources.png" },
    { "rank_tab_honour", "RankScene_honor", "rank_honour.png" },
    { "RankScene_Achievement", "RankScene_Achievement", "rank_achievements.png" },
};

} // namespace

void RankScene::open(Object* kind)
{
    // Anything but an Integer leaves the kind at its default, Power. The kind has to be set before
    // init, which opens its tab.
    if (auto* wanted = as<Integer>(kind))
        m_kind = static_cast<Rankings::Kind>(wanted->value);
    initAndSlideIn(zOnTop());
}

bool RankScene::init()
{
    if (!SlidingScreen::init("rank_scene.ccbi"))
        return false;
    Rankings::instance().refresh();
    m_tabs = FourTabs::create({ looks[0].caption, looks[1].caption, looks[2].caption, looks[3].caption },
        [this](int tab) { choose(static_cast<Rankings::Kind>(tab)); });
    m_tabs->setPosition(listLeft, getContentSize().height - screenTitleHeight - margin - m_tabs->getContentSize().height);
    addChild(m_tabs);
    choose(m_kind);
    return true;
}

void RankScene::choose(Rankings::Kind kind)
{
    m_kind = kind;
    m_tabs->mark(kind);
    for (Node* old : { m_head.get(), static_cast<Node*>(m_list.get()) })
        if (old)
            old->removeFromParent();
    m_head = RankRow::createHead("RankScene_level", looks[kind].value);
    m_head->setPosition(listLeft, m_tabs->getPositionY() - m_head->getContentSize().height);
    addChild(m_head);
    // Keeps 74 units free between captions and list for the player's own row. With the captions at
    // y 700, the list is 700 - 74 - 10 = 616 high and reaches from y 10 to 626.
    constexpr float ownRow = 68 + 6;
    m_list = BuildScrollView::create({ listWidth, m_head->getPositionY() - ownRow - margin }, {}, this, 4);
    m_list->setPosition(listLeft, margin);
    addChild(m_list);
    flush();
    if (Rankings::instance().nextPage(kind) == 0)
        make<RankHandler>()->ask(kind, 0);
}

void RankScene::flush()
{
    const Rankings& rankings = Rankings::instance();
    if (m_own)
        m_own->removeFromParent();
    m_own = nullptr;
    if (const auto& own = rankings.own(m_kind)) {
        m_own = RankRow::create(own, looks[m_kind].picture);
        m_own->setPosition(listLeft, m_head->getPositionY() - m_own->getContentSize().height);
        addChild(m_own);
    }
    ListItems items(rankings.rows(m_kind));
    if (!items.empty() && rankings.nextPage(m_kind) > 0)
        items.push_back(make<Object>()); // stands for the row that asks for the next page
    m_list->reset(items, this);
}

Ref<Node> RankScene::createInfoNode(Object* item)
{
    // The marker that flush appends is a plain Object, so the cast fails for it and it becomes the
    // row for more.
    if (auto* row = as<RankInfoItem>(item))
        return RankRow::create(Ref<RankInfoItem>(row), looks[m_kind].picture);
    return createMoreRow({ this, &RankScene::showMore });
}

int RankScene::hasNode(Object* item, const Cells& cells) { return cellOf(item, cells); }

void RankScene::showMore()
{
    constexpr int secondsBetween = 1;
    int now = client::currentTimeSeconds();
    // Counts whole seconds: after a request at 100, a tap at 101 is refused (1 <= 1) and one at
    // 102 goes through.
    if (now - m_moreAt <= secondsBetween)
        return toast("lotto count limit");
    m_moreAt = now;
    int page = Rankings::instance().nextPage(m_kind);
    if (page >= 0)
        make<RankHandler>()->ask(m_kind, page);
}

void RankScene::change(Object*, int code)
{
    // An event for another kind changes nothing here, since choose calls flush when that tab is
    // opened.
    if (code == RankHandler::firstEvent + m_kind)
        flush();
    if (code == LoginHandle::eventPlayerReplaced && Rankings::instance().nextPage(m_kind) == 0)
        make<RankHandler>()->ask(m_kind, 0); // the old rows stay until the answer comes
}
