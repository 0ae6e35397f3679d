/*
 * Finds, describes and filters pieces of gear for the windows that deal with one piece. Everything
 * is read anew from the player's bag and generals at each call, and nothing is kept here between
 * calls. The lists for the pickers are built by heroGearWhere, to which spareGearFor adds its own
 * test.
 */
#include "features/equipment/shared/pieces.h"

#include <algorithm>

#include "actions/steps.h"
#include "core/convert.h"

namespace equipment {

GearCard gearOf(const core::WindowRequest& request) {
  if (const auto* piece = std::any_cast<Piece>(&request.data)) return {*piece};
  if (const auto* card = std::any_cast<GearCard>(&request.data)) return *card;
  const auto loose = frame::looseData(request.data);
  if (!loose) return {};

  const std::int32_t id = core::toInteger(frame::dataMember(*loose));
  const model::PackItemLibQV& bag = actions::getMe().packlib_new;
  GearCard card{bag.getItembyphpid(id)};
  // The first lookup may find an item that isn't hero gear; then the same id is looked up among
  // general gear, whose result, even null, replaces it.
  if (!card.data || !card.data->isHeroGear()) card.data = bag.getwjzbItembyphpid(id);
  actions::take(core::Fields(*loose), "wjmedata", card.wjmedata);
  return card;
}

bool isOwned(const Piece& row) {
  return std::ranges::count(actions::getMe().packlib_new.list, row) > 0;
}

bool isForSale(const model::PackItemDataQV& piece) {
  return piece.isHeroGear() && piece.is_lock == 0 && piece.status == 0;
}

bool holdsGems(const model::PackItemDataQV& piece) {
  // One entry other than 0 is enough: "0,0,31" gives true, "0,0,0" gives false.
  return std::ranges::any_of(core::split(piece.bs, ','),
                             [](std::string_view gem) { return core::toInteger(gem) != 0; });
}

Looks looksOf(const Piece& piece) {
  if (!piece) return {};
  return {piece->itemid, piece->status,  piece->is_lock,
          piece->effect, piece->sxv > 0, holdsGems(*piece)};
}

std::int32_t wearerOf(const model::PackItemDataQV& piece) {
  // Compares the piece's id with the four places of each general and stops at the first match.
  for (const auto& general : actions::getMe().QVWujiangLis)
    for (const std::int32_t worn : {general->zb1, general->zb2, general->zb3, general->zb4})
      if (worn == piece.id) return general->severid;
  return 0;
}

void openInlay(const Piece& piece) {
  // The piece must not be null, because its status is read to choose the window.
  core::openWindow(piece->status == 0 ? "qvbaoshixqwin" : "qvbaoshixqwinin", piece);
}

std::vector<Piece> heroGearWhere(const std::function<bool(const model::PackItemDataQV&)>& test) {
  std::vector<Piece> pieces;
  for (const Piece& piece : actions::getMe().packlib_new.list)
    if (piece->isHeroGear() && test(*piece)) pieces.push_back(piece);
  // Sorting is stable, so pieces of equal score keep their order in the bag.
  std::ranges::stable_sort(pieces, std::greater(), &model::PackItemDataQV::NewScore);
  return pieces;
}

std::vector<Piece> spareGearFor(std::int32_t position) {
  return heroGearWhere([position](const model::PackItemDataQV& piece) {
    return piece.status == 0 && piece.spdata->position == position;
  });
}

}  // namespace equipment
