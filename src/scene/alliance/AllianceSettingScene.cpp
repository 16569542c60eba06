/*
 * Fills two text boxes with the alliance's texts and sends both together when the player saves.
 * Each box remembers the text that the alliance last had, which lets followAlliance refresh an
 * untouched box and leave a draft alone. Events start that refresh, and the form closes once the
 * player has left the alliance for which it was opened.
 */
#include "scene/alliance/AllianceSettingScene.h"

#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"

using namespace engine;

namespace {

// Nodes of allianceSetting.ccbi
constexpr int infoPlace = 11;
constexpr int noticePlace = 12;
constexpr int longestText = 250;

} // namespace

bool AllianceSettingScene::init()
{
    if (!FormScreen::init("allianceSetting.ccbi"))
        return false;
    m_allianceId = Alliance::ownId();
    m_info = addEntry(infoPlace);
    m_notice = addEntry(noticePlace);
    followAlliance();
    return true;
}

AllianceSettingScene::Entry AllianceSettingScene::addEntry(int place)
{
    Node* marker = root().getChildByTag(place);
    Size size = marker->getContentSize();
    auto box = TextInputBox::create(
        static_cast<int>(size.width), static_cast<int>(size.height), TextInputBox::multiLine, nullptr, "Helvetica", 25);
    box->setMaxNum(longestText);
    marker->addChild(box);
    return { box, {} };
}

void AllianceSettingScene::Entry::follow(const std::string& text)
{
    // If the last text was "A" and the box still holds "A", a new "B" replaces it. If the player
    // has written "C", the box keeps "C". On the first call both the box and before are empty, so
    // the alliance's text goes in.
    if (box->getInputText() == before && text != before) {
        box->clearInput();
        box->setInputText(text);
    }
    // Moves on even if the box keeps a draft, so a box whose text comes to equal the alliance's
    // current one follows again.
    before = text;
}

void AllianceSettingScene::followAlliance()
{
    if (const Alliance* alliance = Alliance::own()) {
        m_info.follow(alliance->getInfo());
        m_notice.follow(alliance->getNotice());
    }
}

MenuItem::Handler AllianceSettingScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &AllianceSettingScene::close } }, { "save", { this, &AllianceSettingScene::save } } });
}

void AllianceSettingScene::save()
{
    std::string info = m_info.box->getInputText();
    std::string notice = m_notice.box->getInputText();
    const Alliance* alliance = Alliance::own();
    if (!alliance)
        return;
    // One changed text is enough to send both. A box that the player left alone has followed the
    // alliance, so its text goes out as it currently is.
    if (info == alliance->getInfo() && notice == alliance->getNotice())
        return toast("challenge_setting_no_change");
    make<AllianceHandler>()->editAllianceNotice(info, notice);
}

void AllianceSettingScene::change(Object*, int code)
{
    if (AllianceMembership::hasLeft(code, m_allianceId))
        close();
    else if (code == Alliance::eventTexts || code == LoginHandle::eventPlayerReplaced)
        followAlliance();
}
