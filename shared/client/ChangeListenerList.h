#pragma once

#include "client/ChangeListener.h"

#include <vector>

namespace client {

// Forwards each event to its listeners, in the order in which they were added. It doesn't own them, and forgets those
// that have been destroyed. A listener that is removed during an event doesn't hear it any more; one that is added
// hears it, too.
class ChangeListenerList : public ChangeListener {
public:
    void addListener(engine::Weak<ChangeListener> listener);
    void removeListener(ChangeListener* listener);

    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int a) override;
    void changeII(engine::Object* source, int code, int a, int b) override;
    void changeIII(engine::Object* source, int code, int a, int b, int c) override;
    void changeO(engine::Object* source, int code, engine::Object* o) override;
    void changeOO(engine::Object* source, int code, engine::Object* o1, engine::Object* o2) override;
    void changeOOO(engine::Object* source, int code, engine::Object* o1, engine::Object* o2, engine::Object* o3) override;
    void changePP(engine::Object* source, int code, engine::Point& p1, engine::Point& p2) override;

    // Can be called on any thread. Not this list but the global event bus fires the event, in the next frame.
    void changeOnMainThread(engine::Object* source, int code);

private:
    template <class Call> void forEach(Call call);
    void closeUp();

    std::vector<engine::Weak<ChangeListener>> m_listeners; // removed listeners are null until the event is over
    int m_depth = 0;
};

// The global event bus, on which any code can fire events and listen.
ChangeListenerList& eventBus();

} // namespace client
