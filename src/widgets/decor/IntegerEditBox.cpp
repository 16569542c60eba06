/*
 * Creates a field for decimal input with red text and makes this node both its parent and its
 * delegate. The field's events therefore arrive in the four callbacks, which only write them to
 * the log.
 */
#include "decor/IntegerEditBox.h"

#include "engine/base/Log.h"

using namespace engine;

bool IntegerEditBox::init(Point position, Size size, EditBoxDelegate* delegate)
{
    m_editBox = EditBox::create(size, NineSlice::create("green_edit.png"));
    // Leaves before the delegate is stored or a child is added, so a failed call changes nothing
    // else.
    if (!m_editBox)
        return false;
    m_editBoxDelegate = delegate;
    m_editBox->setFontColor({ 255, 0, 0 });
    m_editBox->setInputMode(EditBox::InputMode::Decimal);
    m_editBox->setReturnType(EditBox::ReturnType::Done);
    m_editBox->setDelegate(this);
    m_editBox->setPosition(position);
    addChild(m_editBox);
    return true;
}

void IntegerEditBox::editBoxEditingDidBegin(EditBox* editBox) { logInfo("editBox %p DidBegin !", static_cast<void*>(editBox)); }
void IntegerEditBox::editBoxEditingDidEnd(EditBox* editBox) { logInfo("editBox %p DidEnd !", static_cast<void*>(editBox)); }
void IntegerEditBox::editBoxTextChanged(EditBox*, const std::string& text) { logInfo("editBox TextChanged text=%s", text.c_str()); }
void IntegerEditBox::editBoxReturn(EditBox*) { logInfo("editBox was returned !"); }
