#pragma once

#include "engine/scene/Node.h"

#include <string>

// What a button explains when it is tapped: the user object of its menu item.
class TipItem : public engine::Object {
public:
    // The file path is the name of the panel's layout, the parameter is what that panel expects (see ShowTips). The tip opens on
    // the parent, or on the running scene if there is no parent.
    static engine::Ref<TipItem> create(std::string filePath, engine::Ref<engine::Object> param = nullptr, engine::Node* parent = nullptr)
    {
        auto item = engine::make<TipItem>();
        item->m_filePath = std::move(filePath);
        item->m_param = std::move(param);
        item->m_parent = parent;
        return item;
    }

    const std::string& getFilePath() const { return m_filePath; }
    void setFilePath(std::string filePath) { m_filePath = std::move(filePath); }
    template <class T = engine::Object> T* getParam() const { return engine::as<T>(m_param); }
    void setParam(engine::Ref<engine::Object> param) { m_param = std::move(param); }
    engine::Node* getParent() const { return m_parent.get(); }
    void setParent(engine::Node* parent) { m_parent = parent; }

private:
    std::string m_filePath;
    engine::Ref<engine::Object> m_param;
    // The node on which the tip opens. A weak reference, since this node usually holds the button that owns the TipItem.
    engine::Weak<engine::Node> m_parent;
};
