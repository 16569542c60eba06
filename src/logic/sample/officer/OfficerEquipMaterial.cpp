/*
 * Builds a counted prop or material: isProp() decides both the type and the factory that looks up
 * the sid.
 */
#include "sample/officer/OfficerEquipMaterial.h"

#include "sample/Factories.h"
#include "sample/prop/NormalProp.h"

using namespace engine;

template <class T> static Ref<Sample> createFrom(const SampleFactory* factory, int sid, int count)
{
    Ref<T> amount = factory->create<T>(sid);
    // For an unknown sid there is nothing to count, and the null goes on to the caller.
    if (amount)
        amount->setCount(count);
    return amount;
}

Ref<Sample> OfficerEquipMaterial::createAmount(int sid, int count)
{
    return isProp(sid) ? createFrom<NormalProp>(PropFactory::instance(), sid, count)
                       : createFrom<OfficerEquipMaterial>(OfficerEquipFactory::instance(), sid, count);
}
