#include "account/vexo_service.h"

namespace Dravik::Games::Vexo {

bool ResponseModel::IsSuccess() const {
  return std::ranges::equal(result, std::string_view("ok"), {},
                            [](char c) { return static_cast<char>(c | 0x20); });
}

}  // namespace Dravik::Games::Vexo
