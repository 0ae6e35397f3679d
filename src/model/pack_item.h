#pragma once

#include <cstdint>
#include <string>

#include "core/fields.h"
#include "model/items.h"

namespace model {

// One thing that a player owns: a stack, a stack of gems, a piece of gear, or a dragon-soul token.
// Replies change it in place, and screens hold it by a shared pointer.
struct PackItemDataQV {
  std::string itemkey;
  std::int32_t itemid = 0;
  std::int32_t id = 0;  // the server's, for gear and tokens; stacks have none
  std::int32_t itemcount = 1;
  std::int32_t score = 0;
  std::int32_t status = 0;  // where it is worn; 0: it lies in the bag
  std::int32_t started = 0;
  ItemLib::Definition spdata;

  // Attributes as pairs of an id and a value; id 0 is an empty place.
  std::int32_t zd = 0, zdv = 0;
  std::int32_t zd1 = 0, zdv1 = 0, zd2 = 0, zdv2 = 0, zd3 = 0, zdv3 = 0, zd4 = 0, zdv4 = 0;
  std::int32_t sxid = 0, sxv = 0;  // the special attribute, in percent

  std::string bs = "0,0,0,0";  // the gems in its sockets
  std::int32_t level = 1;
  std::int32_t is_lock = 0;  // the player keeps it from being sold or smelted
  std::int32_t dhnum = 0;    // charms used on it
  std::int32_t baoshiExp = 0;
  std::int32_t effect = 0, effect_num = 0;  // the set that it belongs to
  bool is_xuanzhong = false;                // picked on a screen
  std::string anjin;                        // dark-gold attributes: "a,b|c,d"

  // Only a token has these
  std::string stone;  // the seven stones in it; a token without the list has ""
  std::int32_t tokexp = 0, tokme = 0;
  std::int32_t refinec = 0, maxrefinec = 0;
  std::string addv;
  std::int32_t isuse = 0;

  std::int32_t tsxyz = 0, wlxyz = 0, zlxyz = 0, polxyz = 0;  // experience of its gems, by socket

  void setData(const core::Fields& row);         // for gear
  void setLongHunData(const core::Fields& row);  // for a token
  void setOldPackData(std::int32_t item, std::int32_t count);
  void setBaoshiData(std::int32_t item, std::int32_t count, std::int32_t experience);

  std::int32_t NewScore() const;
  std::int32_t pinzhi() const;  // quality
  std::int32_t WJPinzhi() const { return pinzhi(); }
  std::int32_t getBaoshiLv() const;

  bool isOf(double item) const { return spdata && spdata->id == item; }
  bool isOfKind(std::int32_t kind) const { return spdata && spdata->effect == kind; }
  bool isHeroGear() const { return spdata && spdata->isHeroGear(); }
};

}  // namespace model
