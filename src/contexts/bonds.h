#pragma once
#include "stage/view_base.h"

namespace Korvath {

struct CardCollectionViewContext : Opens<"CardCollectionView"> {};

struct CardGiftSelectCardViewContext : Opens<"CardGiftSelectCardView"> {};

struct CardLoveViewContext : Opens<"CardLoveView"> {};

struct CollectionViewContext : Opens<"CollectionView"> {};

}  // namespace Korvath
