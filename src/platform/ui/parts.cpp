/*
 * Registers the component classes of the UI, together with those for cameras, sprites, particles,
 * animation, sound and movies, by naming each one as a template argument in a single function.
 */
#include "platform/drawing/camera.h"
#include "platform/drawing/particles.h"
#include "platform/drawing/renderer.h"
#include "platform/objects/animator.h"
#include "platform/objects/object_builder.h"
#include "platform/system/audio.h"
#include "platform/ui/arrange.h"
#include "platform/ui/button.h"
#include "platform/ui/canvas.h"
#include "platform/ui/drop_down.h"
#include "platform/ui/image.h"
#include "platform/ui/movie_player.h"
#include "platform/ui/scroll_rect.h"
#include "platform/ui/slider.h"
#include "platform/ui/text.h"
#include "platform/ui/text_input.h"
#include "platform/ui/toggle_group.h"

namespace platform {

// A linker leaves out what nobody names, so the widgets cannot make themselves known one by one.
void Parts::AddWidgets() {
  // A new widget needs its name in one of these lists and its header above, since it does not
  // register itself.
  Add<ui::Canvas, ui::CanvasGroup, ui::Mask>();
  Add<ui::Grid, ui::Row, ui::Column, ui::SizeFitter>();
  Add<ui::Image, ui::RawImage, ui::Text, ui::Shadow, ui::Outline, ui::Outline8>();
  Add<ui::Selectable, ui::Button, ui::Toggle, ui::ToggleGroup, ui::Slider>();
  Add<ui::TextInput, ui::DropDown, ui::ScrollRect, ui::ScrollBar>();
  // From here on there are also components that are not widgets.
  Add<Camera, SpriteRenderer, Quad, Particles>();
  Add<Animator, AudioSource, ui::MoviePlayer, MovieRenderer>();
}

}  // namespace platform
