#include "scene/alliancebattle/FightPages.h"

#include "game/alliancebattle/AllianceFightHandler.h"
#include "game/login/LoginHandle.h"
#include "scene/PromptDialogLayer.h"

using namespace engine;

bool FightPages::init(Size size, const Kind& kind, float headHeight)
{
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    m_kind = &kind;
    m_list = PagedList::create({ size.width, size.height - headHeight }, this, kind.emptyText, [this](int page) { ask(page); });
    m_list->setKeepsPages(kind.keepsPages);
    addChild(m_list);
    return true;
}

void FightPages::onEnter()
{
    GameScreen::onEnter();
    m_list->load();
}

// What nobody has answered is asked for again.
void FightPages::setVisible(bool isVisible)
{
    bool hasReturned = isVisible && !this->isVisible();
    GameScreen::setVisible(isVisible);
    if (hasReturned)
        m_list->load();
}

void FightPages::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced)
        m_list->reload();
}

void FightPages::ask(int page)
{
    if (!AllianceFight::own()) // the screen closes
        return;
    client::IoBuffer payload;
    payload.writeByte(m_kind->command);
    payload.writeByte(page);
    access(AllianceFightHandler::serverPort, &payload, m_kind->command);
}

void FightPages::action(client::ActionEvent& event)
{
    client::IoBuffer* reply = event.reply();
    if (!reply)
        return PromptDialogLayer::tell(Global::translate(event.errorMessage()));
    int first = reply->readUnsignedByte();
    int second = reply->readUnsignedByte();
    ListItems items = m_kind->read(*reply, reply->readUnsignedByte());
    m_list->takePage(m_kind->beginsWithCount ? second : first, m_kind->beginsWithCount ? first : second, items);
}
