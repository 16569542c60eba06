/*
 * Declares a node that wraps an edit box and receives its events itself.
 */
#pragma once

#include "engine/text/EditBox.h"

class IntegerEditBox : public engine::Node, public engine::EditBoxDelegate {
public:
    static engine::Ref<IntegerEditBox> create(engine::Point position, engine::Size size, engine::EditBoxDelegate* delegate)
    {
        return engine::createNode<IntegerEditBox>(position, size, delegate);
    }
    using Node::init;
    // Returns false if the edit box can't be created. The position applies to the edit box inside
    // this node, not to the node.
    bool init(engine::Point position, engine::Size size, engine::EditBoxDelegate* delegate);

    void editBoxEditingDidBegin(engine::EditBox* editBox) override;
    void editBoxEditingDidEnd(engine::EditBox* editBox) override;
    void editBoxTextChanged(engine::EditBox* editBox, const std::string& text) override;
    void editBoxReturn(engine::EditBox* editBox) override;

private:
    engine::Ref<engine::EditBox> m_editBox;
    // Being weak, it doesn't keep the owner's delegate alive.
    engine::Weak<engine::EditBoxDelegate> m_editBoxDelegate; // the owner's delegate, which this class never calls
};
