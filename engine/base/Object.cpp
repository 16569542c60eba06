#include "engine/base/Object.h"

#include "engine/base/Log.h"

namespace engine {

void detail::dropHolder(WeakCell* cell)
{
    if (--cell->holders == 0)
        delete cell;
}

Object::~Object()
{
    detail::WeakCell* cell = m_weakCell.load();
    if (!cell)
        return;
    cell->object = nullptr;
    detail::dropHolder(cell);
}

Ref<Object> Object::copy() const { return copyWithZone(nullptr); }

Ref<Object> Object::copyWithZone(Object*) const
{
    check(false, "this object can't be copied");
    return nullptr;
}

void Object::retain() { m_references.fetch_add(1, std::memory_order_relaxed); }

void Object::release()
{
    // The last owner is alone with the object: nobody else can count meanwhile, and a plain read is much cheaper.
    if (m_references.load(std::memory_order_acquire) != 1 && m_references.fetch_sub(1, std::memory_order_acq_rel) != 1)
        return;
    // Weak pointers let go first: nothing may reach an object that is being destroyed.
    if (detail::WeakCell* cell = m_weakCell.load())
        cell->object = nullptr;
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
