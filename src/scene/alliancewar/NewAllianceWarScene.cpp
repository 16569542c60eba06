/*
 * Runs the main screen of the alliances' war, which shows either a panel for enrolment or the two
 * sides of the battle, beside a page of rules or prizes. open builds the screen, slides it in and
 * asks the server for the war's data if the stage is still unknown. flushView chooses the panel
 * from the stage and from whether the alliance has enrolled, and the events in change and changeO
 * either call it again or ask for fresh data. A scheduled showClock keeps the time and the waiting
 * text moving.
 */
#include "scene/alliancewar/NewAllianceWarScene.h"

#include "classLoad/ClassLoader.h"
#include "common/AllianceLimits.h"
#include "decor/BalancedLines.h"
#include "dialogs/OnTop.h"
#include "engine/action/Actions.h"
#include "engine/text/Label.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliancewar/AllianceWar.h"
#include "game/alliancewar/NewAllianceWarHandle.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "scene/EndScreen.h"
#include "scene/PageArrows.h"
#include "scene/activity/ActivityRow.h"
#include "scene/alliancewar/NewAllianceWarFleet.h"
#include "scene/alliancewar/NewAllianceWarPkScene.h"
#include "scene/alliancewar/WarSides.h"
#include "ui/BuildScrollView.h"
#include "ui/ListPlace.h"
#include "ui/PlaceBehind.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<NewAllianceWarScene> newAllianceWarScene("NewAllianceWarScene");

enum Part { Enrolment = 2, Clock = 4, Rules, Prizes, Battle }; // nodes of NewAllianceWarEnrollScene.ccbi
enum PagePart { List = 2, Arrow };
enum EnrolmentPart { FirstCaption = 1, FirstValue = 5, Hint = 10, Buttons, ButtonText, Name = 15 };
constexpr int button = 1;

using Manager = NewAllianceWarManager;
Manager& war() { return Manager::getInstance(); }

std::string ofNeeded(std::int64_t value, int needed) { return std::to_string(value) + "/" + std::to_string(needed); }

// The goods are a flat list of pairs, a sid and then its count, so { 101, 2, 205, 1 } gives two
// rewards behind the gems. The loop needs both halves of a pair and leaves out a last sid without
// a count. A sid that has a sample in PropFactory becomes an item, and one without becomes
// equipment.
std::vector<AwardObj> rewardsOf(allianceWarAward& prize)
{
    std::vector<AwardObj> rewards { { AwardObj::Gems, prize.getGemNum() } };
    const std::vector<int>& goods = prize.getAwardSidArray();
    for (std::size_t i = 0; i + 1 < goods.size(); i += 2)
        rewards.emplace_back(PropFactory::instance()->getSample(goods[i]) ? AwardObj::Item : AwardObj::Equipment, goods[i + 1], goods[i]);
    return rewards;
}

// Joins two movements that run at once: the sway, whose direction comes from the sign of step, and
// an endless shrinking to 0.8 and growing back to full size.
void beckon(Node& arrow, float step)
{
    swayArrow(arrow, -step);
    arrow.runAction(repeatForever(sequence(scaleTo(0.8f, 0.8f), delay(0.1f), scaleTo(0.5f, 1))));
}

} // namespace

struct NewAllianceWarScene::Condition {
    const char* caption;
    std::string value;
    bool isMet = true;
};

// A hint, and the button below the conditions. Without a caption there is no button.
struct NewAllianceWarScene::Offer {
    const char* hint;
    const char* caption = nullptr;
    MenuItem::Handler handler {};
};

void NewAllianceWarScene::open(Object*)
{
    if (!Alliance::own() || !init())
        return;
    slideIn(zOnTop());
    // init has already called flushView, but that returns early while the stage is unknown. The
    // panels therefore wait for the data asked for here and for an event that calls flushView
    // again.
    if (war().getNewAllianceWarStage() == Manager::Unknown)
        return make<NewAllianceWarHandle>()->flushAllianceData();
    war().no_enroll_stage_check();
}

bool NewAllianceWarScene::init()
{
    if (!SlidingScreen::init("NewAllianceWarEnrollScene.ccbi"))
        return false;
    // The lower order puts the two sides beneath the battle panel's button and its text.
    m_root->getChildByTag(Battle)->addChild(WarSides::create(), -1);
    createPages();
    showPage(Rules);
    flushView();
    // Fills the clock at once instead of leaving it empty until the first scheduled call.
    showClock();
    schedule(&NewAllianceWarScene::showClock, 1);
    return true;
}

void NewAllianceWarScene::createPages()
{
    constexpr float step = 10;
    auto fill = [this](Part page, const ListItems& items) {
        Node* place = m_root->getChildByPath({ page, List });
        place->addChild(BuildScrollView::create(place->getContentSize(), items, this, 6, {}, 4));
    };
    fill(Rules, ListItems(std::vector { make<String>("new2AllianceWarRule_body") }));
    ListItems prizes(Manager::getAwardArray());
    // The introduction goes in as a String among the prizes, so createInfoNode turns it into text
    // and the rest into award rows.
    prizes.insert(prizes.begin(), make<String>("new2AllianceWarRule_subBody_1"));
    fill(Prizes, prizes);
    beckon(*m_root->getChildByPath({ Rules, Arrow, button }), -step);
    beckon(*m_root->getChildByPath({ Prizes, Arrow, button }), step);
}

