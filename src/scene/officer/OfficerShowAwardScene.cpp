/*
 * Plays the show of an award and then offers to repeat the order that brought it. open() builds
 * the scene from the award and puts it over the running scene. run() hides the nodes of all steps
 * and reveals them one by one; m_steps stays filled until showContinueLabelInfo() clears it, and
 * this tells close() and flushContinueNode() whether the show is still going on. Afterwards
 * offer() works out the next order and its cost, and flushContinueNode() shows it, again after
 * each relevant event. Every way out passes through leave().
 */
#include "scene/officer/OfficerShowAwardScene.h"

#include "classLoad/ClassLoader.h"
#include "common/ItemSid.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/core/AudioManager.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/officer/OfficerSystem.h"
#include "game/officer/SearchCost.h"
#include "game/reward/RewardLook.h"
#include "sample/Factories.h"
#include "sample/officer/OfficerBox.h"
#include "sample/role/Player.h"
#include "scene/officer/OfficerBoxes.h"
#include "scene/officer/OrderSearch.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of officerShowAwardScene.ccbi
constexpr int continueLabel = 4;
constexpr int continuePanel = 11;
constexpr int repeatMenu = 1;
constexpr int repeatButton = 1;
constexpr int repeatCaption = 2;
constexpr int costIcon = 3;
constexpr int costLabel = 4;
constexpr int closeCaption = 5;
constexpr int boxPicture = 7;
constexpr int ownedRow = 6;
constexpr int ownedCaption = 1;
constexpr int ownedIcon = 2;
constexpr int ownedLabel = 3;

Delegating<OfficerShowAwardScene> officerShowAwardScene("OfficerShowAwardScene");

void setPicture(Sprite& sprite, const std::string& frame, float width)
{
    sprite.setSpriteFrame(frame);
    // The frame must be set first, since the scale follows from its width: a frame 64 wide shown
    // at 32 gets 0.5. The lower limit of 1 avoids a division by zero for an empty frame.
    sprite.setScale(width / std::max(sprite.getContentSize().width, 1.f));
}

// Places the nodes side by side, centred around this point.
void centre(std::initializer_list<Node*> nodes, float middle)
{
    constexpr float gap = 6;
    // Starts at minus one gap because there is one gap fewer than nodes. Widths of 32 and 40
    // around 100 make 78 in all, so the nodes are centred at 77 and 119. Scales and texts must be
    // set before, as they decide the widths, and the nodes need their anchors in the middle.
    float width = -gap;
    for (Node* node : nodes)
        width += node->getContentSize().width * node->getScaleX() + gap;
    float x = middle - width / 2;
    for (Node* node : nodes) {
        float own = node->getContentSize().width * node->getScaleX();
        node->setPositionX(x + own / 2);
        x += own + gap;
    }
}

// Shows what the next order costs, above the button that repeats the order.
void showCost(Node& panel, const std::string& picture, const std::string& text)
{
    const float middle = panel.getChildByPath({ repeatMenu, repeatButton })->getPositionX();
    auto* icon = panel.getChildByTag<Sprite>(costIcon);
    auto* cost = panel.getChildByTag<Label>(costLabel);
    icon->setVisible(!picture.empty());
    cost->setString(text);
    if (picture.empty())
        return centre({ cost }, middle);
    setPicture(*icon, picture, 32);
    centre({ icon, cost }, middle);
}

void showOwned(Node& row, const std::string& picture, int count)
{
    auto* caption = row.getChildByTag<Label>(ownedCaption);
    auto* icon = row.getChildByTag<Sprite>(ownedIcon);
    auto* number = row.getChildByTag<Label>(ownedLabel);
    caption->setString(Global::translate("ownedPropNumNew"));
    setPicture(*icon, picture, 28);
    number->setString(std::to_string(count));
    // The middle is 0 because the nodes are placed relative to the row itself.
    centre({ caption, icon, number }, 0);
}

} // namespace

// The button that repeats the order, such as another search. Without `order`, the player can't repeat it now.
struct OfficerShowAwardScene::Offer {
    std::string caption;
    std::string icon; // picture of what the next order costs
    std::string cost;
    std::function<void()> order;
    // The number of warrants that the player has; -1 if the next order costs none.
    int owned = -1;
    std::string box; // picture of the box that the order opens; empty for a search
};

