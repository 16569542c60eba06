/*
 * Shows one member of the player's alliance and the orders that the player may give about him. The
 * popup keeps only the member's id and looks him up through member() each time, so fill() can run
 * after any event and closes the popup when he is gone. Orders go through a question first: ask()
 * for those about the member, exitAlliance() for the player's own leaving. Buttons that can't be
 * used may have a node beside them that tells why when touched; whyNot() picks the text.
 */
#include "scene/alliance/AllianceMemberSettingScene.h"

#include "decor/BalancedLines.h"
#include "decor/GraySprite.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "sample/role/Player.h"
#include "scene/GreyReason.h"

using namespace engine;

namespace {

// Nodes of allianceMemberSetting.ccbi
enum Part { Buttons = 2, Name = 4, RemoveCaption = 9, Donations = 12 };
// Items of the menu Buttons
enum Item { Lead = 1, Help, Follow, Mail, Whisper, Remove, Leave, FirstReason = 20 };

constexpr struct {
    int item;
    const char* picture;
} buttons[] = { { Lead, "ty_97.png" }, { Help, "ty_95.png" }, { Follow, "ty_99.png" }, { Mail, "ty_40.png" }, { Whisper, "ty_40.png" },
    { Remove, "alliance_leave.png" }, { Leave, "alliance_leave.png" } };

// Ties each office to its button and its question. showOffices() and askForOffice() both use the
// table, so a new office needs an entry here.
constexpr struct {
    int office;
    int item;
    const char* question;
} offices[] = { { MemberInfo::Leader, Lead, "alliance_member_setting_set_tip_1" },
    { MemberInfo::Deputy, Help, "alliance_member_setting_set_tip_2" },
    { MemberInfo::Ordinary, Follow, "alliance_member_setting_set_tip_3" } };

std::string officeName(int office) { return Global::translate("alliance_military_" + std::to_string(office)); }

// Runs the order only on confirmation. The dialog comes back through a weak reference, so the
// caller can close it later without keeping it alive.
void askSure(const std::string& question, std::function<void()> order, Weak<PromptDialogLayer>& shown)
{
    auto dialog = PromptDialogLayer::create(
        {}, question, { Global::translate("confirm"), [order = std::move(order)](Object*) { order(); } }, { Global::translate("cancel") });
    dialog->show();
    shown = dialog.get();
}

} // namespace

bool AllianceMemberSettingScene::init(int memberId)
{
    m_memberId = memberId;
    // The id must be set before this, since member() searches by it. For an unknown member the
    // popup isn't created.
    if (!member() || !PopupScreen::init("allianceMemberSetting.ccbi"))
        return false;
    // The layout's buttons get a grey copy of their picture for the disabled state.
    for (const auto& button : buttons)
        part<MenuItemSprite>({ Buttons, button.item })->setDisabledImage(GraySprite::createWithSpriteFrameName(button.picture));
    for (int item : { Lead, Help, Follow, Remove })
        addReason(item);
    fill();
    return true;
}

void AllianceMemberSettingScene::addReason(int item)
{
    // Asks whyNot() at the touch, so the text fits the ranks at that moment.
    auto tellWhy = [this, item](Object*) {
        if (const char* text = whyNot(item))
            toast(text);
    };
    // The tag lets fill() find the node again: Follow is 3, so its reason is 23. These tags must
    // stay clear of the items' own, 1 to 7.
    addGreyReason(*part<MenuItem>({ Buttons, item }), tellWhy)->setTag(FirstReason + item);
}

// Gives the key of the text to show, or null when there is nothing to explain.
const char* AllianceMemberSettingScene::whyNot(int item) const
{
    const bool isLeader = Alliance::own() && Alliance::own()->getOwnMilitaryRank() == MemberInfo::Leader;
    if (item != Remove)
        return isLeader ? nullptr : "limit_boss_operate";
    // On the player's own entry fill() hides Remove and shows Leave, so Remove's reason speaks for
    // Leave: a leader can't leave, and anybody else can.
    if (isSelf())
        return isLeader ? "alliance_leader_stays" : nullptr;
    return isLeader ? nullptr : "member_limit";
}

void AllianceMemberSettingScene::onExit()
{
    // An open question is about this member and must not outlive the popup. The reference is empty
    // if the question has already gone.
    if (m_question)
        m_question->close();
    PopupScreen::onExit();
}

MemberInfo* AllianceMemberSettingScene::member() const { return Alliance::own() ? Alliance::own()->getMember(m_memberId) : nullptr; }
bool AllianceMemberSettingScene::isSelf() const { return m_memberId == Global::player->getId(); }

// Brings every text and button in line with the current state. It can run any number of times, as
// it sets both the shown and the hidden, the enabled and the disabled.
void AllianceMemberSettingScene::fill()
{
    const MemberInfo* shown = member();
    if (!shown)
        return close();
    constexpr float roomForName = 420;
    // Safe to use without a check, because member() finds nobody when there is no alliance.
    int own = Alliance::own()->getOwnMilitaryRank();
    int office = shown->getMilitaryRank();
    setText(Name, shown->getMemberName());
    fit(*part<Label>({ Name }), roomForName);
    setText(Donations, Global::translate("alliance_member_setting_donate", shown->getDonateValue()));
    setText(RemoveCaption, Global::translate(isSelf() ? "exit_alliance" : "alliance_member_setting_remove"));
    part({ Buttons, Remove })->setVisible(!isSelf());
    part({ Buttons, Leave })->setVisible(isSelf());
    enable(Leave, own != MemberInfo::Leader);
    // Only somebody of lower rank can be removed. This also rules out the player himself, whose
    // rank is not below his own.
    enable(Remove, office < own);
    enable(Mail, !isSelf());
    enable(Whisper, !isSelf());
    showOffices(own, office);
    for (int item : { Lead, Help, Follow, Remove })
        part({ Buttons, FirstReason + item })->setVisible(whyNot(item) != nullptr);
}

