/*
 * Reads tasks from the server, fills the numbers into their progress text and connects their
 * conditions to the global listener list. A task read from the buffer is made through the factory,
 * and its own record then completes it. Copies share the static data but have conditions of their
 * own.
 */
#include "sample/task/Task.h"

#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "parser/Factories.h"
#include "sample/SampleReader.h"

using namespace engine;

namespace {

// Tasks at depths 0 to 7 are read; one more level makes the buffer fail.
constexpr int deepestNesting = 8; // of combined tasks

int readValue(client::IoBuffer* buffer, int width)
{
    switch (width) {
    case Task::Byte:
        return buffer->readUnsignedByte();
    case Task::Short:
        return buffer->readUnsignedShort();
    default:
        return buffer->readInt();
    }
}

} // namespace

Task::Task(const Task& other)
    : Sample(other)
    , m_data(other.m_data)
    , m_isLink(other.m_isLink)
    , m_linkType(other.m_linkType)
    , m_name(other.m_name)
    , m_type(other.m_type)
    , m_description(other.m_description)
    , m_schedule(other.m_schedule)
    , m_defaultSchedule(other.m_defaultSchedule)
    , m_star(other.m_star)
    , m_sortId(other.m_sortId)
    , m_style(other.m_style)
{
    // Each copy needs its own conditions, because listen() and stopListen() register and remove
    // them by address. With shared ones, one task's stopListen() would take away what another has
    // registered.
    for (const Ref<Condition>& condition : other.m_listener)
        m_listener.emplace_back(as<Condition>(condition->copy()));
}

Ref<Task> Task::bytesReadTask(client::IoBuffer* buffer)
{
    // Static, since a combined task comes back to this method for the tasks within it. The refusal
    // returns before the count is raised, so that raising and lowering stay in pairs.
    static int nesting = 0;
    if (nesting >= deepestNesting) {
        buffer->fail("a task holds too many others within each other");
        return nullptr;
    }
    ++nesting;
    Ref<Task> task = readSample<Task>(TaskFactory::instance(), "Task", buffer);
    --nesting;
    return task;
}

// A text with several numbers is filled in one by one, so that its later placeholders are escaped.
void Task::bytesRead(client::IoBuffer* buffer)
{
    m_finished = buffer->readBoolean();
    // The data gives the width of each number, and so how many bytes are read. With the text
    // "%d/%%d" and the values 3 and 10, the first pass makes "3/%d" and the second "3/10". No
    // placeholder is left then for another reading.
    for (int width : m_data->serializable)
        m_schedule = formatText(m_schedule, readValue(buffer, width));
}

void Task::listen()
{
    for (const Ref<Condition>& condition : m_listener)
        Global::globalListenerList->addListener(condition.get());
}

void Task::stopListen()
{
    // Walks the same list as listen(), so m_listener must not change between the two, or a
    // condition stays registered.
    for (const Ref<Condition>& condition : m_listener)
        Global::globalListenerList->removeListener(condition.get());
}

std::string Task::toString() const
{
    return Sample::toString() + formatText(",[name=%s],[type=%d],[description=%s]", m_name, m_type, m_description);
}
