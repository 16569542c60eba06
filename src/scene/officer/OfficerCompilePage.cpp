/*
 * Lets the player choose one officer, previews what comes back if he writes a book, and sends the
 * order after a confirmation. The page keeps just the officer's id; chosen() looks him up and
 * checks him again at each use, so news can't leave an unfit officer on show. Every change of the
 * choice goes through choose() to flush(), which redraws the page. compile() builds its question
 * partly from the warning that flush() has put on the page.
 */
#include "scene/officer/OfficerCompilePage.h"

#include "common/OfficerRules.h"
#include "decor/GraySprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/core/Tell.h"
#include "game/officer/OfficerHandler.h"
#include "game/officer/OfficerSystem.h"
#include "sample/Factories.h"
#include "scene/activity/AwardIcons.h"
#include "scene/building/SpeedUp.h"
#include "scene/officer/OfficerCard.h"
#include "scene/officer/OfficerChoiceScene.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of OfficerCompilingbooks.ccbi
enum Part { Card = 1, Free, Buttons, ChoiceCaption, CompileCaption, Returns, Warning = 7, ReturnTitle, Info, Price, RemoveMenu };
enum Button { Choose = 1, Compile };

// Serves both as the filter for the officers on offer and as the check on the one already chosen,
// so the two can't disagree.
bool canCompile(const OfficerInfo& officer) { return officer.getLevel() > 1 && !officer.getIsInUse() && !officer.getIsAwake(); }

// How many officers the player gets back: the one who writes the book, and all whom his promotions have used up.
int getOfficerNumByBreak(const OfficerInfo& officer)
{
    // Going from rank r to r + 1 costs the entry at index r - 1. With needs of 2 and 4, an officer
    // of rank 3 gives 1 + 2 + 4 = 7. At rank 1, or if the kind is unknown, the result is 1.
    auto* kind = OfficerFactory::instance()->getSample<OfficerInfo>(officer.getTheSid());
    int count = 1;
    for (int rank = 1; kind && rank < officer.getRank(); ++rank)
        count += Global::costAtIndex(kind->getPromoteRankCardsNumberNeededArray(), rank - 1);
    return count;
}

} // namespace

bool OfficerCompilePage::init()
{
    if (!Node::init())
        return false;
    m_content = LayoutReader::read("OfficerCompilingbooks.ccbi").root;
    setContentSize(m_content->getContentSize());
    addChild(m_content);
    const std::pair<Part, const char*> texts[] = { { ChoiceCaption, "officer_withdrawal_add" }, { CompileCaption, "officer_Compile" },
        { ReturnTitle, "officer_withdrawal_return" }, { Info, "officer_withdrawal_info" } };
    for (auto [part, key] : texts)
        setLabel(*m_content, part, Global::translate(key));
    setLabel(*m_content, Price, std::to_string(OfficerSystem::gemCost));
    auto* compileButton = m_content->getChildByPath<MenuItemSprite>({ Buttons, Compile });
    // This picture appears while flush() keeps the button disabled, that is, while no fit officer
    // is chosen.
    compileButton->setDisabledImage(GraySprite::createWithSpriteFrameName("button_yellow_mid_normal.png"));
    compileButton->setHandler([this](Object*) { compile(); });
    m_content->getChildByPath<MenuItem>({ Buttons, Choose })->setHandler([this](Object*) { choiceOfficer(); });
    m_content->getChildByPath<MenuItem>({ RemoveMenu, 1 })->setHandler([this](Object*) { choose(0); });
    // Comes last, because it reaches into m_content and sets the first, empty state of the page.
    flush();
    return true;
}

OfficerInfo* OfficerCompilePage::chosen() const
{
    // Null if the officer is gone or no longer fit. m_officer isn't cleared then, so he shows up
    // again at the next flush() if he becomes fit once more.
    OfficerInfo* officer = OfficerSystem::instance().getTheOfficerInfoWithId(m_officer);
    return officer && canCompile(*officer) ? officer : nullptr;
}

