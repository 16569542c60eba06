/*
 * Lets the player name a new alliance, choose its banner and pay for it. The banner's three sids
 * lie in Global, not in the page: drawLots fills them, showBanner draws them, and change draws
 * them again on Alliance::eventBanner. startCreateAlliance checks the name and the money, and then
 * passes nothing but the name to AllianceHandler.
 */
#include "scene/alliance/FoundingPage.h"

#include "common/Prices.h"
#include "decor/TypedName.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceHandler.h"
#include "game/core/Tell.h"
#include "kit/random_kit.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "scene/alliance/AllianceBannerScene.h"
#include "scene/alliance/BannerNode.h"
#include "scene/login/FormScreen.h"
#include "scene/shop/UsePropBorder.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

#include <iterator>

using namespace engine;

namespace {

enum Part { NamePlace = 1, Price, Money, Banner = 30 }; // nodes of alliance_founding.ccbi
constexpr int longestName = 12;
constexpr Size bannerSize { 190, 190 };

// Picks a key of the table at random. With three entries it steps 0, 1 or 2 places on from the
// first. An empty table leaves the sid as it was.
template <class T> void pickAny(const std::map<int, T>& table, int& sid)
{
    if (!table.empty())
        sid = std::next(table.begin(), randomBelow(static_cast<int>(table.size())))->first;
}

} // namespace

bool FoundingPage::init(Size size)
{
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    // The page is passed as resolver, so the layout's buttons get their handlers from
    // onResolveCCBCCMenuItemSelector.
    m_root = LayoutReader::read("alliance_founding.ccbi", this).root;
    m_root->setPosition((size.width - m_root->getContentSize().width) / 2, (size.height - m_root->getContentSize().height) / 2);
    addChild(m_root);
    m_nameInputBox = FormScreen::addBoxTo(*m_root->getChildByTag(NamePlace), longestName);
    setLabel(*m_root, Price, str_kit::getNumString(Prices::alliance));
    // The money can change while the page is open, so its text and colour are set in here, while
    // the price above is written once.
    keepFresh(m_root, [](Node& root) {
        auto* money = root.getChildByTag<Label>(Money);
        money->setString(str_kit::getLongNumString(Global::player->getMoney()));
        money->setColor(Global::player->getMoney() < Prices::alliance ? Global::globalRed : Color3 { 255, 255, 255 });
    });
    // The lots come first, because showBanner reads the sids that they set. Each new page draws
    // again and replaces an earlier choice in Global.
    drawLots();
    showBanner();
    return true;
}

// Begins with a random banner, so that not every alliance has the first one of the list.
void FoundingPage::drawLots()
{
    pickAny(Player::allianceBannerPicture, Global::pictureSid);
    pickAny(Player::allianceBannerColor, Global::colorSid);
    pickAny(Player::allianceBannerModel, Global::modelSid);
}

void FoundingPage::showBanner()
{
    Node* place = m_root->getChildByTag(Banner);
    // The banner has the same tag as its place but lies one level deeper. Without this line, each
    // change would put one more banner on top of the last.
    place->removeChildByTag(Banner);
    AllianceBanner banner { Global::pictureSid, Global::colorSid, Global::modelSid };
    place->addChild(createAllianceBanner(banner, bannerSize), 0, Banner);
}

MenuItem::Handler FoundingPage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "setAllianceBanner", [](Object*) { AllianceBannerScene::create()->slideIn(); } },
            { "startCreateAlliance", { this, &FoundingPage::startCreateAlliance } } });
}

void FoundingPage::startCreateAlliance()
{
    std::string name = typedName(*m_nameInputBox);
    // The text that stands where a player has no alliance, so no alliance may have this name.
    std::string nobody = Global::translate("notAddAlliance");
    // The checks run from the name to the money, and the first that fails shows its message and
    // ends the attempt, so no request is sent.
    if (name.empty())
        return showDialog("alliance_list_scene_name_require");
    if (name == nobody)
        return showDialogText(Global::translate("allianceNameCheck", nobody));
    // Having exactly the price is enough, just as it keeps the amount on the page white. With
    // less, the player is offered a way to get money instead.
    if (Global::player->getMoney() < Prices::alliance)
        return UsePropBorder::offer(
            Global::translate("alliance_list_scene_money_require_tip", str_kit::getNumString(Prices::alliance)), "money");
    make<AllianceHandler>()->createAlliance(name);
}

void FoundingPage::change(Object*, int code)
{
    if (code == Alliance::eventBanner)
        showBanner();
}
