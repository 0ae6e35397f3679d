/*
 * Keeps the mailbox window's letters and redraws it from them. An opening reply replaces the kept
 * letters and sorts them. Later claims and deletions arrive as events, whose handlers change the
 * kept letters first and then pass through one refresh for the summary, the backdrop and the rows.
 */
#include <algorithm>

#include "actions/steps.h"
#include "core/language.h"
#include "features/mail/commands.h"
#include "features/mail/mail_row.h"
#include "frame/window_table.h"
#include "ui/blocks/backdrop.h"
#include "ui/blocks/needs.h"
#include "ui/blocks/row_list.h"
#include "ui/blocks/titled_dialog.h"

namespace mail {
namespace {

// The player's letters, the newest first, before a river with a wild goose.
class QVyouxiangwindowEx final : public ui::TitledDialog {
 public:
  QVyouxiangwindowEx() : TitledDialog("Atitle_youjian") { loadUIXml(); }

  void setData(const net::Reply& reply) {
    // The busy sign goes before the reply is looked at, so it also goes when the method returns
    // early.
    core::send(core::HIDE_BUSY);
    mails_.clear();
    for (const core::Fields& row : reply.list("gifts")) mails_.emplace_back(row);
    // Letters with the same time keep the server's order. The record turns a time that is no
    // number into 0, because such a value would break the strict order that a sort relies on.
    std::ranges::stable_sort(mails_, std::greater(), &YoujianDataQV::sendtime);
    if (!reply.json("gifts").is_array()) return;  // after an error nobody knows how many there are
    if (mails_.empty())
      refresh("text_youjian_3", 0);
    else if (unclaimed() > 0)
      refresh("text_youjian_1", unclaimed());
    else
      refresh("text_youjian_2", mails_.size());
  }

 private:
  void onInitUIComplete() override {
    setTexts({{"lingqubtu", "youxiang_yijianlingqu"}, {"shanchubtu", "youxiang_yijianshanchu"}});
    ui("desk")->setVisible(false);
    onTap("lingqubtu", [this] { claimAll(); });
    onTap("shanchubtu", [this] {
      delGiftAll();
      hide();
    });

    addListener(YOUXIANG_UPDATE, [this](std::int32_t id, std::int32_t) {
      // The mark must be set before the count is taken: with three open letters, claiming one has
      // to show 2.
      for (YoujianDataQV& mail : mails_)
        if (mail.id == id) mail.status = 1;
      refresh("text_youjian_1", unclaimed());
    });
    addListener(YOUXIANG_UPDATE_GET_ALL, [this] {
      for (YoujianDataQV& mail : mails_) mail.status = 1;
      refresh("text_youjian_2", mails_.size());
    });
    addListener(YOUXIANG_UPDATE_DEL, [this](std::int32_t id) {
      std::erase_if(mails_, [id](const YoujianDataQV& mail) { return mail.id == id; });
      refresh("text_youjian_2", mails_.size());
    });
    addListener(YOUXIANG_UPDATE_DEL_ALL, [this] {
      mails_.clear();
      refresh("text_youjian_3", 0);
    });
  }

  void refresh(std::string_view summaryKey, std::size_t count) {
    write("info_text", core::Language::getstr(summaryKey, {{"num", count}}));
    // Two letters are enough to show the desk; with one or none it stays hidden.
    ui("desk")->setVisible(mails_.size() > 1);  // the river would flicker between the letters
    letters_.show(mails_);
  }

  std::size_t unclaimed() const { return std::ranges::count(mails_, 0, &YoujianDataQV::status); }

  // Adds up the places that the gear of all unclaimed letters needs. When that is 0, a full bag
  // doesn't matter, so letters with only currencies or stacked items can still be claimed.
  void claimAll() const {
    std::int32_t gear = 0;
    for (const YoujianDataQV& mail : mails_)
      if (mail.status == 0) gear += mail.wearnum;
    const bool fits =
        actions::getMe().packlib_new.getPackEquipNum() + gear < actions::info().pack_max;
    if (ui::met({ui::need(gear == 0 || fits, "qv_ac_8")})) openGiftAll();
  }

  std::vector<YoujianDataQV> mails_;
  ui::Backdrop river_{*this, "scene", "mail_river", "jpg"};
  ui::RowList<IconQVyouxiangitem, YoujianDataQV> letters_{*this, "container"};
};

using namespace frame::steps;
const frame::Windows mailboxRows{[](frame::WindowTable& table) {
  table.reuse<QVyouxiangwindowEx>("youxiang").once(add).then(setData, name, show);
}};

}  // namespace
}  // namespace mail