// Serves the lists of both pages and tells their items apart by type. A prize becomes an award
// row; anything else has to be a String that holds a translation key, since its value is read
// without a check.
Ref<Node> NewAllianceWarScene::createInfoNode(Object* item)
{
    constexpr float margin = 14;
    constexpr Color3 pale { 215, 233, 244 };
    if (auto* prize = as<allianceWarAward>(item))
        return ActivityRow::create(Global::translate(prize->gettitleDes()), rewardsOf(*prize));
    // The height of 0 lets the text take as many lines as it needs at the given width. The cell is
    // then made 14 higher than the text, which leaves 7 below it and 7 above.
    auto text = Label::create(str_kit::replace(Global::translate(as<String>(item)->value), "#n", "\n"), "Helvetica", 20,
        { listWidth - 2 * margin, 0 }, HorizontalAlignment::Left);
    text->setColor(pale);
    text->setAnchorPoint(0, 0);
    text->setPosition(margin, margin / 2);
    auto cell = Node::create();
    cell->setContentSize(listWidth, text->getContentSize().height + margin);
    cell->addChild(text);
    return cell;
}

// Leaves one of the two pages visible when given Rules or Prizes. The enrolment and battle panels
// aren't touched, as flushView switches those.
void NewAllianceWarScene::showPage(int page)
{
    for (int other : { Rules, Prizes })
        m_root->getChildByTag(other)->setVisible(other == page);
}

void NewAllianceWarScene::flushView()
{
    const int stage = war().getNewAllianceWarStage();
    // the player has just lost his alliance, or the server hasn't told the war's stage yet
    if (!Alliance::own() || stage == Manager::Unknown)
        return;
    // NewAllianceWar_RankLayer ends itself on this event, so an open ranking goes away when a new
    // enrolment comes up.
    if (stage == Manager::Enrolment)
        fire(Manager::eventEnrolmentShown);
    // While enrolment is open, even an enrolled alliance sees the enrolment panel, because its
    // members still choose their ships there. An alliance that hasn't enrolled keeps that panel in
    // the later stages too and never gets to the battle.
    const bool isBattle = war().getenrollStage() && stage != Manager::Enrolment;
    m_root->getChildByTag(Enrolment)->setVisible(!isBattle);
    m_root->getChildByTag(Battle)->setVisible(isBattle);
    if (isBattle)
        showBattle();
    else if (war().getenrollStage())
        showPlayerEnrolment();
    else
        showAllianceEnrolment();
}

// Shows the conditions under which an alliance can enrol. They only inform the player, since the server checks them.
void NewAllianceWarScene::showAllianceEnrolment()
{
    // flushView has checked that the player has an alliance, so own() can be used here without
    // another test.
    const int level = Alliance::own()->getLevel();
    const std::int64_t material = AllianceWar::instance().getResource().getAllianceCollect();
    const bool isOpen = war().getNewAllianceWarStage() == Manager::Enrolment;
    const bool isOfficer = Alliance::own()->getOwnMilitaryRank() != MemberInfo::Ordinary;
    // An ordinary member gets a hint without a button while enrolment is open, and after that
    // every rank gets the other hint. Only an officer in the open stage gets the button that
    // enrols the alliance.
    Offer offer { isOpen ? "new2AllianceWarText_28" : "newAllianceWarText_6" };
    if (isOpen && isOfficer)
        offer = { "new2AllianceWarText_1", "new2AllianceWarText_6", [](Object*) { Manager::enrollAllianceWar(); } };
    // The first condition is fixed as unmet because flushView comes here only while the alliance
    // hasn't enrolled. The other two compare a value with its limit: a level of 3 with 5 needed
    // would read 3/5 in red, and 5/5 would be green.
    showEnrolment({ { "newAllianceWarText_1", Global::translate("newAllianceWarText_check_2"), false },
                      { "newAllianceWarText_2", ofNeeded(level, AllianceLimits::hegemonyLevel), level >= AllianceLimits::hegemonyLevel },
                      { "newAllianceWarText_4", ofNeeded(material, AllianceLimits::hegemonyMaterial),
                          material >= AllianceLimits::hegemonyMaterial } },
        offer);
}

// Runs once the alliance itself has enrolled, so the first line is met by default. The third line
// only informs: it counts the enrolled players against all members and stays green whatever the
// number is. The button to choose ships is offered until the player has enrolled.
void NewAllianceWarScene::showPlayerEnrolment()
{
    const bool hasEnrolled = war().getPlayerEnrollStage();
    Offer offer { "new2AllianceWarText_29" };
    if (!hasEnrolled)
        offer = { "new2AllianceWar_chooseShips", "new2AllianceWarText_7", [](Object*) { NewAllianceWarFleet::create()->show(zOnTop()); } };
    const int members = static_cast<int>(Alliance::own()->getMemberArray().size());
    showEnrolment(
        { { "newAllianceWarText_1", Global::translate("newAllianceWarText_check_1") },
            { "new2AllianceWarText_2", Global::translate(hasEnrolled ? "new2AllianceWarText_3" : "new2AllianceWarText_4"), hasEnrolled },
            { "new2AllianceWarText_5", ofNeeded(war().getEnrollPlayerNum(), members) } },
        offer);
}

