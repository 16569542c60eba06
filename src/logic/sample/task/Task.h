#pragma once

#include "parser/sample/Sample.h"
#include "sample/task/Condition.h"

#include <memory>
#include <string>
#include <vector>

namespace client {
class IoBuffer;
}

// A quest. The server decides when it is done.
class Task : public Sample {
public:
    enum Width { Byte, Short, Int };

    static engine::Ref<Task> bytesReadTask(client::IoBuffer* buffer);
    void bytesRead(client::IoBuffer* buffer) override;
    engine::Ref<engine::Object> copyWithZone(engine::Object*) const override { return engine::make<Task>(*this); }

    Task() = default;
    // The copy isn't finished. It gets conditions of its own, since both tasks can listen at once.
    Task(const Task& other);
    ~Task() override { stopListen(); }
    Task& operator=(const Task&) = delete;

    // Begins to watch for events that may finish the task, and asks the server for news at each.
    virtual void listen();
    void stopListen();
    std::string toString() const override;

    bool getIsLink() const { return m_isLink; }
    void setIsLink(bool isLink) { m_isLink = isLink; }
    int getLinkType() const { return m_linkType; }
    void setLinkType(int linkType) { m_linkType = linkType; }
    const std::string& getName() const { return m_data->name; }
    void setName(std::string name) { ownData().name = std::move(name); }
    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    const std::string& getDescription() const { return m_data->description; }
    void setDescription(std::string description) { ownData().description = std::move(description); }
    // A text that tells how far the player is, such as 3/10
    std::string getSchedule() const;
    void setSchedule(std::vector<int> progress) { m_progress = std::move(progress); }
    const std::string& getDefaultSchedule() const { return m_data->defaultSchedule; }
    void setDefaultSchedule(std::string defaultSchedule) { ownData().defaultSchedule = std::move(defaultSchedule); }
    bool isFinish() const { return m_finished; }
    void setFinish(bool finished) { m_finished = finished; }
    int getStar() const { return m_star; }
    void setStar(int star) { m_star = star; }
    std::vector<std::string>& getAward() { return m_data->award; }
    std::vector<engine::Ref<Condition>>& getListener() { return m_listener; }
    int getSortId() const { return m_sortId; }
    void setSortId(int sortId) { m_sortId = sortId; }
    const std::string& getStyle() const { return m_data->style; }
    void setStyle(std::string style) { ownData().style = std::move(style); }
    std::vector<int>& getSerializable() { return m_data->serializable; }

protected:
    // What the data says of the task. A template shares it with its copies. Kinds of tasks with more data derive from
    // this struct.
    struct Data {
        virtual ~Data() = default;
        virtual std::shared_ptr<Data> copy() const { return std::make_shared<Data>(*this); }

        std::string name; // the key of a text
        std::string description; // the key of a text
        std::string defaultSchedule; // the key of the text that tells how far the player is
        std::string style; // name of the task's picture
        std::vector<std::string> award;
        std::vector<int> serializable; // a Width for each number of the progress in the record
    };
    explicit Task(std::shared_ptr<Data> data)
        : m_data(std::move(data))
    {
    }
    Data& ownData()
    {
        if (m_data.use_count() > 1)
            m_data = m_data->copy();
        return *m_data;
    }
    std::shared_ptr<Data> m_data = std::make_shared<Data>();

private:
    bool m_isLink = false; // a button leads to the screen where the player does the task
    int m_linkType = 0; // the number of the screen where the player does the task
    int m_type = 0;
    bool m_finished = false;
    std::vector<int> m_progress;
    int m_star = 0;
    std::vector<engine::Ref<Condition>> m_listener;
    int m_sortId = 0;
};