void OfficerShowAwardScene::open(Object* parameter)
{
    // A parameter of another kind, or none, shows nothing.
    auto* award = as<OfficerAward>(parameter);
    if (!award || !init(*award))
        return;
    Director::instance().getRunningScene()->addChild(Ref<Node>(this), ZOrder::panes);
    NodeTranslator::transZoomIn(this);
    AudioManager::instance()->playEffect("luckLotto_getAward");
}

bool OfficerShowAwardScene::init(const OfficerAward& award)
{
    if (!GameScreen::init())
        return false;
    // Type and sid are kept from the award because the offer for the next order is derived from
    // them once the show is over.
    m_type = award.type;
    m_sid = award.sid;
    setSingleClickable(false);
    Size size = getContentSize();
    // Three times the size and shifted by one, the dark layer reaches a full width and height
    // beyond each edge.
    auto dusk = ColorLayer::create({ 2, 10, 18, 168 }, 3 * size.width, 3 * size.height);
    dusk->setPosition(-size.width, -size.height);
    addChild(dusk, -1);
    m_root = LayoutReader::read("officerShowAwardScene.ccbi", this).root;
    m_root->setAnchorPoint(0.5f, 0.5f);
    m_root->setPosition(size.width / 2, size.height / 2);
    addChild(m_root);
    part(continueLabel)->runAction(repeatForever(sequence(fadeTo(0.9f, 110), fadeTo(0.9f, 255))));
    setLabel(*m_root, continueLabel, Global::translate("click_on_the_screen_to_continue"));
    return fill(award);
}

MenuItem::Handler OfficerShowAwardScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &OfficerShowAwardScene::leave } } });
}

void OfficerShowAwardScene::run(std::vector<Step> steps)
{
    m_steps = std::move(steps);
    if (canContinue() || m_type == OfficerAward::FriendshipDraws)
        setCloseType(TapsDoNothing); // while several results appear, a tap doesn't skip them
    std::vector<ActionRef> actions;
    for (const Step& step : m_steps) {
        // Hidden nodes mark steps still to come, which show() relies on. The waits add up: steps
        // with 0.5 and 0.2 appear after 0.5 and 0.7 seconds, and the show ends at 1.0.
        step.node->setVisible(false);
        actions.push_back(delay(step.after));
        actions.push_back(call([step](Node*) { show(step, false); }));
    }
    actions.push_back(delay(0.3f));
    actions.push_back(call(this, &OfficerShowAwardScene::showContinueLabelInfo));
    m_root->runAction(sequence(std::move(actions)));
}

void OfficerShowAwardScene::show(const Step& step, bool isSkipped)
{
    if (step.node->isVisible())
        return;
    step.node->setVisible(true);
    if (step.entrance == Step::Appears)
        return;
    constexpr float first = 0.7f, beyond = 1.5f, back = 0.85f;
    // A skipped step takes the size at which the pop would end, 0.7 * 1.5 * 0.85 = 0.8925, so both
    // ways leave the node equally large. A step already visible returned above and finishes its
    // own pop.
    step.node->setScale(isSkipped ? first * beyond * back : first);
    if (!isSkipped)
        step.node->runAction(sequence(scaleBy(0.12f, beyond), scaleBy(0.1f, back)));
}

void OfficerShowAwardScene::close()
{
    if (m_steps.empty())
        return leave();
    // Cancels the rest of the sequence, which would otherwise call showContinueLabelInfo() a
    // second time.
    m_root->stopAllActions();
    for (const Step& step : m_steps)
        show(step, true);
    showContinueLabelInfo();
}

void OfficerShowAwardScene::showContinueLabelInfo()
{
    m_steps.clear();
    // Set for every show first; flushContinueNode() blocks the taps again if it can offer a
    // repeat.
    setCloseType(CloseAtOnce);
    part(continueLabel)->setVisible(true);
    flushContinueNode();
}

void OfficerShowAwardScene::leave()
{
    // A second call while the scene is already zooming out ends here.
    if (!beginClosing())
        return;
    NodeTranslator::transZoomOut(this, [this](Node*) {
        // Closing may drop the last other reference to this scene, yet m_type and fire() are
        // needed after it. GlassPane::close() is named in full because close() of this class would
        // only lead back to leave().
        Ref<Node> held(this);
        GlassPane::close();
        if (m_type == OfficerAward::Awakened)
            fire(eventAwakeningSeen);
    });
}

bool OfficerShowAwardScene::canContinue() const
{
    return m_type == OfficerAward::Search || m_type == OfficerAward::TenSearches || m_type == OfficerAward::Box;
}

