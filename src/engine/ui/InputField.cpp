#include "engine/ui/InputField.h"

#include <SDL.h>

#include <algorithm>

#include "engine/App.h"
#include "engine/Strings.h"
#include "engine/Time.h"
#include "engine/device/Device.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Utf16.h"
#include "engine/ui/Input.h"
#include "engine/ui/Pointers.h"

namespace engine {

/// Routes the system's text input to the focused field.
class Keyboard {
public:
  static inline Ref<InputField> field;
  /// The input method's own caret, in characters of the composition.
  static inline int cursor = 0;

  /// Tells the input method where the composition stands, so that its candidates open beside it.
  static void placeCandidates(Vec2 topLeft, Vec2 bottomLeft) {
    // It counts like mouse events: from the top, in steps that may be several pixels.
    const float step = canvas::screenPoint(1, 0).x;
    const Vec2 top = canvas::toScreen(topLeft), bottom = canvas::toScreen(bottomLeft);
    SDL_Rect place{int(top.x / step), int((canvas::windowSize().y - top.y) / step), 1, int((top.y - bottom.y) / step)};
    if (SDL_RectEquals(&place, &placed_) || !SDL_WasInit(SDL_INIT_VIDEO)) return;
    placed_ = place;
    SDL_SetTextInputRect(&place);
  }
  static void forgetPlace() { placed_ = {}; }

  /// The player sees the composition as part of the text, and expects to keep it.
  static void keepComposition(InputField& writtenIn) {
    if (writtenIn.composed_.empty()) return;
    kept_ = std::exchange(writtenIn.composed_, {});
    if (!writtenIn.object().isDying()) writtenIn.insert(kept_);
  }

  static void listen() {
    static const bool listening = [] {
      SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
      SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // else long words come cut
      App::onEvent.listen(Owner::process(), take);
      return true;
    }();
    (void)listening;
  }

private:
  static inline SDL_Rect placed_{};

  /// What a field has kept of an unfinished composition. Many input methods commit it as well, and SDL may deliver that
  /// only to the next field.
  static inline std::string kept_;

  static bool wasKept(const std::string& committed) {
    constexpr size_t shortestPiece = 24;  // SDL cuts what is longer than an event
    const bool isPiece = kept_.starts_with(committed) && committed.size() >= shortestPiece;
    const bool known = !committed.empty() && (committed == kept_ || isPiece);
    kept_.erase(0, known ? committed.size() : kept_.npos);
    return known;
  }

  static void compose(const char* text, int at) {
    if (*text) kept_.clear();
    field->composed_ = text;
    field->blink_ = 0;
    cursor = at;
  }

  static void take(const SDL_Event& event) {
    if (event.type == SDL_TEXTINPUT && wasKept(event.text.text)) return;
    if (event.type == SDL_TEXTEDITING_EXT) {
      if (field) compose(event.editExt.text, event.editExt.start);
      SDL_free(event.editExt.text);
    }
    if (!field) return;
    switch (event.type) {
      case SDL_TEXTINPUT:
        field->composed_.clear();
        field->insert(event.text.text);
        break;
      case SDL_TEXTEDITING:
        compose(event.edit.text, event.edit.start);
        break;
      case SDL_KEYDOWN:
        // During composition the keys belong to the input method.
        if (field->composed_.empty()) field->key(event.key.keysym.sym, event.key.keysym.mod & (KMOD_CTRL | KMOD_GUI));
        break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) keepComposition(*field);
        break;
      default:
        break;
    }
  }
};

namespace {

int charactersIn(const std::string& text) { return int(utf16::characters(text).size()); }

/// The unit beside `unit`, never in the middle of a character.
int beside(const std::string& text, int unit, int way) {
  int before = 0, at = 0;
  for (const char32_t c : utf16::characters(text)) {
    if (way < 0 && at + utf16::unitsOf(c) >= unit) return at;
    before = at;
    at += utf16::unitsOf(c);
    if (way > 0 && at > unit) return at;
  }
  return way > 0 ? at : before;
}

}  // namespace

