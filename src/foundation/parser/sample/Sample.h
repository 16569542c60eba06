#pragma once

#include "engine/base/Object.h"
#include "parser/sample/BytesReader.h"
#include "parser/sample/ToString.h"

#include <memory>

// The base of all objects that are copies of a template in the static data: a building, a ship, a task. The sid names
// the template, the uid is the server's number for one copy.
class Sample : public engine::Object, public ToString, public BytesReader {
public:
    int getSid() const { return m_sid; }
    // If the object has a sid already, logs an error and changes it all the same.
    void setSid(int sid);
    int getUid() const { return m_uid; }
    void setUid(int uid) { m_uid = uid; }

    // Copies sid and uid into the target, or into a new object where there is no target. Classes with further members
    // derive from engine::Copying instead.
    engine::Ref<engine::Object> copyWithZone(engine::Object* target) const override;
    std::string toString() const override;
    void bytesRead(client::IoBuffer*) override { }

protected:
    // Returns the object that copyWithZone() of the class T has to fill.
    template <class T> static engine::Ref<T> copyTarget(engine::Object* target)
    {
        return target ? engine::Ref<T>(engine::as<T>(target)) : engine::make<T>();
    }

    // For setters: a template and its copies share what the data says, until a setter changes it for one of them.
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
