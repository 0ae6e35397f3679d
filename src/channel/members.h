#pragma once

// The names by which the channels' SDKs know their operations, each spelt as its channel spells it:
// the member, the channel, and what it stands for.
// clang-format off
#define CHANNEL_MEMBERS(X) \
  X(kuaiYongInit, "kuaiyong", Init) X(kuaiYongLogin, "kuaiyong", Login) \
  X(kuaiYongLoginOut, "kuaiyong", Logout) \
  X(AnySDKInit, "anysdk", Init) X(AnySDKLongin, "anysdk", Login) \
  X(AnySDKexitGame, "anysdk", Logout) \
  X(SDKUcInit, "uc", Init) X(SDKUcLogin, "uc", Login) \
  X(SDKUcSubmitGameUserInfo, "uc", Report) X(SDKUcLoingout, "uc", Logout) \
  X(SDK360Init, "360", Init) X(SDK360Login, "360", Login) \
  X(SDK360SubmitGameUserInfo, "360", Report) X(SDK360Loingout, "360", Logout) \
  X(SDKMiInit, "mi", Init) X(SDKMiLogin, "mi", Login) \
  X(SDKMiSubmitGameUserInfo, "mi", Report) X(SDKMiLoingout, "mi", Logout) \
  X(SDKDwInit, "dw", Init) X(SDKDwLogin, "dw", Login) \
  X(SDKDwSubmitGameUserInfo, "dw", Report) X(SDKDwLoingout, "dw", Logout) \
  X(SDKBsjInit, "bsj", Init) X(SDKBsjLogin, "bsj", Login) \
  X(SDKBsjSubmitGameUserInfo, "bsj", Report) X(SDKBsjLoingout, "bsj", Logout) \
  X(SDKOppoInit, "oppo", Init) X(SDKOppoLogin, "oppo", Login) \
  X(SDKOppoSubmitGameUserInfo, "oppo", Report) X(SDKOppoLoingout, "oppo", Logout) \
  X(SDKOppoOnPause, "oppo", Pause) X(SDKOppoOnResume, "oppo", Resume) \
  X(SDKLenoveInit, "lenove", Init) X(SDKLenoveLogin, "lenove", Login) \
  X(SDKLenoveSubmitGameUserInfo, "lenove", Report) X(SDKLenoveLoingout, "lenove", Logout) \
  X(SDKDownjoyInit, "downjoy", Init) X(SDKDownjoyLogin, "downjoy", Login) \
  X(SDKDownjoySubmitGameUserInfo, "downjoy", Report) X(SDKDownjoyLoingout, "downjoy", Logout) \
  X(SDKDownjoyOnPause, "downjoy", Pause) X(SDKDownjoyOnResume, "downjoy", Resume) \
  X(SDKLetvInit, "letv", Init) X(SDKLetvLogin, "letv", Login) \
  X(SDKLetvSubmitGameUserInfo, "letv", Report) X(SDKLetvLoingout, "letv", Logout) \
  X(SDKLetvOnPause, "letv", Pause) X(SDKLetvOnResume, "letv", Resume) \
  X(SDKCoolmartInit, "coolmart", Init) X(SDKCoolmartLogin, "coolmart", Login) \
  X(SDKCoolmartSubmitGameUserInfo, "coolmart", Report) X(SDKCoolmartLoingout, "coolmart", Logout) \
  X(SDKCoolmartPause, "coolmart", Pause) X(SDKCoolmartOnResume, "coolmart", Resume) \
  X(SDKZhiyuInit, "zhiyu", Init) X(SDKZhiyuLogin, "zhiyu", Login) \
  X(SDKZhiyuSubmitGameUserInfo, "zhiyu", Report) X(SDKZhiyuLoingout, "zhiyu", Logout) \
  X(SDKZhiyuPause, "zhiyu", Pause) X(SDKZhiyuOnResume, "zhiyu", Resume) \
  X(SDKMuzhiwanInit, "muzhiwan", Init) X(SDKMuzhiLogin, "muzhiwan", Login) \
  X(SDKMuzhiSubmitGameUserInfo, "muzhiwan", Report) X(SDKMuzhiLoingout, "muzhiwan", Logout) \
  X(SDKMuzhiPause, "muzhiwan", Pause) X(SDKMuzhiOnResume, "muzhiwan", Resume) \
  X(SDKHuaweiInit, "huawei", Init) X(SDKHuaweiLogin, "huawei", Login) \
  X(SDKHuaweiSubmitGameUserInfo, "huawei", Report) X(SDKHuaweiLoingout, "huawei", Logout) \
  X(SDKHuaweiPause, "huawei", Pause) X(SDKHuaweiOnResume, "huawei", Resume) \
  X(SDKVivoInit, "vivo", Init) X(SDKVivoLogin, "vivo", Login) \
  X(SDKVivoSubmitGameUserInfo, "vivo", Report) X(SDKVivoLoingout, "vivo", Logout) \
  X(SDKVivoPause, "vivo", Pause) X(SDKVivoOnResume, "vivo", Resume) \
  X(SDKXinlangInit, "xinlang", Init) X(SDKXinlangLogin, "xinlang", Login) \
  X(SDKXinlangSubmitGameUserInfo, "xinlang", Report) X(SDKXinlangLoingout, "xinlang", Logout) \
  X(SDKXinlangPause, "xinlang", Pause) X(SDKXinlangOnResume, "xinlang", Resume) \
  X(SDKJinliInit, "jinli", Init) X(SDKJinliLogin, "jinli", Login) \
  X(SDKJinliSubmitGameUserInfo, "jinli", Report) X(SDKJinliLoingout, "jinli", Logout) \
  X(SDKJinliPause, "jinli", Pause) X(SDKJinliOnResume, "jinli", Resume) \
  X(SDKOACGInit, "oacg", Init) X(SDKOACGLogin, "oacg", Login) \
  X(SDKOACGSubmitGameUserInfo, "oacg", Report) X(SDKOACGLoingout, "oacg", Logout) \
  X(SDKOACGPause, "oacg", Pause) X(SDKOACGOnResume, "oacg", Resume) \
  X(SDK360Fangchenmi, "360", Other) X(Za3UserInfo, "za3", Other) X(PublisherLogin, "", Login)

// The names of the handlers for status notices, for the SDKs that PlatformCenter::onStatus serves.
#define COMMON_STATUS_HANDLERS(X) \
  X(statusucHandler) X(status360Handler) X(statusMiHandler) X(statusdwHandler) \
  X(statusoppoHandler) X(statusbsjHandler) X(statuslenoveHandler) X(statusdownjoyHandler) \
  X(statusletvHandler) X(statuscoolmartHandler) X(statuMuzhiHandler) X(statuHuaweiHandler) \
  X(statuVivoHandler) X(statuXinlangHandler) X(statuJinliHandler) X(statuOACGHandler)
// clang-format on
