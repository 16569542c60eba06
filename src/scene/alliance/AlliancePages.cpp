/*
 * Drives a table that arrives page by page. The list calls ask, which sends the request named by
 * the Kind through a new AllianceHandler; the reply comes back through changeO, and takePage has
 * the Kind's reader turn it into items for the list. If members change while a question is on its
 * way, m_isOutdated makes changeO ask once more after the answer.
 */
#include "scene/alliance/AlliancePages.h"

#include "game/alliance/Alliance.h"
#include "game/core/Questions.h"
#include "game/login/LoginHandle.h"

#include <utility>

using namespace engine;

bool AlliancePages::init(Size size, const Kind& kind, const TableRow::Columns& columns)
{
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    // Only the address is kept, so the Kind has to outlive the page.
    m_kind = &kind;
    Ref<Node> head = TableRow::createHead(columns);
    // Without columns the head counts as 0 high, and the list gets the whole height.
    Size headSize { head->getContentSize().width, columns.empty() ? 0 : head->getContentSize().height };
    float left = (size.width - headSize.width) / 2;
    head->setPosition(left, size.height - headSize.height);
    addChild(head);
    m_list = PagedList::create({ headSize.width, size.height - headSize.height }, this, kind.emptyText, [this](int page) { ask(page); });
    m_list->setPosition(left, 0);
    addChild(m_list);
    return true;
}

void AlliancePages::onEnter()
{
    GameScreen::onEnter();
    m_list->load();
}

// Asks again when a member comes or goes, since that changes the alliance's tables: numbers of members, candidates, the log.
void AlliancePages::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced)
        m_list->reload();
    if (code == Alliance::eventMemberAdded || code == Alliance::eventMemberRemoved)
        keepUp();
}

void AlliancePages::ask(int page)
{
    auto handler = make<AllianceHandler>();
    m_question = handler;
    (handler.get()->*m_kind->ask)(page);
}

void AlliancePages::keepUp()
{
    m_isOutdated = m_question.get() != nullptr;
    if (isVisible() && !m_isOutdated)
        quietly([this] { askAnew(); });
}

void AlliancePages::changeO(Object* source, int code, Object* object)
{
    auto* page = as<Integer>(source);
    auto* reply = as<client::IoBuffer>(object);
    // Events of other lists also come by here, and their objects may be of other types.
    if (code != m_kind->event || !page || !reply)
        return;
    takePage(page->value, *reply);
    // The flag is cleared before asking, so one change leads to one further question and not to an
    // endless chain.
    if (std::exchange(m_isOutdated, false))
        quietly([this] { askAnew(); });
}

ListItems AlliancePages::readAlliances(client::IoBuffer& page, int count)
{
    auto alliances = readRecords<AllianceInfo>(page, count);
    for (const Ref<AllianceInfo>& listed : alliances)
        if (Alliance::own())
            Alliance::own()->follow(*listed);
    return alliances;
}

void AlliancePages::takePage(int page, client::IoBuffer reply)
{
    int pages = reply.readUnsignedByte();
    // The count is taken from the buffer before the reader starts, which leaves the buffer at the
    // first record.
    m_list->takePage(page, pages, m_kind->read(reply, reply.readUnsignedByte()));
}
