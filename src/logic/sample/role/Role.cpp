/*
 * Copies a role by setting the name on the target and leaving the rest to Sample, and creates
 * roles from a buffer through the templates of RoleFactory.
 */
#include "sample/role/Role.h"

#include "sample/SampleReader.h"
#include "sample/role/RoleFactory.h"

using namespace engine;

Ref<Object> Role::copyWithZone(Object* target) const
{
    Ref<Role> copy = copyTarget<Role>(target);
    copy->m_name = m_name;
    return Sample::copyWithZone(copy.get());
}

std::string Role::toString() const { return Sample::toString() + ",[name=" + m_name; }

Ref<Role> Role::bytesReadRole(client::IoBuffer* buffer) { return readSample<Role>(RoleFactory::instance(), "Role", buffer); }
