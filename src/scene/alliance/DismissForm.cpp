/*
 * Makes the player type a fixed word before his alliance is dissolved. Only a matching word closes
 * the form and leads on to the request; the form also closes by itself once he has left the
 * alliance for which it was opened.
 */
#include "scene/alliance/DismissForm.h"

#include "decor/TypedName.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/Tell.h"
#include "kit/str_kit.h"

using namespace engine;

namespace {
enum Part { Question = 1, WordBox = 4 }; // nodes of dismiss_alliance_prompt.ccbi
}

bool DismissForm::init()
{
    if (!FormScreen::init("dismiss_alliance_prompt.ccbi"))
        return false;
    m_allianceId = Alliance::ownId();
    setText({ Question }, question());
    m_word = addBox({ WordBox }, static_cast<int>(std::char_traits<char>::length(DISMISS_STRING)), false);
    return true;
}

std::string DismissForm::question() { return Global::translate("input_dismiss", DISMISS_STRING, DISMISS_STRING); }

MenuItem::Handler DismissForm::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "sureDismissAlliance", { this, &DismissForm::dismiss } }, { "cancelDismissAlliance", { this, &DismissForm::close } } });
}

void DismissForm::dismiss()
{
    using Word = std::basic_string_view<char, str_kit::ignorecase_traits>;
    std::string word = typedName(*m_word);
    // Upper and lower case count as equal, so "DISMISS" passes too. Any other word leaves the form
    // open and shows the question again.
    if (Word(word.data(), word.size()) != Word(DISMISS_STRING))
        return toastText(question());
    // The form closes even if the check below then holds back the request. Nothing after this uses
    // the form's members.
    close();
    const Alliance* alliance = Alliance::own();
    if (alliance && !alliance->checkDeclareWarLimit())
        make<AllianceHandler>()->dismissAlliance();
}

void DismissForm::change(Object*, int code)
{
    if (AllianceMembership::hasLeft(code, m_allianceId))
        close();
}
