/*
 * Compares an officer with his awakened form, shows what the awakening costs in copies and solder,
 * and starts it after a confirmation. The screen keeps only the officer's id; officer() looks him
 * up each time and gives null once he has no further form. The two forms are filled by init() and
 * again when change() hears of changed officers, while the costs and the button are left to
 * keepFresh(). The request itself goes out through OfficerHandler, and change() later decides when
 * the screen closes.
 */
#include "scene/officer/OfficerAwake.h"

#include "common/ItemSid.h"
#include "decor/GraySprite.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "dialogs/TipPanel.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/main/Rank.h"
#include "game/officer/OfficerHandler.h"
#include "game/officer/OfficerSystem.h"
#include "game/reward/RewardLook.h"
#include "game/shop/ScreenPropHandles.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"
#include "scene/officer/CostCell.h"
#include "scene/officer/OfficerComparison.h"
#include "scene/officer/OfficerShowAwardScene.h"
#include "ui/KeepFresh.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of officer_awakeingborder.ccbi
enum Part { Forms = 1, Copies, Solder, Buttons, Caption, Hint };
constexpr int awakenButton = 1;

int copiesOf(const OfficerInfo& officer)
{
    return OfficerSystem::instance().getTheNumberOfCardsAvailableForPromotingTheOfficerRankWithOfficerSid(officer.getTheSid());
}

// The button lies inside the tip, which is closed first so that it doesn't stay open over the
// workshop.
void jumpAwakePropMake(Object* button)
{
    ShowTips::close(as<Node>(button));
    openWorkshop();
}

} // namespace

// For an officer who can't awaken, init() fails and nothing opens.
void OfficerAwake::open(int officerId)
{
    if (auto screen = createNode<OfficerAwake>(officerId))
        screen->slideIn(zOnTop());
}

bool OfficerAwake::init(int officerId)
{
    // Has to be set before officer() is called below, which searches by this id.
    m_id = officerId;
    if (!PagedScreen::init("officerAwake") || !officer())
        return false;
    constexpr float margin = 8;
    m_content = LayoutReader::read("officer_awakeingborder.ccbi", this).root;
    const Size size = m_content->getContentSize();
    m_content->setPosition((getContentSize().width - size.width) / 2, margin);
    // The forms get the height that the title, the layout and both margins leave over: a screen of
    // 1000 with a title of 100 and a layout of 700 leaves 184.
    OfficerComparison::heighten(*m_content->getChildByTag(Forms), getContentSize().height - screenTitleHeight - size.height - 2 * margin);
    addChild(m_content);
    setLabel(*m_content, Caption, Global::translate("officer_Awake"));
    setLabel(*m_content, Hint, Global::translate("officer_Awake_Back"));
    m_content->getChildByPath<MenuItemSprite>({ Buttons, awakenButton })
        ->setDisabledImage(GraySprite::createWithSpriteFrameName("button_yellow_mid_normal.png"));
    flushOfficerAwakeInfo();
    keepFresh(m_content, [this](Node& content) { flushMatirals(content); });
    return true;
}

MenuItem::Handler OfficerAwake::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "officerSureAwake", { this, &OfficerAwake::officerSureAwake } },
            { "openAwakePropTip", { this, &OfficerAwake::openAwakePropTip } }, { "jumpAwakePropMake", jumpAwakePropMake } },
        PagedScreen::onResolveCCBCCMenuItemSelector(name));
}

// Explains solder, which an awakening costs, and offers the way to the screen where it is made.
void OfficerAwake::openAwakePropTip()
{
    const RewardLook look = RewardLook::of(AwardObj::Item, ItemSid::goldenSolder);
    TipPanel panel(look.name);
    panel.picture(look);
    panel.tell(look.description);
    panel.tell(Global::translate("officer_awake_obtain"));
    // With this screen as the owner, button names in the tip's document are resolved by
    // onResolveCCBCCMenuItemSelector() above, just like those of the screen's own layout.
    panel.add(LayoutReader::read("officer_awake_prop_tip.ccbi", this).root);
    panel.open();
}

bool OfficerAwake::hasWhatItTakes(const OfficerInfo& officer)
{
    return copiesOf(officer) >= officer.getOfficerAwakeNeedOfficerNum()
        && Global::player->checkOwnProp(ItemSid::goldenSolder, officer.getOfficerAwakeNeedSoulNum());
}

// Null if the id is no longer known, or if the officer has no form to awaken to, which a sid of 0
// marks. init() then refuses to open, and flushMatirals() does nothing; flushOfficerAwakeInfo()
// doesn't check, so its callers must.
const OfficerInfo* OfficerAwake::officer() const
{
    const OfficerInfo* found = OfficerSystem::instance().getTheOfficerInfoWithId(m_id);
    return found && found->getOfficerAfterAwakeSid() != 0 ? found : nullptr;
}

void OfficerAwake::flushOfficerAwakeInfo()
{
    const OfficerInfo& now = *officer();
    // The awakened form gets the rank and level he has now, so the comparison shows just what the
    // awakening itself changes.
    auto awakened = OfficerComparison::formOf(now, now.getOfficerAfterAwakeSid(), now.getRank(), now.getLevel());
    OfficerComparison::fillWithSkills(*m_content->getChildByTag(Forms), now, *awakened);
}

void OfficerAwake::flushMatirals(Node& content) const
{
    // This can run after the awakening, while the screen still waits under the award show; the
    // costs then stay as they were last drawn.
    const OfficerInfo* now = officer();
    if (!now)
        return;
    RewardLook copy = RewardLook::of(AwardObj::Officer, now->getTheSid());
    copy.name += "\nLv.1 " + Rank::nameOf(1);
    CostCell::fill(*content.getChildByTag(Copies), copy, copiesOf(*now), now->getOfficerAwakeNeedOfficerNum());
    CostCell::fill(*content.getChildByTag(Solder), RewardLook::of(AwardObj::Item, ItemSid::goldenSolder),
        Global::player->getPropNum(ItemSid::goldenSolder), now->getOfficerAwakeNeedSoulNum());
    content.getChildByPath<MenuItem>({ Buttons, awakenButton })->setEnabled(hasWhatItTakes(*now));
}

void OfficerAwake::officerSureAwake()
{
    // The handler captures the id and not the screen, so the answer doesn't depend on the screen
    // still being there.
    PromptDialogLayer::ask(
        Global::translate("officerawake_tip1"), "confirm", [id = m_id](Object*) { make<OfficerHandler>()->officerAwakeUp(id); });
}

// When the officer awakens, this screen stays open under the award show and closes with it.
void OfficerAwake::change(Object*, int code)
{
    if (code == OfficerShowAwardScene::eventAwakeningSeen)
        return close();
    if (!OfficerSystem::changesOfficers(code))
        return;
    // If he can still awaken, the forms are drawn anew. If he has just awakened and is still found
    // by his id, neither branch runs, and the screen waits for eventAwakeningSeen.
    if (officer())
        flushOfficerAwakeInfo();
    else if (code == LoginHandle::eventPlayerReplaced || !OfficerSystem::instance().getTheOfficerInfoWithId(m_id))
        // The officer is gone, or a new login has awakened him: then no award show will close this screen.
        close();
}
