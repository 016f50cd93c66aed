#pragma once
#include "core/model.h"

namespace Korvath::Models {

// A large notice with a page behind it.
struct Poster : Model {
  explicit Poster(const JsonDictionary& from = {});
  std::string GetUrl() const;

  std::string posterId = in.Str("poster_id");
  std::string imageId = in.Str("image_id");
  std::string url = in.Str("url");  // below the game server's address
  std::string imageUrl = in.Str("image_url");
  std::string informationId = in.Str("information_id");
  std::string hash = in.Str("hash");
};

}  // namespace Korvath::Models
