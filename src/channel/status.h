#pragma once

#include <string>

#include "platform/signal.h"

namespace channel {

// A status notice from an SDK, for every channel but the edition "yijie", which has `Callback`.
struct Status {
  std::string code;
  std::string level;  // "success", "fail", or the token of a login
};

// The callbacks of the kuaiyong SDK, as notices for `onGetReturnDataFn`.
class KYHander {
 public:
  platform::Signal<const Status&> GETRETURNDATA;

  void XSDKinitCallBack() { GETRETURNDATA({"intover", "intover"}); }
  void XSDKLoginCallBack(const std::string& token) { GETRETURNDATA({"loginsucess", token}); }
  void XSDKChangeSubNOCallBack(const std::string& oldId, const std::string& newToken) {
    GETRETURNDATA({"loginchange_xiaohao", oldId + "," + newToken});
  }
  void XSDKLogOutCallBack(const std::string& id, const std::string& type) {
    GETRETURNDATA({"loginchange_out", id + "," + type});
  }
};

}  // namespace channel