// The text

void InputField::setText(const std::string& text) {
  const std::string kept = limit > 0 ? text::first(text, limit) : text;
  // Whoever is writing goes on where he was when a listener corrects what he wrote: before the same rest.
  const int rest = isFocused() ? text::length(text_) - caret_ : 0;
  change(kept, text::length(text::first(kept, std::max(text::length(kept) - rest, 0))));
}

void InputField::change(std::string text, int caret) {
  caret_ = caret;
  blink_ = 0;
  if (text == text_) return;
  text_ = std::move(text);
  const auto self = hold(this);
  onChanged.fire(text_);
}

void InputField::insert(std::string text) {
  if (!text::isUtf8(text)) return;  // another program's clipboard can hold anything
  std::replace(text.begin(), text.end(), '\t', ' ');
  std::erase_if(text, [](char c) { return uint8_t(c) < ' ' && c != '\n'; });
  if (kind != Kind::Lines) std::replace(text.begin(), text.end(), '\n', ' ');
  if (limit > 0) text = text::first(text, std::max(limit - text::length(text_), 0));
  change(text::first(text_, caret_) + text + text::from(text_, caret_), caret_ + text::length(text));
}

void InputField::erase(int from, int to) { change(text::first(text_, from) + text::from(text_, to), from); }

void InputField::moveTo(int unit) {
  caret_ = unit;
  blink_ = 0;
}

void InputField::moveByLine(int lines) {
  if (!label) return;
  const Rect now = label->layout().placeOf(caret_);
  moveTo(label->layout().unitAt({now.left, now.middle().y - float(lines) * now.height()}));
}

void InputField::key(int symbol, bool withControl) {
  if (withControl) {
    if (symbol == SDLK_v) insert(device::clipboard());
    if (symbol == SDLK_c && kind != Kind::Password) device::setClipboard(text_);
    return;
  }
  switch (symbol) {
    case SDLK_BACKSPACE:
      return erase(beside(text_, caret_, -1), caret_);
    case SDLK_DELETE:
      return erase(caret_, beside(text_, caret_, 1));
    case SDLK_LEFT:
      return moveTo(beside(text_, caret_, -1));
    case SDLK_RIGHT:
      return moveTo(beside(text_, caret_, 1));
    case SDLK_HOME:
      return moveTo(0);
    case SDLK_END:
      return moveTo(text::length(text_));
    case SDLK_UP:
      return kind == Kind::Lines ? moveByLine(-1) : void();
    case SDLK_DOWN:
      return kind == Kind::Lines ? moveByLine(1) : void();
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return kind == Kind::Lines ? insert("\n") : leave();
    case SDLK_AC_BACK:
    case SDLK_ESCAPE:
      return leave();
    default:
      return;
  }
}

// Being written in

Ref<InputField> InputField::focused() { return Keyboard::field; }
bool InputField::isFocused() const { return Keyboard::field.get() == this; }

void InputField::focus() {
  if (!interactable || isFocused()) return;
  if (const auto other = Keyboard::field) other->leave();
  Keyboard::listen();
  Keyboard::field = this;
  Input::setTyping(true);
  moveTo(text::length(text_));
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StartTextInput();
  Keyboard::forgetPlace();
}

void InputField::leave() {
  if (!isFocused()) return;
  Keyboard::field = {};
  Input::setTyping(false);
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StopTextInput();
  const auto self = hold(this);
  Keyboard::keepComposition(*this);
  if (!object().isDying()) onEnd.fire(text_);
}

void InputField::clicked(const Finger& finger) {
  focus();
  if (!isFocused() || !label || text_.empty() || !composed_.empty()) return;
  const int at = label->layout().unitAt(label->object().world().inverse().point(finger.point).xy());
  moveTo(kind == Kind::Password ? text::length(utf16::text(utf16::characters(text_).substr(0, size_t(at)))) : at);
}