// Enables the buttons that give the member another office, which only the leader may do.
void AllianceMemberSettingScene::showOffices(int own, int office)
{
    // For a leader looking at a deputy, Lead and Follow are enabled and Help is not, as he holds
    // that office already. For a leader looking at himself all three are off.
    for (const auto& entry : offices)
        enable(entry.item, own == MemberInfo::Leader && office < own && entry.office != office);
}

void AllianceMemberSettingScene::enable(int item, bool isEnabled) { part<MenuItem>({ Buttons, item })->setEnabled(isEnabled); }

MenuItem::Handler AllianceMemberSettingScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // Looks the member up at the press, so the screen gets his current name; if he has gone,
    // nothing opens.
    auto open = [this](const char* screen) {
        return [this, screen](Object*) {
            if (const MemberInfo* shown = member()) {
                auto receiver = make<String>(shown->getMemberName());
                openScreen(screen, receiver.get());
            }
        };
    };
    return handlerNamed(name,
        { { "close", { this, &AllianceMemberSettingScene::close } },
            { "removeMember", { this, &AllianceMemberSettingScene::removeMember } },
            { "setLeader", [this](Object*) { askForOffice(MemberInfo::Leader); } },
            { "setDeputyLeader", [this](Object*) { askForOffice(MemberInfo::Deputy); } },
            { "setMember", [this](Object*) { askForOffice(MemberInfo::Ordinary); } }, { "writeEmail", open("WriteEmailBorder") },
            { "whisper", open("MessageScene") }, { "exitAlliance", [](Object*) { exitAlliance(); } } });
}

void AllianceMemberSettingScene::ask(const char* question, Order order)
{
    const MemberInfo* shown = member();
    if (!shown)
        return;
    // Keeps the id and not the name, since the member may be renamed or leave while the question
    // is open. The order gets the name he has at confirmation; if he is gone, a toast says so.
    auto sure = [id = m_memberId, order = std::move(order)] {
        if (const MemberInfo* meant = Alliance::own() ? Alliance::own()->getMember(id) : nullptr)
            order(meant->getMemberName());
        else
            toast("alliance_member_gone");
    };
    askSure(Global::translate(question, shown->getMemberName()), sure, m_question);
}

void AllianceMemberSettingScene::removeMember()
{
    ask("alliance_member_setting_remove_tip", [](const std::string& name) { make<AllianceHandler>()->removeMember(name); });
}

void AllianceMemberSettingScene::askForOffice(int office)
{
    // The three callers pass only offices from the table, so the search finds an entry.
    auto* asked = std::ranges::find(offices, office, [](const auto& entry) { return entry.office; });
    ask(asked->question, [office](const std::string& name) {
        // Handing over the leadership is held back while checkDeclareWarLimit() reports a limit;
        // the other offices don't depend on it. ask() has made sure by now that there is an
        // alliance.
        if (office != MemberInfo::Leader || !Alliance::own()->checkDeclareWarLimit())
            make<AllianceHandler>()->setMilitaryRank(name, office);
    });
}

void AllianceMemberSettingScene::exitAlliance()
{
    if (!Alliance::own())
        return;
    auto sure = [id = Alliance::own()->getId()] {
        // While the question was open, the player may have been removed, and even have joined another alliance.
        if (Alliance::own() && Alliance::own()->getId() == id)
            make<AllianceHandler>()->quitAlliance();
    };
    // A local reference and not m_question, so onExit() doesn't close this question and it can
    // stay open after the popup.
    Weak<PromptDialogLayer> shown;
    askSure(Global::translate("alliance_scene_quit_tip"), sure, shown);
}

void AllianceMemberSettingScene::change(Object*, int code)
{
    // fill() closes the popup if the member is gone and otherwise just refreshes it, so the event
    // need not say whom it concerns.
    if (AllianceMembership::hasEnded(code) || code == Alliance::eventMemberRemoved || code == Alliance::eventMemberRenamed
        || code == Alliance::eventMemberDonated || code == LoginHandle::eventPlayerReplaced)
        fill();
}

void AllianceMemberSettingScene::changeO(Object* source, int code, Object* object)
{
    if (code != Alliance::eventOffice)
        return;
    const MemberInfo* shown = member();
    auto* office = as<Integer>(source);
    // Another member's new office only refreshes the popup, but it must do that: it may be the
    // player's own, which changes what he may do here. A popup that is already closing shows no
    // toast.
    if (!shown || !office || textOf(object) != shown->getMemberName() || isClosing())
        return fill();
    if (!isSelf()) // the push shows the player himself another toast
        toast("alliance_member_setting_set_sucess", shown->getMemberName(), officeName(office->value));
    close();
}