OfficerShowAwardScene::Offer OfficerShowAwardScene::offer() const { return m_type == OfficerAward::Box ? boxOffer() : searchOffer(); }

OfficerShowAwardScene::Offer OfficerShowAwardScene::searchOffer() const
{
    constexpr int many = 10;
    // Ten searches count as high whatever the sid. A single one is high unless the award's sid is
    // the plain recruiting warrant.
    const bool isHigh = m_type == OfficerAward::TenSearches || m_sid != ItemSid::recruitingWarrant;
    const int count = m_type == OfficerAward::TenSearches ? many : 1;
    const SearchCost cost = SearchCost::of(isHigh, count);
    // An offer without an order tells flushContinueNode() that the player can't repeat it now.
    if (!cost.isMet())
        return {};
    Offer again { .caption = Global::translate(count == many ? "explore_high_Stitle_2" : "explore_high_Stitle_1"),
        .cost = Global::translate("first_free"),
        .order = [isHigh, count] { orderSearch(isHigh, count); } };
    // A free search keeps the text for free, has no icon and leaves `owned` at -1, which hides the
    // row with the warrants.
    if (cost.count == 0)
        return again;
    again.icon = RewardLook::ofSid(cost.item).icon;
    again.cost = std::to_string(cost.count);
    again.owned = Global::player->getPropNum(cost.item);
    return again;
}

OfficerShowAwardScene::Offer OfficerShowAwardScene::boxOffer() const
{
    Ref<OfficerBox> box = OfficerBoxFactory::instance()->create<OfficerBox>(m_sid);
    // Counts the opening that would come next. With a limit of 5, four openings give 5 and the box
    // is offered; five give 6 and it isn't.
    const int next = OfficerSystem::instance().getTimeofTheOfficerBoxSidsAndTimeArray(m_sid) + 1;
    if (!box || next > box->getTimeLimit())
        return {};
    // A free box shows which opening of how many comes next in place of a price.
    const bool isFree = box->getType() == OfficerBox::Free;
    return { .caption = Global::translate("officer_box_open"),
        .icon = isFree ? "" : "resourse_small_gem.png",
        .cost = isFree ? Global::translate("generalsBox_showtime", next, box->getTimeLimit()) : std::to_string(box->getPrice()),
        .order = [box] { buyOfficerBox(*box); },
        .box = box->getIconSpriteName() };
}

void OfficerShowAwardScene::flushContinueNode()
{
    // Events can arrive while results still appear; the panel then waits until
    // showContinueLabelInfo() has cleared the steps.
    if (!canContinue() || !m_steps.empty())
        return;
    Node& panel = *part(continuePanel);
    const Offer next = offer();
    const bool isOffered = static_cast<bool>(next.order);
    panel.setVisible(isOffered);
    part(continueLabel)->setVisible(!isOffered);
    setCloseType(isOffered ? TapsDoNothing : CloseAtOnce);
    if (!isOffered)
        return;
    // The layout is centred, so the screen's lower edge lies this far below the layout's own. With
    // heights of 1136 and 960 it is 88, and the panel goes to -48, which is 40 above the edge.
    // With equal heights it goes to 27.
    const float overhang = (getContentSize().height - m_root->getContentSize().height) / 2;
    panel.setPositionY(-overhang + (overhang > 0 ? 40 : 27));

    auto* repeat = panel.getChildByPath<MenuItem>({ repeatMenu, repeatButton });
    // The order is copied into the handler because `next` ends with this method.
    repeat->setHandler([order = next.order](Object*) { order(); });
    setLabel(panel, repeatCaption, next.caption);
    setLabel(panel, closeCaption, Global::translate("sure"));
    auto* box = panel.getChildByTag<Sprite>(boxPicture);
    box->setVisible(!next.box.empty());
    if (!next.box.empty())
        setPicture(*box, next.box, 44);

    showCost(panel, next.icon, next.cost);
    Node& owned = *panel.getChildByTag(ownedRow);
    owned.setVisible(next.owned >= 0);
    if (next.owned >= 0)
        showOwned(owned, next.icon, next.owned);
}

void OfficerShowAwardScene::change(Object*, int code)
{
    // Goes straight to leave(), since close() would first reveal the remaining steps and stay
    // open.
    if (code == OfficerSystem::eventShowOver)
        leave();
    if (code == PlayerPushes::eventBag || code == OfficerSystem::eventState || code == LoginHandle::eventPlayerReplaced)
        flushContinueNode();
}
