#pragma once
#include "platform/ui/image.h"
#include "widgets/web_view_window.h"

namespace Korvath {

// Shows a picture of the image server, or of a whole address, in its own size. False when it does not come:
// then everything stays as it is.
StepOf<bool> ShowOutsidePicture(Ref<ui::Image> image, std::string path);

// Opens one of the game's own web pages over the screen in which `part` stands. Nothing without a template.
Ref<WebViewWindow> OpenPage(const Template<WebViewWindow>& prefab, const Object& part,
                            const std::string& address);

// In a browser, outside the game.
void OpenOutside(const std::string& address);

}  // namespace Korvath
