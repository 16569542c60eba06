/*
 * Shows a card for each entry of kinds and, below them, how many warrants the player holds. init()
 * lays everything out once; flushPropNum() then refills counts, prices and buttons, at the start
 * and on the events in change(). A tap runs send() with a Search from the static table, so the
 * references in the handlers stay valid. m_cards follows the order of kinds.
 */
#include "scene/officer/OfficerSearchPage.h"

#include "common/ItemSid.h"
#include "decor/GraySprite.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/GuideTarget.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/officer/OfficerSystem.h"
#include "game/officer/SearchCost.h"
#include "sample/Factories.h"
#include "sample/prop/Prop.h"
#include "sample/role/Bubble.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"
#include "scene/officer/OrderSearch.h"
#include "scene/officer/SearchChances.h"
#include "ui/BobbingMark.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

constexpr int firstSearch = 11; // tag in officerSearchNode.ccbi
constexpr int firstCount = 2, firstPicture = 11; // tags in officer_search_info_node.ccbi
enum Part { Warrant = 1, Price, Buttons, Caption, Mark }; // nodes of officer_search_button.ccbi

// The order matters, as tags are counted up along it: the first warrant has its count in label 2
// and its picture at 11, the third in label 4 and at 13.
constexpr int warrants[] { ItemSid::recruitingWarrant, ItemSid::sealedWarrant, ItemSid::bundleOfWarrants };

// For a search without a daily limit; send() then has no dialog to show.
bool never() { return false; }
// The single high search is measured by the LowSearch counts and the ten searches by the
// HighSearch counts, as the table of kinds ties them.
bool isHighUsedUp() { return OfficerSystem::instance().getLowSearchCurrentCount() >= OfficerSystem::instance().getLowSearchTotalCount(); }
bool isTenUsedUp() { return OfficerSystem::instance().getHighSearchCurrentCount() >= OfficerSystem::instance().getHighSearchTotalCount(); }

} // namespace

struct OfficerSearchPage::Search {
    bool isHigh;
    int count;
    bool (*isUsedUp)(); // whether the player has made all searches of today
    int news; // the OfficerBubble of this kind of search
};

// The card uses two places for searches, so a kind can hold one or two.
struct OfficerSearchPage::Kind {
    const char* title;
    const char* description;
    const char* picture;
    void (*showChances)();
    std::vector<Search> searches;
};

const OfficerSearchPage::Kind OfficerSearchPage::kinds[] = {
    { "officer_normal_search", "officer_normal_search_describe", "officer_search_blue_title.png", SearchChances::showNomarlSearch,
        { { false, 1, never, OfficerBubble::Search } } },
    { "officer_high_search", "generalsExplore_2_1", "officer_search_purple_title.png", SearchChances::showHightSearch,
        { { true, 1, isHighUsedUp, OfficerBubble::HighSearch }, { true, 10, isTenUsedUp, OfficerBubble::TenSearches } } },
};

bool OfficerSearchPage::init(Size size)
{
    constexpr float margin = 12;
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    m_warrants = LayoutReader::read("officer_search_info_node.ccbi").root;
    m_warrants->setPosition(listLeft, margin);
    addChild(m_warrants);
    int picture = firstPicture;
    for (int item : warrants)
        ShowTips::attach(*m_warrants->getChildByTag(picture++), "prop_tip.ccbi", make<Integer>(item));
    for (const Kind& kind : kinds)
        m_cards.push_back(createCard(kind));
    const float bottom = margin + m_warrants->getContentSize().height;
    const float height = m_cards.front()->getContentSize().height;
    const auto count = static_cast<float>(m_cards.size());
    // The free height is split into equal gaps above, between and below the cards. With a page
    // height of 890, a bottom of 200 and two cards of 300, it is 90 / 3 = 30, and the cards stand
    // at y 560 and 230. The cards are taken to be as high as the first one.
    const float gap = (size.height - bottom - height * count) / (count + 1);
    float y = size.height;
    for (const Ref<Node>& card : m_cards) {
        y -= gap + height;
        card->setPosition(listLeft, y);
        addChild(card);
    }
    flushPropNum();
    return true;
}

