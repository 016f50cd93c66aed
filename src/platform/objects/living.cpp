#include "platform/objects/living.h"

#include "platform/log.h"

namespace platform {

MissingReference::MissingReference(const std::type_info& type)
    : std::runtime_error("missing reference to " + log::TypeName(type)) {}

}  // namespace platform
