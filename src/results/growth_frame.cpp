#include "results/growth_frame.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/tween.h"

namespace Korvath {

namespace {

constexpr float kStep = 0.02f, kNextFrame = 0.01f;

const platform::Part<QuestResultExpGuage> gauge;
const platform::Part<QuestResultDeckCharFrame> frame;

}  // namespace

// Where there is no next level, it is full.
float QuestResultExpGuage::Part(i64 start, i64 now, i64 next) {
  if (next <= start) return 1;
  return std::clamp(static_cast<float>(now - start) / static_cast<float>(next - start), 0.0f, 1.0f);
}

void QuestResultExpGuage::SetExpInfo(i64 startExp, i64 nowExp, i64 nextExp) {
  slider->SetValue(Part(startExp, nowExp, nextExp));
}

void QuestResultExpGuage::SetExpAnimation(const Models::GrowthCard& growth) {
  levels = growth.diff ? growth.diff->level : 0;
  end = Part(growth.card->startExp, growth.card->exp, growth.card->nextExp);
  slider->SetValue(Part(growth.beforeStartExp, growth.beforeExp, growth.beforeNextExp));
}

QuestResultExpGuage::Move QuestResultExpGuage::MoveGage() {
  if (levels > 0 && slider->Value() >= 1) {
    --levels;
    slider->SetValue(0);
    return Move::LevelUp;
  }
  const float to = levels > 0 ? 1 : std::max(end, slider->Value());
  if (levels <= 0 && to - slider->Value() <= kStep) {
    slider->SetValue(to);
    return Move::Over;
  }
  slider->SetValue(std::min(slider->Value() + kStep, to));
  return Move::OnTheWay;
}

void QuestResultExpGuage::EndMoveGage() {
  levels = 0;
  slider->SetValue(end);
}

void QuestResultDeckCharFrame::Setup(const Shared<Models::GrowthCard>& growth) {
  this->growth = growth;
  const Models::Card& card = *growth->card;
  const bool isTired = card.soul <= 0;
  cardFrame->sprite = AssetBundleService::LoadAsset<Sprite>(
      ImageHelper::GetCardIconLPath(card.cardId, card.rarity, card.colorType));
  cardFrame->material = isTired ? platform::Material::Named("grey") : nullptr;
  jobIcon->Show(card);
  deckIndexIcon->ChangeTexture(card.slot);
  levelText->text = std::to_string(card.level);
  expText->text = std::to_string(card.exp);
  soulText->text = platform::Format("魂 {0}/{1}", card.soul, card.maxSoul);
  for (const Ref<Object>& mark : {levelRiseIcon, veryIcon, promotoIcon, shine}) mark->SetActive(false);
  impossibilityIcon->SetActive(isTired);

  const Models::GrowthCard::Diff none;
  const Models::GrowthCard::Diff& diff = growth->diff ? *growth->diff : none;
  const std::pair<i64, i64> rows[] = {{card.maxHp, diff.maxHp}, {card.str, diff.str}, {card.vit, diff.vit},
                                      {card.inte, diff.inte},   {card.pie, diff.pie}, {card.agi, diff.agi},
                                      {card.luk, diff.luk}};
  for (std::size_t i = 0; i < values.size(); ++i) {
    values[i]->text = std::to_string(rows[i].first);
    gains[i]->text = rows[i].second == 0 ? "" : platform::Format("(+{0})", rows[i].second);
  }
  expGuage->SetExpAnimation(*growth);
  playing = StartStep(Play());
}

Step QuestResultDeckCharFrame::Play() {
  using Move = QuestResultExpGuage::Move;
  for (Move move = Move::OnTheWay; move != Move::Over; move = expGuage->MoveGage()) {
    if (move == Move::LevelUp) ShowLevelUp();
    co_await Seconds(kNextFrame);
  }
  ShowMarks();
}

void QuestResultDeckCharFrame::ShowLevelUp() {
  shine->SetActive(true);
  levelRiseIcon->SetActive(true);
  platform::tween::ScaleXY(*levelRiseIcon, 1, 0.2f).From({1.6f, 1.6f});
}

// There is room for one of them; the last one counts most.
void QuestResultDeckCharFrame::ShowMarks() {
  const Models::Card& card = *growth->card;
  veryIcon->SetActive(card.level == card.maxLevel);
  promotoIcon->SetActive(card.canPromoto);
}

void QuestResultDeckCharFrame::EndAnimation() {
  if (!playing.IsRunning()) return;
  playing.Stop();
  expGuage->EndMoveGage();
  if (growth->diff && growth->diff->level > 0) ShowLevelUp();
  ShowMarks();
}

}  // namespace Korvath
