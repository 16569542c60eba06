#include "client/ChangeListenerList.h"

#include "client/ChangeQueue.h"

namespace client {

void ChangeListenerList::closeUp()
{
    if (m_depth == 0)
        std::erase_if(m_listeners, [](const auto& member) { return !member; });
}

void ChangeListenerList::addListener(engine::Weak<ChangeListener> listener)
{
    // removed listeners leave gaps, which would pile up in a list that never fires an event
    if (m_listeners.size() == m_listeners.capacity())
        closeUp();
    if (listener)
        m_listeners.push_back(std::move(listener));
}

void ChangeListenerList::removeListener(ChangeListener* listener)
{
    for (auto& member : m_listeners)
        if (member.isFor(listener))
            member = nullptr;
}

template <class Call> void ChangeListenerList::forEach(Call call)
{
    ++m_depth;
    const ChangeListener* last = nullptr;
    for (std::size_t i = 0; i < m_listeners.size(); ++i) { // an index, since listeners may be added meanwhile
        ChangeListener* listener = m_listeners[i].get();
        if (!listener || listener == last) // a listener that was added twice in a row hears the event once
            continue;
        engine::Ref<engine::Object> held = m_listeners[i].hold();
        last = listener;
        call(*listener);
    }
    --m_depth;
    closeUp();
}

void ChangeListenerList::change(engine::Object* source, int code)
{
    forEach([&](ChangeListener& listener) { listener.change(source, code); });
}

void ChangeListenerList::changeI(engine::Object* source, int code, int a)
{
    forEach([&](ChangeListener& listener) { listener.changeI(source, code, a); });
}

void ChangeListenerList::changeII(engine::Object* source, int code, int a, int b)
{
    forEach([&](ChangeListener& listener) { listener.changeII(source, code, a, b); });
}

void ChangeListenerList::changeIII(engine::Object* source, int code, int a, int b, int c)
{
    forEach([&](ChangeListener& listener) { listener.changeIII(source, code, a, b, c); });
}

void ChangeListenerList::changeO(engine::Object* source, int code, engine::Object* o)
{
    forEach([&](ChangeListener& listener) { listener.changeO(source, code, o); });
}

void ChangeListenerList::changeOO(engine::Object* source, int code, engine::Object* o1, engine::Object* o2)
{
    forEach([&](ChangeListener& listener) { listener.changeOO(source, code, o1, o2); });
}

void ChangeListenerList::changeOOO(engine::Object* source, int code, engine::Object* o1, engine::Object* o2, engine::Object* o3)
{
    forEach([&](ChangeListener& listener) { listener.changeOOO(source, code, o1, o2, o3); });
}

void ChangeListenerList::changePP(engine::Object* source, int code, engine::Point& p1, engine::Point& p2)
{
    forEach([&](ChangeListener& listener) { listener.changePP(source, code, p1, p2); });
}

void ChangeListenerList::changeOnMainThread(engine::Object* source, int code) { addOneChangeMsg(source, code); }

ChangeListenerList& eventBus()
{
    static auto* bus = new ChangeListenerList; // never deleted, since others may still use it while the process ends
    return *bus;
}

} // namespace client
