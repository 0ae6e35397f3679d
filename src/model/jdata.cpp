#include "model/jdata.h"

#include <stdexcept>

namespace model {

MyGameData& JData::getMe() const {
  if (!mMyData_) throw std::logic_error("no game has been entered");
  return *mMyData_;
}

MyGameData& JData::getMyData() const {
  return getMe();
}

void JData::initGameData() {
  mMyData_ = std::make_unique<MyGameData>();
}

}  // namespace model
