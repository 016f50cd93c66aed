#pragma once
#include "contexts/roster.h"

// Further doors to what one hero has: his details, and each tab of his changes.
namespace Korvath {

struct CharacterDetailViewContext : Opens<"CharacterDetailView", AllUnitInfoViewContext> {};

struct AllUnitSkillViewContext : Opens<"AllUnitSkillView", AllUnitChangeViewContext> {
  AllUnitSkillViewContext() { viewState = ViewState::Skill; }
};
struct AllUnitEquipmentViewContext : Opens<"AllUnitEquipmentView", AllUnitChangeViewContext> {
  AllUnitEquipmentViewContext() { viewState = ViewState::Equipment; }
};
struct AllUnitRuneViewContext : Opens<"AllUnitRuneView", AllUnitChangeViewContext> {
  AllUnitRuneViewContext() { viewState = ViewState::Rune; }
};

}  // namespace Korvath
