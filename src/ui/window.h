#pragma once

#include <initializer_list>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "platform/xml.h"
#include "ui/component.h"
#include "ui/widgets/button.h"
#include "ui/widgets/panel.h"
#include "ui/widgets/pictures.h"
#include "ui/widgets/text.h"

namespace ui {

// The result of looking a widget up by its id; it may be null. Using a null one throws, so a wrong
// id costs a line in the log instead of a crash.
template <class T>
struct Found {
  T* widget;
  operator T*() const { return widget; }
  T* operator->() const { return widget ? widget : throw std::logic_error("no such widget"); }
  T& operator*() const { return *operator->(); }
};

// What pages, dialogs and rows have in common: they are built from a layout, know their widgets by
// id, and end with their time on the stage. assets/layouts/README.md shows how one is written.
class Window : public Component {
 public:
  std::string windowName;  // set by the layer that opens the window
  // What ui::hiddenUntil knows of the reply that fills this window.
  enum class Content { Ready, Awaited, Refused } content = Content::Ready;
  const std::string prefix;  // the atlas key of its widgets

  // The widget of this id. If the layout lacks it, or it is no `T`, this throws while the window is
  // being built; later it logs the fault and gives null. A closed window has no widgets.
  template <class T = DisplayObject>
  Found<T> ui(std::string_view id) const {
    T* widget = dynamic_cast<T*>(lookUp(id));
    if (!widget) lacks(id, typeid(T));
    return {widget};
  }
  bool has(std::string_view id) const { return lookUp(id) != nullptr; }

  using Component::onTap;
  void onTap(std::string_view id, std::function<void()> handler);  // replaces an earlier handler
  // Gives texts and buttons the words of these keys: {{"title", "qv_ac_140"}, ...}.
  void setTexts(std::initializer_list<std::pair<std::string_view, std::string_view>> keysById);
  // Gives a text or a button plain words. Does nothing once the window has closed, so a reply's
  // handler may go on after one of its events has closed the window.
  void write(std::string_view id, std::string_view text);

  // For blocks, which are members and so are made before the layout: `bind` runs as soon as the
  // widgets stand, before `onInitUIComplete`.
  void whenBuilt(std::function<void()> bind);
  platform::Signal<> fitted;  // the layout has been centred and stretched

  virtual void show() { setVisible(true); }
  virtual void hide();  // also asks its layer to close the window
  virtual void hideEx() { hide(); }
  virtual void closeSelfWindow();
  static void destroy(display::Container& container);  // ends all that it holds, too

  Container& staticBg() const { return staticBg_; }    // what the layout builds
  Container& dynamicBg() const { return dynamicBg_; }  // above what the layout builds
  // Whether this window, or one inside it, was built from that layout.
  bool uses(std::string_view layout) const;

 protected:
  explicit Window(std::string atlas);

  // Builds the widgets from the layout named after the window's class. Call it once, in the
  // constructor's body.
  void loadUIXml();
  void loadUIXml(const platform::XmlElement& root);
  virtual void onInitUIComplete() {}  // all widgets stand, but nothing is fitted to the screen yet
  virtual void onBuilt() { onInitUIComplete(); }  // the bases add their own steps

  virtual std::unique_ptr<DisplayObject> addTextInput(const platform::XmlElement&) { return {}; }
  virtual std::unique_ptr<BrelCover> addCover(const platform::XmlElement& element);

  std::map<std::string, display::Watch<DisplayObject>, std::less<>> UIDic;
  int layoutVersion_ = 0;

 private:
  DisplayObject* lookUp(std::string_view id) const;
  void lacks(std::string_view id, const std::type_info& kind) const;
  void initUI(Container& parent, const platform::XmlElement& element);

  Container& staticBg_ = add<Container>();
  Container& dynamicBg_ = add<Container>();
  std::string layout_;
  std::map<const DisplayObject*, Listener> taps_;
  std::vector<std::function<void()>> unbound_;
  bool building_ = false;
};

}  // namespace ui
