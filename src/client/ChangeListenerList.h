#pragma once

#include "client/ChangeListener.h"

#include <vector>

namespace client {

// Forwards each event to its members, in order of addition. Members aren't owned; one that is gone is
// forgotten. One that leaves during an event isn't called any more, one that joins still is.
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

    // From any thread: the global event bus fires the event in the next pump, whatever list this is.
    void changeOnMainThread(engine::Object* source, int code);

private:
    template <class Call> void forEach(Call call);
    void closeUp();

    std::vector<engine::Weak<ChangeListener>> m_listeners; // null places are closed up after the event
    int m_depth = 0;
};

} // namespace client