void OfficerCompilePage::flush()
{
    constexpr int bestOfPlain = 2; // for officers above this quality, the page shows a warning
    const OfficerInfo* officer = chosen();
    // The card, its remove button and the returns show together; Free is their opposite and marks
    // the empty place.
    for (auto [part, isShown] : { std::pair(Card, officer != nullptr), { RemoveMenu, officer != nullptr }, { Returns, officer != nullptr },
             { ReturnTitle, officer != nullptr }, { Free, !officer } })
        m_content->getChildByTag(part)->setVisible(isShown);
    m_content->getChildByPath<MenuItem>({ Buttons, Compile })->setEnabled(officer != nullptr);
    // Up to two lines, one for quality and one for chips, joined by a line break. An officer of
    // quality 3 with chips gets both, one of quality 2 without chips gets none. The label is set
    // even if the text is empty, which wipes the warning of the officer before.
    std::string warning;
    if (officer) {
        OfficerCard::setOfficerInfo(*officer, *m_content->getChildByPath({ Card, OfficerCard::DetailCard }));
        OfficerCard::setOfficerPropertyNew(*officer, *m_content->getChildByPath({ Card, OfficerCard::DetailProperties }));
        AwardIcons::commonCreateAwardIcon(*m_content->getChildByTag(Returns),
            { { AwardObj::OfficerMerits, OfficerSystem::getOfficerTotalFeat(*officer) },
                { AwardObj::Officer, getOfficerNumByBreak(*officer), officer->getTheSid() } });
        if (officer->getQuality() > bestOfPlain)
            warning = Global::translate("officer_withdrawal_return_tip");
        if (officer->isHaveEquip())
            warning += (warning.empty() ? "" : "\n") + Global::translate("officer_withdrawal_return_tip1");
    }
    setLabel(*m_content, Warning, warning);
}

void OfficerCompilePage::choose(int officer)
{
    m_officer = officer;
    flush();
}

void OfficerCompilePage::choiceOfficer()
{
    // fit is the page's own list, so filtering and reversing it leaves the order in OfficerSystem
    // alone.
    OfficerSystem::Officers fit = OfficerSystem::instance().getTheOfficersArray();
    std::erase_if(fit, [](const auto& officer) { return !canCompile(*officer); });
    if (fit.empty())
        return PromptManager::instance()->addMsgInstance(Global::translate("officer_withdrawal_nobody"), PromptManager::timeToRead);
    // The choice panel keeps the order it is given, apart from putting the ticked officer first,
    // so the last officers of the system's list come near the top.
    std::ranges::reverse(fit);
    // The panel may answer after the page is gone, hence the weak reference. An empty answer is
    // possible, as the player can confirm without a tick, and it empties the place.
    auto take = [page = Weak<OfficerCompilePage>(this)](const std::vector<int>& ids) {
        if (page)
            page->choose(ids.empty() ? 0 : ids.front());
    };
    // Asks chosen() rather than m_officer, so that an officer who is no longer fit isn't passed on
    // as ticked.
    OfficerChoiceScene::create(fit, 1, chosen() ? std::vector { m_officer } : std::vector<int>(), take)->show();
}

void OfficerCompilePage::compile()
{
    const OfficerInfo* officer = chosen();
    // The officer may have changed since the last flush() enabled the button.
    if (!officer)
        return;
    // The order brings officers back, so it is refused as soon as the number reaches the limit,
    // before the player is asked to pay.
    if (OfficerSystem::instance().getTheOfficersArray().size() >= OfficerRules::mostOfficers)
        return toast("officer_max_num_limit");
    std::string question
        = Global::translate("officer_withdrawal_return_info", Global::translate(officer->getName()), OfficerSystem::gemCost);
    // Takes the warning from the label, so the question repeats exactly what the page shows. A
    // change to that label's text changes the question, too.
    if (const std::string& warning = m_content->getChildByTag<Label>(Warning)->getString(); !warning.empty())
        question += "\n" + warning;
    // The answer comes later, so the lambda holds the id by value and neither the page nor the
    // officer. The order stays with the officer named in the question, even if the choice changes
    // meanwhile.
    SpeedUp::askWith(
        question, OfficerSystem::gemCost, "officer_Compile", SpeedUp::NoKind, [id = m_officer] { make<OfficerHandler>()->writeBook(id); });
}
