#pragma once

#include "features/mail/record.h"
#include "ui/item_window.h"

namespace mail {

// One letter of the mailbox, with its gifts on bands of silk.
class IconQVyouxiangitem final : public ui::GameItemWindow {
 public:
  IconQVyouxiangitem() { loadUIXml(); }

  static double heightOf(const YoujianDataQV& mail);
  void setData(const YoujianDataQV& mail);

 private:
  void onInitUIComplete() override;
  void showPaper(const YoujianDataQV& mail);
  void showCurrencies(const YoujianDataQV& mail);
  void showItems(const YoujianDataQV& mail);
  void claim() const;
  void discard() const;
  void answer() const;

  std::int32_t id_ = 0, fromid_ = 0, lastItem_ = 0;
  Container* currencies_ = nullptr;
  Container* items_ = nullptr;
};

}  // namespace mail
