/*
 * Draws the marks and gauges of a hero from plain numbers and keys. JobIconManager hides its three
 * job icons, then shows at most one, chosen by job rank and type; the basic one also blends its
 * light and dark halves by opacity. The gauges turn progress into a fraction for their slider.
 * Marks are reused from hero to hero, so each update has to undo what the last one showed.
 */
#include "widgets/heroes/marks.h"

#include "platform/objects/object_builder.h"
#include "records/card.h"

namespace Korvath {

namespace {

// Ids up to and including 100 show no job icon; 101 is the first that can.
constexpr std::int64_t kLastWithoutJob = 100;

// The filled fraction: 50 of 200 gives 0.25. A maximum of 0 or less gives 0 instead of a division.
float PartOf(std::int64_t value, std::int64_t max) {
  return max > 0 ? static_cast<float>(value) / static_cast<float>(max) : 0;
}

const platform::Part<JobIcon> jobIcon;
const platform::Part<TribeIcon> tribeIcon;
const platform::Part<GenerationIcon> generationIcon;
const platform::Part<SquadIcon> squadIcon;

}  // namespace

// Visibility follows the lookup both ways, so a key with a picture brings back a mark that an
// earlier key hid. The qualified call below is needed, as a plain one would call this method
// again.
void SquadIcon::ChangeTexture(std::string_view key) {
  object.SetActive(GetTexture(key) != nullptr);
  SwitchableImage::ChangeTexture(key);
}

// Spirits have trades that no mark shows: then the ring goes, too.
void JobBasisIcon::ChangeTexture(std::string_view key) {
  const bool hasSign = charIcon->GetTexture(key) != nullptr;
  for (const Ref<ui::Image>& part : {BaseHoly, BaseDark, Frame, charIcon->Image()})
    part->object.SetActive(hasSign);
  charIcon->ChangeTexture(key);
}

void JobBasisIcon::SetHolyNum(std::int64_t holy, std::int64_t maxHoly) {
  Tint(BaseHoly, BaseDark, holy, maxHoly);
}

void JobBasisIcon::SetDarkNum(std::int64_t dark, std::int64_t maxDark) {
  Tint(BaseDark, BaseHoly, dark, maxDark);
}

// The grown half runs from 0.5 to 1 in opacity and the other takes the rest. At 50 of 100 they are
// 0.75 and 0.25; a maximum of 0 gives two even halves, which is how the icon starts out.
void JobBasisIcon::Tint(const Ref<ui::Image>& grown, const Ref<ui::Image>& other, std::int64_t value,
                        std::int64_t max) {
  const float part = max == 0 ? 0.5f : static_cast<float>(value) / static_cast<float>(max) * 0.5f + 0.5f;
  grown->color = {1, 1, 1, part};
  other->color = {1, 1, 1, 1 - part};
}

// Turning grey off sets a null material on all four images, replacing the grey one.
void JobBasisIcon::SetGrayScale(bool on) {
  const platform::MaterialPtr material = on ? platform::Material::Named("grey") : nullptr;
  for (const Ref<ui::Image>& part : {BaseHoly, BaseDark, Frame, charIcon->Image()}) part->material = material;
}

void JobIconManager::Hide() {
  jobIconSeniorHoly->object.SetActive(false);
  jobIconSeniorDark->object.SetActive(false);
  jobIconBasis->object.SetActive(false);
}

// Rank 2 leads to a senior icon and rank 1 to the basic one; with other ranks all stay hidden. Any
// law above 0 decides for the law side, otherwise chaos is used, even at 0.
void JobIconManager::Setup(const Shared<Models::Card>& card) {
  Hide();  // it may have shown another hero before
  isIcon = card && card->jobId > kLastWithoutJob;
  if (!isIcon) return;
  const bool isLaw = card->law > 0;
  if (card->jobRank == 2) ActivateSenior(card->jobId, card->jobType);
  if (card->jobRank == 1) {
    ActivateBasis(card->jobId, card->jobType, isLaw ? card->law : card->chaos,
                  isLaw ? card->maxLaw : card->maxChaos, isLaw ? "law" : "chaos");
  }
}

// The icon is shown only for jobType 1. A side other than "law" or "chaos" leaves the tint as it
// was.
void JobIconManager::ActivateBasis(std::int64_t jobId, std::int64_t jobType, std::int64_t value,
                                   std::int64_t max, std::string_view side) {
  jobIconBasis->ChangeTexture(std::to_string(jobId));
  if (side == "law") jobIconBasis->SetHolyNum(value, max);
  if (side == "chaos") jobIconBasis->SetDarkNum(value, max);
  Hide();
  jobIconBasis->object.SetActive(jobType == 1);
}

// Both senior icons get the picture, but type 2 shows the holy one, type 3 the dark one, and other
// types neither.
void JobIconManager::ActivateSenior(std::int64_t jobId, std::int64_t jobType) {
  jobIconSeniorHoly->ChangeTexture(jobId);
  jobIconSeniorDark->ChangeTexture(jobId);
  Hide();
  jobIconSeniorHoly->object.SetActive(jobType == 2);
  jobIconSeniorDark->object.SetActive(jobType == 3);
}

// Does nothing if the last Setup found no job to show. The senior icons take the given material
// itself, while the basic one only learns whether there is one and looks up its own grey.
void JobIconManager::SetGrayScale(const platform::MaterialPtr& material) {
  if (!isIcon) return;
  jobIconBasis->SetGrayScale(material != nullptr);
  jobIconSeniorHoly->Image()->material = material;
  jobIconSeniorDark->Image()->material = material;
}

void TribeSetIcon::SetTribeInfo(std::string_view tribe, std::string_view parentTribe1,
                                std::string_view parentTribe2, std::string_view generation) {
  tribeSelfIcon->ChangeTexture(tribe);
  tribeParentIcon1->ChangeTexture(parentTribe1);
  tribeParentIcon2->ChangeTexture(parentTribe2);
  generationIcon->ChangeTexture(generation);
}

// Both amounts count from the start of the level. 30 of 120 fills a quarter, 30 of 0 fills it all,
// and 0 of 0 leaves it empty.
void TrustGuage::SetTrustInfo(std::int64_t trustLevel, std::int64_t trustExp, std::int64_t nextTrustExp) {
  levelText->text = std::to_string(trustLevel);
  // Where there is no way left to go, it is full.
  slider->SetValue(trustExp != 0 && nextTrustExp == 0 ? 1 : PartOf(trustExp, nextTrustExp));
}

void ExpGuage::SetExpInfo(std::int64_t value, std::int64_t max) {
  slider->SetValue(PartOf(value, max));
}

}  // namespace Korvath