Ref<Node> OfficerSearchPage::createCard(const Kind& kind)
{
    constexpr int chances = 1, title = 2, description = 3, picture = 100;
    Ref<Node> card = LayoutReader::read("officerSearchNode.ccbi").root;
    setLabel(*card, title, Global::translate(kind.title));
    setLabel(*card, description, Global::translate(kind.description));
    card->getChildByTag<Sprite>(picture)->setSpriteFrame(kind.picture);
    card->getChildByPath<MenuItem>({ chances, 1 })->setHandler([&kind](Object*) { kind.showChances(); });
    if (kind.searches.size() == 1) {
        Node* only = card->getChildByTag(firstSearch);
        only->setPositionX((card->getContentSize().width - only->getContentSize().width) / 2);
        card->getChildByTag(firstSearch + 1)->setVisible(false);
    }
    for (int search : { firstSearch, firstSearch + 1 })
        bobMark(card->getChildByPath({ search, Mark }));
    return card;
}

void OfficerSearchPage::change(Object*, int code)
{
    if (code == PlayerPushes::eventBag || code == OfficerSystem::eventHighSearch || code == OfficerSystem::eventState
        || code == LoginHandle::eventPlayerReplaced)
        flushPropNum();
}

void OfficerSearchPage::flushPropNum() const
{
    int label = firstCount;
    for (int item : warrants)
        setLabel(*m_warrants, label++, std::to_string(Global::player->getPropNum(item)));
    for (std::size_t kind = 0; kind < m_cards.size(); ++kind) {
        int place = firstSearch;
        // The tags of the places are consecutive, so the second search of a kind fills the place
        // with tag 12.
        for (const Search& search : kinds[kind].searches)
            showSearch(*m_cards[kind]->getChildByTag(place++), search);
    }
}

void OfficerSearchPage::showSearch(Node& place, const Search& search)
{
    constexpr float warrantWidth = 36;
    const SearchCost cost = SearchCost::of(search.isHigh, search.count);
    auto* warrant = place.getChildByTag<Sprite>(Warrant);
    // A cost of 0 means the search is free; then no warrant is shown.
    warrant->setVisible(cost.count > 0);
    if (auto* item = PropFactory::instance()->getSample<Prop>(cost.item)) {
        warrant->setSpriteFrame(item->getIcon());
        // Icons may differ in size, so the scale is worked out from each: one 72 wide gets 0.5.
        // The content size is the unscaled one, so repeated calls don't shrink the picture
        // further.
        warrant->setScale(warrantWidth / warrant->getContentSize().width);
    }
    auto* price = place.getChildByTag<Label>(Price);
    price->setString(cost.count > 0 ? std::to_string(cost.count) : Global::translate("first_free"));
    // Without the warrant's picture beside it, the text "free" stands in the middle.
    price->setAnchorPoint(cost.count > 0 ? 0 : 0.5F, 0.5F);
    setLabel(place, Caption, Global::translate("officer_search_num", search.count));
    auto* button = place.getChildByPath<MenuItemSprite>({ Buttons, 1 });
    button->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_38.png"));
    button->setEnabled(cost.isMet());
    button->setHandler([&search](Object*) { send(search); });
    // Gives names such as high_search_10 or low_search_1. The count is part of the name because
    // the high card has two buttons.
    GuideTarget::name((search.isHigh ? "high_search_" : "low_search_") + std::to_string(search.count), *button);
    place.getChildByTag(Mark)->setVisible(Global::player->isShowBubble(Bubble::officers, search.news));
}

void OfficerSearchPage::send(const Search& search)
{
    // The cost is tested again at the tap, as it may have changed since the button was filled. The
    // dialog appears only if the day's searches are used up.
    if (SearchCost::of(search.isHigh, search.count).isMet())
        orderSearch(search.isHigh, search.count);
    else if (search.isUsedUp())
        showDialog("officer_search_limit_cnt");
}
