/*
 * Asks a question and writes the answer into the context that the opener passed in. Both buttons
 * are set up by Bind and differ only in their words and the value they store. The same code serves
 * two screens, the plain question and the one that warns of a loss.
 */
#include "platform/objects/scenes.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "stage/popups.h"

namespace Korvath {

class QuestionView : public ViewBase {
 public:
  using Context = QuestionViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<Context>();
    messageText->text = context->message;
    Bind(okButton, context->yes, true);
    Bind(cancelButton, context->no, false);
    return {};
  }

 private:
  void Bind(const Ref<ui::Button>& button, const std::string& words, bool isYes) {
    if (!words.empty()) button->text = words;
    button->OnPress(this, [this, isYes] {
      // Stored before the screen is removed, so the answer is there for whoever waits for the
      // closing. isYes starts as false, so a question closed in another way counts as a no.
      context->isYes = isYes;
      RemoveSelf();
    });
  }

  Ref<ui::Text> messageText = scene["messageText"];
  Ref<ui::Button> okButton = scene["okButton"];
  Ref<ui::Button> cancelButton = scene["cancelButton"];
  // Kept as a member because the button handlers use it after OnViewDidLoad has returned.
  std::shared_ptr<Context> context;
};

namespace {

// Adds no behaviour; it is a type of its own so that a second screen name can be registered.
class LossQuestionView : public QuestionView {};

const platform::Screen<QuestionView> screen("QuestionView");
const platform::Screen<LossQuestionView> loss("LossQuestionView");

}  // namespace

}  // namespace Korvath
