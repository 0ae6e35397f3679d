/*
 * Shows two dialogs of fixed text. Each constructor loads its layout and then fills the layout's
 * text fields from pairs of a field id and a language key, so neither window takes data or keeps
 * state of its own. The rows at the end enter both in the window table under the names by which
 * they are opened.
 */
#include "frame/window_table.h"
#include "ui/blocks/titled_dialog.h"

namespace guidance {
namespace {

// The glossary of a role's attributes. Its fields are listed line by line, a name before what it
// means.
class Qvroleshuoming final : public ui::TitledDialog {
 public:
  // The layout has to be loaded first, because setTexts finds the fields by ids that the layout
  // brings with it.
  Qvroleshuoming() : TitledDialog("Atitle_shuoming") {
    loadUIXml();
    // The order of the pairs follows the lines on the screen, not the numbers in the ids:
    // textarea_193 explains textarea_191, and textarea_194 explains textarea_192. The first entry
    // stands alone, so the pairs begin with the second. Some keys serve several lines:
    // role_shuoming_zengpugong fills textarea_225, textarea_237 and textarea_245, so a new wording
    // for it shows in all three places.
    setTexts({{"textarea_190", "role_shuoming_zhandoushuxing"},
              {"textarea_191", "role_shuoming_qixue"},
              {"textarea_193", "role_shuoming_zengjiaqixue"},
              {"textarea_192", "role_shuoming_qixuehuifu"},
              {"textarea_194", "role_shuoming_zengjiaqixuehuifu"},
              {"textarea_195", "role_shuoming_fali"},
              {"textarea_232", "role_shuoming_zengfali"},
              {"textarea_196", "role_shuoming_falihuifu"},
              {"textarea_233", "role_shuoming_zengfalihuifu"},
              {"textarea_197", "role_shuoming_putonggongji"},
              {"textarea_225", "role_shuoming_zengpugong"},
              {"textarea_198", "role_shuoming_putongfangyu"},
              {"textarea_227", "role_shuoming_jiangshoudaopugong"},
              {"textarea_217", "role_shuoming_bingfagongji"},
              {"textarea_226", "role_shuoming_zengbingfa"},
              {"textarea_216", "role_shuoming_bingfafangyu"},
              {"textarea_235", "role_shuoming_jingbingfa"},
              {"textarea_199", "role_shuoming_mingzhong"},
              {"textarea_228", "role_shuoming_zengmingzhong"},
              {"textarea_201", "role_shuoming_renxing"},
              {"textarea_229", "role_shuoming_jiangbaoji"},
              {"textarea_214", "role_shuoming_shanbi"},
              {"textarea_231", "role_shuoming_zengshanbi"},
              {"textarea_215", "role_shuoming_sudu"},
              {"textarea_236", "role_shuoming_chushou"},
              {"textarea_206", "role_shuoming_baoji"},
              {"textarea_230", "role_shuoming_zengbaoji"},
              {"textarea_213", "role_shuoming_jingxiuzizhi"},
              {"textarea_205", "role_shuoming_xuexitiaojian"},
              {"textarea_204", "role_shuoming_shenqishuxing"},
              {"textarea_207", "role_shuoming_pugongjiacheng"},
              {"textarea_237", "role_shuoming_zengpugong"},
              {"textarea_212", "role_shuoming_pugongjianmian"},
              {"textarea_238", "role_shuoming_jiangshoudaopugong"},
              {"textarea_218", "role_shuoming_bingfajiacheng"},
              {"textarea_239", "role_shuoming_zengbingfa"},
              {"textarea_221", "role_shuoming_bingfajianmian"},
              {"textarea_240", "role_shuoming_jingbingfa"},
              {"textarea_224", "role_shuoming_jinqianjiacheng"},
              {"textarea_241", "role_shuoming_zengjinqian"},
              {"textarea_219", "role_shuoming_falijiacheng"},
              {"textarea_242", "role_shuoming_zengfali"},
              {"textarea_222", "role_shuoming_qixuejiacheng"},
              {"textarea_243", "role_shuoming_zengqixue"},
              {"textarea_220", "role_shuoming_jingyanjiacheng"},
              {"textarea_244", "role_shuoming_jingyanxiaolv"},
              {"textarea_223", "role_shuoming_gongjijiacheng"},
              {"textarea_245", "role_shuoming_zengpugong"}});
  }
};

// The three basic rules of generals.
class QvbujiangshuomingAlert final : public ui::TitledDialog {
 public:
  // The second and third arguments are given here, while the glossary above leaves them to the
  // defaults of TitledDialog. A change of those defaults therefore reaches the glossary but not
  // this dialog.
  QvbujiangshuomingAlert() : TitledDialog("Atitle_shuoming", "close_btn", "AframeTilteGree") {
    loadUIXml();
    // The ids run 60 ahead of the keys: textarea_61 takes wj_shuoming1, and textarea_63 takes
    // wj_shuoming3.
    setTexts({{"textarea_61", "wj_shuoming1"},
              {"textarea_62", "wj_shuoming2"},
              {"textarea_63", "wj_shuoming3"}});
  }
};

using namespace frame::steps;
// Neither row has a setData step, since the texts are complete once the constructor has run.
const frame::Windows explanationRows{[](frame::WindowTable& table) {
  table.reuse<Qvroleshuoming>("roleshuoming").once(add).then(name, show);
  table.reuse<QvbujiangshuomingAlert>("bujiangshuoming").once(add).then(name, show);
}};

}  // namespace
}  // namespace guidance
