/*
 * Adds a search by name to the ranking of alliances. The full list, the text shown while searching
 * and the list of finds take the same space, and show makes one of them visible at a time. search
 * sends the name, changeO fills in the finds when the answer comes, and showAll leads back to the
 * full list.
 */
#include "scene/alliance/AllianceFinder.h"

#include "decor/TypedName.h"
#include "engine/base/Values.h"
#include "engine/layout/LayoutReader.h"
#include "game/alliance/AllianceInfo.h"
#include "game/core/Tell.h"
#include "game/mail/EmailPort.h"
#include "scene/login/FormScreen.h"

using namespace engine;

namespace {

enum Part { NamePlace = 1, Menu_ }; // nodes of alliance_search.ccbi
constexpr int clearItem = 2;
constexpr int longestName = 12;

} // namespace

bool AllianceFinder::init(Size size)
{
    // The bar is read before the ranking is set up, since its height is taken off the ranking's.
    // Of 700 with a bar of 60, the ranking gets 640 and the bar stands at 640.
    m_bar = LayoutReader::read("alliance_search.ccbi", this).root;
    float barHeight = m_bar->getContentSize().height;
    if (!AllianceRanking::init({ size.width, size.height - barHeight }))
        return false;
    m_bar->setPosition((size.width - m_bar->getContentSize().width) / 2, size.height - barHeight);
    addChild(m_bar);
    m_searchInputBox = FormScreen::addBoxTo(*m_bar->getChildByTag(NamePlace), longestName);

    m_searchListView = PagedList::create(list().getContentSize(), this, "alliance_list_scene_search_fail");
    m_searchListView->setSinglePage();
    m_searchListView->setPosition(list().getPosition());
    addChild(m_searchListView);
    m_searching = Label::create(Global::translate("alliance_list_scene_searching"), Global::globalDefaultFont, 26);
    m_searching->setPosition(size.width / 2, size.height / 2);
    addChild(m_searching);
    show(All);
    return true;
}

// Ends the search when the player comes back from another page.
void AllianceFinder::setVisible(bool isVisible)
{
    // Only a change from hidden to visible counts, so a repeated call doesn't wipe a search. The
    // test has to come before the base call, which changes the state it reads.
    if (isVisible && !this->isVisible())
        showAll();
    AllianceRanking::setVisible(isVisible);
}

MenuItem::Handler AllianceFinder::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "startSearchAlliance", { this, &AllianceFinder::search } }, { "clearInput", { this, &AllianceFinder::showAll } } });
}

void AllianceFinder::show(Shown shown)
{
    list().setVisible(shown == All);
    m_searching->setVisible(shown == Searching);
    m_searchListView->setVisible(shown == Found);
    // The item that clears the search is there only while there is a search to end.
    m_bar->getChildByPath({ Menu_, clearItem })->setVisible(shown != All);
}

void AllianceFinder::search()
{
    std::string name = typedName(*m_searchInputBox);
    // An empty name leaves the current view as it is.
    if (name.empty())
        return showDialog("alliance_list_scene_name_require");
    show(Searching);
    make<AllianceHandler>()->searchAlliance(name);
}

void AllianceFinder::showAll()
{
    m_searchInputBox->clearInput();
    show(All);
}

void AllianceFinder::change(Object* source, int code)
{
    AllianceRanking::change(source, code);
    if (code == EmailPort::eventChanged) // an alliance that refuses the player tells him by mail
        keepUp();
    if (code != AllianceHandler::eventApplied && code != AllianceHandler::eventWithdrawn)
        return;
    // The name identifies the alliance. It may stand in the full list and among the finds, so the
    // mark is applied to both.
    auto mark = [name = textOf(source), code](Object& item) {
        auto& alliance = static_cast<AllianceInfo&>(item);
        if (alliance.getName() == name)
            alliance.setIsApply(code == AllianceHandler::eventApplied);
    };
    list().updateItems(mark);
    m_searchListView->updateItems(mark);
}

void AllianceFinder::changeO(Object* source, int code, Object* object)
{
    AllianceRanking::changeO(source, code, object);
    // The visible text tells that an answer is awaited. If the player has cleared the search
    // meanwhile, a late answer is dropped and the full list stays.
    if (code != AllianceHandler::eventFound || !m_searching->isVisible())
        return;
    auto* reply = as<client::IoBuffer>(object);
    // Returns to the full list but, unlike showAll, keeps the typed name for another try.
    if (!reply)
        return show(All);
    m_searchListView->setItems(readAlliances(*reply, reply->readUnsignedByte()));
    m_searchListView->turnTo(1);
    show(Found);
}