// Writes both kinds of enrolment into the same labels, which are found by tag. Condition 0 uses
// the tags 1 and 5, condition 1 uses 2 and 6, and condition 2 uses 3 and 7. At most four
// conditions fit, since a fifth caption would get the tag of the first value.
void NewAllianceWarScene::showEnrolment(const std::vector<Condition>& conditions, const Offer& offer)
{
    constexpr Color3 green { 0, 255, 0 }, red { 255, 0, 0 };
    constexpr float roomForName = 540, roomForHint = 560, roomBesideButton = 376;
    Node* panel = m_root->getChildByTag(Enrolment);
    auto label = [panel](int tag, const std::string& text) {
        auto* found = panel->getChildByTag<Label>(tag);
        found->setString(text);
        return found;
    };
    fit(*label(Name, Alliance::own()->getName()), roomForName);
    int line = 0;
    for (const Condition& condition : conditions) {
        Label* caption = label(FirstCaption + line, Global::translate(condition.caption));
        Label* value = label(FirstValue + line, condition.value);
        value->setColor(condition.isMet ? green : red);
        placeBehind(*value, *caption);
        ++line;
    }
    // With a button beside it, the hint wraps at 376 instead of 560. The height of 0 leaves the
    // number of lines open.
    label(Hint, Global::translate(offer.hint))->setDimensions(offer.caption ? roomBesideButton : roomForHint, 0);
    label(ButtonText, offer.caption ? Global::translate(offer.caption) : "");
    auto* item = panel->getChildByPath<MenuItem>({ Buttons, button });
    // Both are set on each call, because the panel is used again when the offer changes. Without a
    // caption, the button is hidden and the earlier handler is replaced by an empty one.
    item->setVisible(offer.caption != nullptr);
    item->setHandler(offer.handler);
}

// While opponents are being matched, the button is hidden and its text is left alone, because
// showClock writes the waiting text into the same label. After that, the caption depends on
// whether the war is decided.
void NewAllianceWarScene::showBattle()
{
    const bool isMatching = war().getNewAllianceWarStage() == Manager::Matching;
    m_root->getChildByPath({ Battle, Buttons, button })->setVisible(!isMatching);
    if (!isMatching)
        setLabel(
            *m_root, { Battle, ButtonText }, Global::translate(war().isDecided() ? "newAllianceWarButton_3" : "new2AllianceWarText_22"));
}

void NewAllianceWarScene::showClock()
{
    constexpr int mostDots = 3;
    setLabel(*m_root, Clock, war().getNowCenterTime());
    // Past this test the alliance is in the battle panel and waits for its opponent. In any other
    // state, writing on would cover the caption that showBattle has set.
    if (!war().getenrollStage() || war().getNewAllianceWarStage() != Manager::Matching)
        return;
    setLabel(
        *m_root, { Battle, ButtonText }, Global::translate("new2AllianceWarText_24") + std::string(static_cast<std::size_t>(m_dots), '.'));
    // The number of dots runs 0, 1, 2, 3 and then back to 0, as (3 + 1) % 4 is 0.
    m_dots = (m_dots + 1) % (mostDots + 1);
}

MenuItem::Handler NewAllianceWarScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", [this](Object*) { close(); } }, { "showAwardNode", [this](Object*) { showPage(Prizes); } },
            { "backInfo", [this](Object*) { showPage(Rules); } }, { "enterFightScene", [](Object*) { NewAllianceWarPkScene::show(); } } });
}

void NewAllianceWarScene::change(Object*, int code)
{
    // Comes first, since a screen without an alliance has nothing left to show or to ask for.
    if (AllianceMembership::hasEnded(code))
        return endScreen(*this, nullptr);
    // A new stage or a replaced player makes what is held here outdated, so the server is asked
    // again. The other events only redraw from data that the client already has.
    switch (code) {
    case Manager::eventStage:
    case LoginHandle::eventPlayerReplaced:
        return make<NewAllianceWarHandle>()->flushAllianceData();
    case Manager::eventChanged:
    case Alliance::eventLevel:
    case Alliance::eventMemberAdded:
    case Alliance::eventMemberRemoved:
    case AllianceWar::eventPoints:
        flushView();
    }
}

void NewAllianceWarScene::changeO(Object*, int code, Object*)
{
    // The player's rank decides whether showAllianceEnrolment offers him the button.
    if (code == Alliance::eventOffice)
        flushView();
    if (code == Manager::eventRound) // asks for the fights' results and for the fighters who are left
        make<NewAllianceWarHandle>()->flushAllianceData();
}
