#include "engine/base/Object.h"

#include "engine/base/Log.h"

namespace engine {

void Object::dropWeakCell()
{
    detail::WeakCell* cell = m_weakCell.load();
    cell->object.store(nullptr, std::memory_order_release);
    detail::dropHolder(cell);
}

Ref<Object> Object::copyWithZone(Object*) const
{
    check(false, "this object can't be copied");
    return nullptr;
}

void Object::destroy()
{
    // Weak pointers become null first, so that nothing can reach an object that is being destroyed.
    if (detail::WeakCell* cell = m_weakCell.load())
        cell->object.store(nullptr, std::memory_order_release);
    delete this;
}

detail::WeakCell* Object::weakCell()
{
    detail::WeakCell* cell = m_weakCell.load();
    if (cell)
        return cell;
    auto* fresh = new detail::WeakCell { this, 1 };
    if (m_weakCell.compare_exchange_strong(cell, fresh))
        return fresh;
    delete fresh;
    return cell;
}

} // namespace engine
