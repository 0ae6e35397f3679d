#pragma once

namespace mail {

void getYoujianData();  // opens the mail, which ends the busy cover

}  // namespace mail
