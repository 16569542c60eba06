/*
 * Reads a quest's state from the server's record, builds the text of its progress and hooks its
 * conditions up to the global listener list. The record doesn't say how wide its progress numbers
 * are: the widths come from the static data, which must therefore fit what the server sends.
 */
#include "sample/task/Task.h"

#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/SampleReader.h"

using namespace engine;

namespace {

constexpr int deepestNesting = 8;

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
    , m_type(other.m_type)
    , m_progress(other.m_progress)
    , m_star(other.m_star)
    , m_sortId(other.m_sortId)
{
    for (const Ref<Condition>& condition : other.m_listener)
        m_listener.push_back(Ref<Condition>::cast(condition->copy()));
}

Ref<Task> Task::bytesReadTask(client::IoBuffer* buffer)
{
    static int nesting = 0;
    // The count covers the calls now under way. With a limit of 8, a ninth task within eight
    // others fails the buffer before any of it is read.
    if (nesting >= deepestNesting) {
        buffer->fail("a task holds too many others within each other");
        return nullptr;
    }
    ++nesting;
    Ref<Task> task = readSample<Task>(TaskFactory::instance(), "Task", buffer);
    --nesting;
    return task;
}

void Task::bytesRead(client::IoBuffer* buffer)
{
    m_finished = buffer->readBoolean();
    // Copies the widths, so the list shared with the template stays as it is. Widths 0 and 2 read
    // one unsigned byte, then one int.
    m_progress = m_data->serializable;
    for (int& value : m_progress) // until a number is read, its entry holds its width in the record
        value = readValue(buffer, value);
}

// Fills in one number at a time, so the text has its later placeholders escaped.
std::string Task::getSchedule() const
{
    // With progress 3 and 10, "%d/%%d" becomes "3/%d" and then "3/10".
    std::string schedule = Global::translate(m_data->defaultSchedule);
    for (int value : m_progress)
        schedule = formatText(schedule, value);
    return schedule;
}

void Task::listen()
{
    for (const Ref<Condition>& condition : m_listener)
        Global::globalListenerList->addListener(condition.get());
}

// The destructor calls this too, so it also runs for tasks that never listened.
void Task::stopListen()
{
    for (const Ref<Condition>& condition : m_listener)
        Global::globalListenerList->removeListener(condition.get());
}

std::string Task::toString() const
{
    return Sample::toString() + formatText(",[name=%s],[type=%d],[description=%s]", getName(), m_type, getDescription());
}
