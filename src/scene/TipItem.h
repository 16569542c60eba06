#pragma once

#include "engine/scene/Node.h"

#include <string>

// What a button explains when it is tapped: the user object of its menu item.
class TipItem : public engine::Object {
public:
    // The layout's name chooses the panel; the parameter is what that panel expects (see ShowTips). The tip opens on the
    // running scene, or on the parent where there is one.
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
    // Null where the parameter is of another kind.
    template <class T = engine::Object> T* getParam() const { return engine::as<T>(m_param); }
    void setParam(engine::Ref<engine::Object> param) { m_param = std::move(param); }
    engine::Node* getParent() const { return m_parent.get(); }
    void setParent(engine::Node* parent) { m_parent = parent; }

private:
    std::string m_filePath;
    engine::Ref<engine::Object> m_param;
    engine::Weak<engine::Node> m_parent; // it usually holds the button
};
