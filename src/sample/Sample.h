#pragma once

#include "engine/base/Object.h"
#include "sample/BytesReader.h"
#include "sample/ToString.h"

#include <memory>

// The base of every object that exists once as a template and many times as a copy in the game: a
// building, a ship, a task. The sid names the template, the uid an instance that the server has given.
class Sample : public engine::Object, public ToString, public BytesReader {
public:
    int getSid() const { return m_sid; }
    // Meant to be called once.
    void setSid(int sid);
    int getUid() const { return m_uid; }
    void setUid(int uid) { m_uid = uid; }

    // Each kind copies its own fields into the target, or into a new object of its kind, and hands that
    // on to its base (see copyTarget).
    engine::Ref<engine::Object> copyWithZone(engine::Object* target) const override;
    std::string toString() const override;
    void bytesRead(client::IoBuffer*) override { }

protected:
    // The object that a copyWithZone of class T fills.
    template <class T> static engine::Ref<T> copyTarget(engine::Object* target)
    {
        return target ? engine::Ref<T>(engine::as<T>(target)) : engine::make<T>();
    }

    // For setters: what the data says is shared by a template and its copies until one of them changes it.
    template <class Data> static Data& own(std::shared_ptr<Data>& shared)
    {
        if (shared.use_count() > 1)
            shared = std::make_shared<Data>(*shared);
        return *shared;
    }

private:
    int m_sid = -1;
    int m_uid = 0;
};
