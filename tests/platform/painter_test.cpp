/*
 * Draws a ground, two pictures and two texts into a window that is not displayed and saves the
 * result as a PNG. The test checks only that saving succeeds, not the pixels.
 */
#include "platform/painter.h"

#include <gtest/gtest.h>

#include "platform/look.h"
#include "platform/text_layout.h"
#include "platform/window.h"

namespace platform {
namespace {

TEST(Painter, First) {
  Window window({.display = false});
  Painter& painter = window.Begin();
  // The origin lies in the middle: x runs from -512 to 512 and y from -288 to 288.
  painter.Fill({-512, -288, 1024, 576}, look::kGround);
  painter.Image(look::Get(look::Part::Panel), {-480, -260, 600, 500});
  painter.Image(look::Get(look::Part::Button), {-460, -240, 160, 44});
  TextLayout text;
  text.Set("こんにちは、世界！<color=red>赤い</color>文字と<b>太字</b>と<size=40>大きい</size>。Hello World, this is wrapped.",
           {.size = 24}, {560, 200});
  text.Draw(painter, {-460, 0}, look::kText);
  const TextEffect outline[] = {{TextEffect::Kind::Outline, {0, 0, 0, 1}, {1.1f, -1.1f}},
                                {TextEffect::Kind::Outline, {0, 0, 0, 1}, {.9f, -.9f}}};
  TextLayout other;
  other.Set("縁取り文字 Outline", {.size = 32}, {560, 50});
  other.Draw(painter, {-460, -100}, {1, 1, 1, 1}, outline);
  window.End();
  EXPECT_TRUE(window.SavePng("build/first.png"));
}

}  // namespace
}  // namespace platform
