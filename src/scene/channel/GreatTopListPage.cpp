/*
 * Fills a scroll view with the fights that GreatChannelManager holds for the degree chosen in the
 * turner. Turning the degree and the manager's events both lead to flushRankTop, which draws from
 * the manager's list and sends nothing. Requests go out through load alone. They take no callback
 * here: the rows appear when change receives eventTopList and draws the list again.
 */
#include "scene/channel/GreatTopListPage.h"

#include "decor/BalancedLines.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/channel/GreatChannelHandler.h"
#include "game/channel/GreatChannelManager.h"
#include "game/core/Questions.h"
#include "game/login/LoginHandle.h"
#include "sample/Factories.h"
#include "sample/campaign/GreatPoint.h"
#include "scene/EmptySign.h"
#include "ui/ListScroll.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

enum Part { Degree = 1, List }; // nodes of greatTopList.ccbi
enum RowPart { Gate = 1, Name, Level, Chapter, Buttons = 8 }; // nodes of greatTopItem.ccbi

GreatChannelManager& channel() { return GreatChannelManager::instance(); }

// A point that isn't in the table gives an empty text, so its row is still built, just without a
// chapter.
std::string chapterOf(int point)
{
    auto found = GreatChannelManager::greatChapterDic.find(point);
    return found == GreatChannelManager::greatChapterDic.end() ? "" : Global::translate(found->second);
}

} // namespace

bool GreatTopListPage::init()
{
    if (!GameScreen::init())
        return false;
    Ref<Node> root = LayoutReader::read("greatTopList.ccbi").root;
    addChild(root);
    Node* place = root->getChildByTag(Degree);
    m_degree = GreatDegreeTurner::create(place->getContentSize().width, [this] { turned(); });
    place->addChild(m_degree);
    place = root->getChildByTag(List);
    m_list = BuildScrollView::create(place->getContentSize(), {}, this, 6);
    place->addChild(m_list);
    m_emptySign
        = addEmptySign(*place, "great_rankTop_empty", { place->getContentSize().width / 2, place->getContentSize().height * 0.65f });
    // Draws what the manager already has. No request is sent from init, that is left to load.
    flushRankTop();
    return true;
}

void GreatTopListPage::load()
{
    // A hidden page asks for nothing. An empty list counts as not loaded, so a degree without
    // fights is asked for again at each call.
    if (isVisible() && channel().getTopList(m_degree->getDegree()).empty())
        make<GreatChannelHandler>()->getRankTopData(m_degree->getDegree());
}

void GreatTopListPage::turned()
{
    // The rows of the new degree come first, so that the scroll to the top works on them and not
    // on the former ones.
    flushRankTop();
    scrollToTop(*m_list);
    load();
}

void GreatTopListPage::flushRankTop()
{
    const std::vector<Ref<GreatTopBack>>& fights = channel().getTopList(m_degree->getDegree());
    m_list->reset(fights, this);
    // An empty list may also mean that no answer has come yet, so the sign waits until hasTopList
    // confirms the list.
    m_emptySign->setVisible(fights.empty() && channel().hasTopList(m_degree->getDegree()));
}

Ref<Node> GreatTopListPage::createInfoNode(Object* item)
{
    constexpr float roomForName = 200;
    const auto& fight = *as<GreatTopBack>(item);
    Ref<Node> row = LayoutReader::read("greatTopItem.ccbi").root;
    const auto* point = CheckPointFactory::instance()->getSample<GreatPoint>(fight.pointSid);
    setLabel(*row, Gate, point ? Global::translate(point->getName()) : "");
    setLabel(*row, Chapter, chapterOf(fight.pointSid));
    auto* name = row->getChildByTag<Label>(Name);
    name->setString(fight.name);
    fit(*name, roomForName);
    setLabel(*row, Level, Global::translate("alliance_info_level", fight.level));
    // Keeps just the point's number, so the button doesn't depend on the record, which a newer
    // list may replace.
    row->getChildByPath<MenuItem>({ Buttons, 1 })->setHandler([sid = fight.pointSid](Object*) {
        make<GreatChannelHandler>()->backFight(sid);
    });
    return row;
}

void GreatTopListPage::change(Object*, int code)
{
    switch (code) {
    case GreatChannelManager::eventPeriod:
        flushRankTop();
        return quietly([this] { load(); });
    case LoginHandle::eventPlayerReplaced:
        return load(); // asks again if the new login came before the list
    case GreatChannelManager::eventTopList:
        flushRankTop();
    }
}
