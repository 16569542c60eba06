/*
 * Lets the player put a banner together from a picture, a cloth and a colour. The three pickers
 * write to m_banner, a draft, and show redraws the preview after each choice. Nothing takes effect
 * before sure, which hands the draft to the founding of an alliance or, after a question about the
 * price, sends it to the server. Whether the player had an alliance when init ran decides between
 * these two ways.
 */
#include "scene/alliance/AllianceBannerScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/Tell.h"
#include "game/shop/Cashier.h"
#include "sample/role/Player.h"
#include "scene/EndScreen.h"
#include "scene/alliance/BannerNode.h"

using namespace engine;

namespace {

Delegating<AllianceBannerScene> allianceBannerScene("AllianceBannerScene");

enum Part { Pictures = 10, Models, Colors, Preview = 30 }; // nodes of alliance_banner_scene.ccbi
constexpr Size previewSize { 190, 190 };

BannerPicker::Looks looksOf(const std::map<int, std::string>& frames)
{
    BannerPicker::Looks looks;
    for (const auto& [sid, frame] : frames)
        looks[sid] = Sprite::createWithSpriteFrameName(frame);
    return looks;
}

// Shows each colour on a piece of white cloth.
BannerPicker::Looks looksOfColors()
{
    BannerPicker::Looks looks;
    for (const auto& [sid, color] : Player::allianceBannerColor) {
        looks[sid] = Sprite::createWithSpriteFrameName("alliance_color.png");
        looks[sid]->setColor(color);
    }
    return looks;
}

} // namespace

bool AllianceBannerScene::init()
{
    if (!PagedScreen::init("alliance_banner_title"))
        return false;
    setSingleClickable(false);
    const Alliance* alliance = Alliance::own();
    m_isCreateState = !alliance;
    // A founder starts from the choice in Global, where takeForNewAlliance puts it, so opening the
    // screen again shows what he took last.
    m_banner = alliance ? alliance->getBanner() : AllianceBanner { Global::pictureSid, Global::colorSid, Global::modelSid };
    m_content = LayoutReader::read("alliance_banner_scene.ccbi", this).root;
    addChild(m_content);
    BannerPicker::Looks models = looksOf(Player::allianceBannerModel);
    // The picker of models gets these same nodes, so colouring them in show changes the pictures
    // that it offers.
    for (const auto& [sid, cloth] : models)
        m_cloths.push_back(cloth);
    m_pictures = addPicker(Pictures, looksOf(Player::allianceBannerPicture), &AllianceBanner::pictureSid);
    m_models = addPicker(Models, models, &AllianceBanner::modelSid);
    m_colors = addPicker(Colors, looksOfColors(), &AllianceBanner::colorSid);
    // All three pickers must exist by now, since show marks the current choice in each.
    show();
    return true;
}

void AllianceBannerScene::open(Object*) { initAndSlideIn(zOnTop()); }

// `part` names the field of the draft that this picker sets, so one method serves all three. With
// &AllianceBanner::colorSid, a tap on colour 3 sets m_banner.colorSid to 3 and leaves the other
// two fields alone.
Ref<BannerPicker> AllianceBannerScene::addPicker(int place, const BannerPicker::Looks& looks, int AllianceBanner::*part)
{
    Node* node = m_content->getChildByTag(place);
    auto picker = BannerPicker::create(node->getContentSize(), looks, [this, part](int sid) {
        m_banner.*part = sid;
        show();
    });
    node->addChild(picker);
    return picker;
}

void AllianceBannerScene::show()
{
    Node* place = m_content->getChildByTag(Preview);
    // The tag Preview is used twice, for the place in the layout and for the banner inside it. The
    // old banner is removed by that tag, or they would pile up with each choice.
    place->removeChildByTag(Preview);
    place->addChild(createAllianceBanner(m_banner, previewSize), 0, Preview);
    m_pictures->mark(m_banner.pictureSid);
    m_models->mark(m_banner.modelSid);
    m_colors->mark(m_banner.colorSid);
    auto color = Player::allianceBannerColor.find(m_banner.colorSid);
    // A colour that isn't in the table leaves the cloths as they were.
    if (color != Player::allianceBannerColor.end())
        for (const Ref<Node>& cloth : m_cloths)
            cloth->setColor(color->second);
}

MenuItem::Handler AllianceBannerScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "sure", { this, &AllianceBannerScene::sure } } }, PagedScreen::onResolveCCBCCMenuItemSelector(name));
}

void AllianceBannerScene::sure()
{
    if (m_isCreateState)
        return takeForNewAlliance();
    const Alliance* alliance = Alliance::own();
    if (!alliance)
        return;
    // Checked before the question, so that nobody pays for the banner he already has.
    if (alliance->getBanner() == m_banner)
        return showDialog("alliance_banner_unchanged");
    // Remembers what the question promises, for sureBuyBanner to compare with the state at the
    // time of the answer.
    m_isFree = alliance->getFreeCount() > 0;
    std::string question = m_isFree ? Global::translate("first_change_banner_free")
                                    : Global::translate("alliance_banner_buy_tip", Player::changeAllianceBannerPrice);
    PromptDialogLayer::ask(question, "confirm", { this, &AllianceBannerScene::sureBuyBanner });
}

// The fields are set before the event is fired, so that whoever hears it can read the new choice.
void AllianceBannerScene::takeForNewAlliance()
{
    Global::pictureSid = m_banner.pictureSid;
    Global::colorSid = m_banner.colorSid;
    Global::modelSid = m_banner.modelSid;
    fire(Alliance::eventBanner);
    close();
}

// Checks the alliance again, because it can change while the question is open.
void AllianceBannerScene::sureBuyBanner()
{
    int price = Player::changeAllianceBannerPrice;
    const Alliance* alliance = Alliance::own();
    if (!alliance || alliance->checkDeclareWarLimit())
        return;
    // If the question said free at a count of 1 and the count is now 0, sure sets m_isFree to
    // false and asks again, this time with the price.
    if (m_isFree && alliance->getFreeCount() == 0) // another officer has used up the free change meanwhile
        return sure();
    if (!m_isFree && !Cashier::maySpend(price))
        return;
    make<AllianceHandler>()->setAllianceBanner(m_banner);
    close();
}

void AllianceBannerScene::change(Object*, int code)
{
    // A founder's screen ends once he is in an alliance, and a member's once he is out of it.
    if (m_isCreateState ? AllianceMembership::hasBegun(code) : AllianceMembership::hasEnded(code))
        endScreen(*this, nullptr);
}