void InputField::started() { show(); }

void InputField::deactivated() { leave(); }

void InputField::late() {
  if (isFocused()) {
    blink_ += Time::realDelta();
    for (const Touch& touch : Input::touches())
      if (touch.phase == TouchPhase::Began && Pointers::targetAt(canvas::fromScreen(touch.position)).get() != this)
        return leave(), show();
  }
  show();
}

// Display

std::string InputField::shown() const {
  std::string all = text_;
  if (kind == Kind::Password) {
    all.clear();
    for (int i = charactersIn(text_); i > 0; i--) all += "●";
  }
  return composed_.empty() ? all : text::first(all, caret_) + composed_ + text::from(all, caret_);
}

void InputField::show() {
  if (hint) hint->setActive(text_.empty() && composed_.empty());
  if (!label) return;
  label->tags = false;
  label->wraps = kind == Kind::Lines;
  label->keepsWords = false;  // else each key could change the lines before it
  label->text = shown();
  follow();
}

/// Keeps the caret in sight where the text is larger than its place.
void InputField::follow() {
  GameObject& object = label->object();
  if (!std::exchange(hasHome_, true)) home_ = object.position();
  if (!isFocused()) {
    if (object.position() != home_) object.setPosition(home_);
    return;
  }
  const TextLayout& layout = label->layout();
  const Rect caret = layout.placeOf(caret_ + text::length(composed_)), end = layout.placeOf(layout.units());
  const Vec2 half = object.size() / 2;
  // It scrolls only as far as the caret needs, and not beyond the end of the text.
  const auto scrolled = [](float now, float least, float most, float last) {
    return std::max(std::min({std::max(now, least), most, std::max(last, least)}), 0.0f);
  };
  const Vec3 now = object.position();
  const float right = scrolled(home_.x - now.x, caret.left - half.x + 4, caret.left + half.x, end.left - half.x + 4);
  const float down = scrolled(now.y - home_.y, -half.y - caret.bottom, half.y - caret.top, -half.y - end.bottom);
  const Vec3 at{home_.x - (kind == Kind::Lines ? 0 : right), home_.y + down, home_.z};
  if (at != now) object.setPosition(at);

  // The start of a long composition may have scrolled out of sight.
  const Rect start = layout.placeOf(caret_);
  const Vec2 middle = home_.xy() - at.xy();
  const float left = std::max(std::min(start.left, middle.x + half.x), middle.x - half.x);
  const float top = std::max(std::min(start.top, middle.y + half.y), middle.y - half.y + start.height());
  Keyboard::placeCandidates(object.world().point({left, top}).xy(),
                            object.world().point({left, top - start.height()}).xy());
}

void InputField::describe(Description& d) {
  TouchTarget::describe(d);
  d.field("kind", &InputField::kind);
  d.field("limit", &InputField::limit);
  d.field("interactable", &InputField::interactable);
  d.field("text", &InputField::text_);
  d.field("label", &InputField::label);
  d.field("hint", &InputField::hint);
}

void Caret::draw(Painter& painter) {
  const auto field = InputField::focused();
  const auto label = get<Text>();
  if (!field || !label || field->label != label) return;
  const TextLayout& layout = label->layout();
  const int characters = charactersIn(text::first(field->text_, field->caret_));
  const int start = field->kind == InputField::Kind::Password ? characters : field->caret_;
  const int end = start + text::length(field->composed_);
  for (int unit = start; unit < end; unit++) {
    const Rect place = layout.placeOf(unit);
    painter.fill({place.left, place.bottom, place.right, place.bottom + 3}, color);
  }
  if (std::fmod(field->blink_, 1.0f) > 0.6f) return;
  const auto before = utf16::characters(field->composed_).substr(0, size_t(Keyboard::cursor));
  const Rect place = layout.placeOf(start + text::length(utf16::text(before)));
  painter.fill({place.left - 2, place.bottom + 2, place.left + 2, place.top - 2}, color);
}

}  // namespace engine
