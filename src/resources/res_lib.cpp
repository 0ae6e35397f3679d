/*
 * Brings in atlases and single pictures and finds textures in them by name. At the start,
 * loadGameRes takes one pack at a time from gameRes_; its loader's handler ends in loadNext, which
 * calls loadGameRes again until the list is used up and done_ is called. Later loads each have a
 * loader of their own, which the returned handle disposes of. They share textureArr_ with the
 * start-up packs, while pictures from single files have a separate cache. keyArr_ sets the order
 * in which the interface's atlases are searched.
 */
#include "resources/res_lib.h"

#include <algorithm>
#include <array>

#include "core/events.h"
#include "core/game.h"
#include "core/memory.h"
#include "core/public_data.h"
#include "core/snsdata.h"
#include "platform/log.h"

namespace resources {
namespace {

// The place in this list is the game's osIndex, so the order matters. An index beyond the end
// throws.
constexpr std::array<std::string_view, 5> fixArr{"_dxt.atf", "_dxt.atf", "_etc.atf", "_pvr.atf",
                                                 ".png"};

// These are loaded with their screens, even if the start-up list names them.
constexpr std::array<std::string_view, 4> ON_DEMAND{"stageicon", "fubenicon", "tystageicon",
                                                    "kuangdong"};

constexpr std::array<std::string_view, 4> TYPES{"atf", "jpg", "png", "swf"};

// "skill5", "skill10" and so on name the icons of the player's own first, second ... tactic.
constexpr std::array<std::string_view, 6> TACTIC_LEVELS{"5", "10", "15", "20", "25", "30"};

bool contains(const auto& all, std::string_view one) {
  return std::find(all.begin(), all.end(), one) != all.end();
}

}  // namespace

display::Texture ResLib::find(std::string_view atlas, std::string_view name) const {
  const auto at = textureArr_.find(atlas);
  return at == textureArr_.end() ? display::Texture() : at->second->find(name);
}

display::Texture ResLib::getTexture(std::string_view atlas, std::string_view name) const {
  // The atlas asked for comes first; the groups below are only searched when it lacks the name.
  if (auto texture = find(atlas, name)) return texture;
  const auto firstOf = [&](const auto& atlases) {
    for (const std::string_view one : atlases)
      if (auto texture = find(one, name)) return texture;
    return display::Texture();
  };
  // The first atlas in keyArr_ that has the name wins, so the order decides between equal names.
  if (atlas.starts_with("cn_newui")) return firstOf(keyArr_);
  if (atlas == "char_head") return find("char_head2", name);
  if (atlas != "item") return {};

  constexpr std::string_view SKILL = "skill";
  if (!name.starts_with(SKILL)) return firstOf(std::array{"item1", "item2", "item3"});
  const std::string_view skill = name.substr(SKILL.size());
  const auto level = std::find(TACTIC_LEVELS.begin(), TACTIC_LEVELS.end(), skill);
  if (level == TACTIC_LEVELS.end()) return find("skillicon", skill);
  // "skill15" stands third in the list and asks for tactic 3, while "skill7" isn't in it and has
  // been looked up as "7" above.
  const auto place = static_cast<int>(level - TACTIC_LEVELS.begin()) + 1;
  // Until tacticIcon has been set, these names give an empty texture.
  return tacticIcon ? find("skillicon", tacticIcon(place)) : display::Texture();
}

std::vector<display::Texture> ResLib::getTextures(std::string_view atlas,
                                                  std::string_view prefix) const {
  // Only the named atlas is searched here, without the groups that getTexture falls back on.
  const auto at = textureArr_.find(atlas);
  if (at == textureArr_.end()) return {};
  return at->second->startingWith(prefix);
}

void ResLib::miss(std::string_view atlas, std::string_view name) {
  // The set remembers what has been reported, so a picture that is asked for on every frame makes
  // one line.
  const auto [missed, first] = missed_.insert(std::string(name) + " in " + std::string(atlas));
  if (first) platform::log("no picture ", *missed);
}

void ResLib::push(std::string key, std::shared_ptr<const display::Atlas> atlas) {
  // Replaces an atlas of the same key, whereas load keeps the one that is there.
  textureArr_.insert_or_assign(std::move(key), std::move(atlas));
}

std::string_view ResLib::textureSuffix() {
  return fixArr.at(static_cast<std::size_t>(core::Game::getInstance().osIndex));
}

const std::string& ResLib::getCurResPath(std::string_view path, bool lookForCopy) {
  if (const auto known = currespath_.find(path); known != currespath_.end()) return known->second;
  std::string address = core::snsdata::getInstance().RES_PATH + std::string(path);
  if (lookForCopy && core::Game::getInstance().is_regeng_res)
    address = source_.getSafeFile(address).value_or(address);
  // Entries of a map stay where they are when others are added, so callers can hold on to the
  // returned reference.
  return currespath_.emplace(path, std::move(address)).first->second;
}

// Setting done_ is what lets loadGameRes begin: it returns at once while there is no handler.
void ResLib::init(std::vector<Pack> packs, std::function<void(int, int)> progress, Handler done) {
  gameRes_ = std::move(packs);
  progress_ = std::move(progress);
  done_ = std::move(done);
  loadGameRes();
}

void ResLib::loadGameRes() {
  // Nothing starts during a pause, while another pack is being read, or before init. The second
  // check keeps a call that resumes loading from starting a second chain.
  if (core::PublicData::getInstance().loading_stop || loading_ || !done_) return;
  // Packs may be there before the start: tests bring those that they have checked once.
  const auto passedOver = [this](const Pack& pack) {
    return contains(ON_DEMAND, pack.key) || !contains(TYPES, pack.type) ||
           textureArr_.contains(pack.key);
  };
  while (resIndex_ < gameRes_.size() && passedOver(gameRes_[resIndex_])) ++resIndex_;
  if (resIndex_ < gameRes_.size()) {
    // The index still counts the packs before this one, so the first report can be 0.
    progress_(static_cast<int>(resIndex_), static_cast<int>(gameRes_.size()));
    // The flag and the index are set before the load begins, because its handler changes both:
    // loadNext clears the flag, and a pause takes one off the index.
    loading_ = true;
    const Pack& pack = gameRes_[resIndex_++];
    return pack.type == "atf" ? loadAtlas(pack) : loadSingle(pack);
  }
  // The exchange empties the list as it is logged, so the same packs aren't named twice.
  if (!missing_.empty())
    platform::log("starting without the pictures of ", std::exchange(missing_, ""));
  done_();
}

void ResLib::loadAtlas(const Pack& pack) {
  std::string texture = pack.url;
  texture += textureSuffix();
  // An update brings both files or none.
  const std::string& folder = core::snsdata::getInstance().RES_PATH;
  // The texture and its description must match, so the updated pair is used only if both files are
  // found. Otherwise both addresses come from getCurResPath without a search for copies, which
  // keeps old and new from being mixed.
  const bool updated = core::Game::getInstance().is_regeng_res &&
                       source_.getSafeFile(folder + texture) &&
                       source_.getSafeFile(folder + pack.xml);
  const auto address = [&](const std::string& path) {
    return updated ? Source::inStorage(folder + path) : getCurResPath(path, false);
  };
  resLoader_.load(address(texture), address(pack.xml),
                  [this, key = pack.key](auto atlas, const std::string& fault) {
                    // What arrives during a pause is dropped, even if it was read well. loadNext
                    // then only clears loading_, and the next call of loadGameRes starts with this
                    // pack again.
                    if (core::PublicData::getInstance().loading_stop)
                      --resIndex_;  // read again after the pause
                    else if (atlas)
                      push(key, std::move(atlas));
                    else
                      passOver(key, fault);
                    loadNext();
                  });
}

void ResLib::loadSingle(const Pack& pack) {
  const std::string& address = getCurResPath(pack.url + "/" + pack.key + "." + pack.type);
  LibData file(address, pack.key, pack.version, pack.type);
  std::shared_ptr<ALoader> loader;
  if (pack.type == "swf")
    loader = std::make_shared<SWFLoader>(std::move(file));
  else
    loader = std::make_shared<IMGLoader>(std::move(file));
  // A failure is only noted here. Going on to the next pack is left to the manager's completed
  // event.
  loader->failed.listen([this, key = pack.key](const std::string& fault) { passOver(key, fault); });
  // Subscribed before the load starts, so that an early completion isn't missed.
  single_ = manager_.completed.subscribe([this] {
    // Ended before loadNext, which may start another single pack and store its subscription in the
    // same member.
    single_.end();
    loadNext();
  });
  manager_.add(std::move(loader));
  manager_.load();
}

// Missing packs are logged together at the end; a damaged one also gets a line with its fault.
void ResLib::passOver(const std::string& key, const std::string& fault) {
  // The part of the fault before ": " is taken as the file's address. Without that separator, the
  // whole text is.
  if (source_.installed(fault.substr(0, fault.find(": "))))
    platform::log("no pictures from ", fault);
  missing_ += (missing_.empty() ? "" : ", ") + key;
}

void ResLib::loadNext() {
  loading_ = false;
  loadGameRes();
}

// If another load has brought the same atlas meanwhile, that one is kept: screens already draw it.
ResLib::Handle ResLib::load(const std::string& key, const std::string& texturePath,
                            const std::string& descriptionPath,
                            std::function<void(const std::string&)> done) {
  // The handle's function shares ownership of the loader, which keeps it alive while the caller
  // holds the handle.
  const auto loader = std::make_shared<AtlasLoader>();
  loader->load(texturePath, descriptionPath,
               [this, key, done](auto atlas, const std::string& fault) {
                 if (atlas) textureArr_.emplace(key, std::move(atlas));
                 if (!fault.empty()) platform::log("no pictures from ", fault);
                 // What counts is whether the atlas is there now: if another load has brought it,
                 // this one reports success even after a fault of its own.
                 done(textureArr_.contains(key) ? "" : fault);
               });
  return Handle([loader] { loader->dispose(); });
}

ResLib::Handle ResLib::loadRes(std::string key, const std::string& texturePath,
                               const std::string& descriptionPath, Handler done) {
  if (!textureArr_.contains(key))
    return load(key, texturePath, descriptionPath, [done](const std::string&) { done(); });
  done();
  return {};
}

std::string ResLib::packFile(const std::string& name) const {
  const std::string path = core::snsdata::getInstance().RES_PATH + name;
  const core::Game& game = core::Game::getInstance();
  // On Android, a file that wasn't installed with the game is looked for in storage even without
  // an update. If it isn't there either, the plain path is used.
  const bool inStorage =
      game.is_regeng_res || (game.osIndex == core::Game::ANDROID && !source_.installed(path));
  return inStorage ? source_.getSafeFile(path).value_or(path) : path;
}

ResLib::Handle ResLib::UptextTrue(std::string key, Handler ready, Handler failed) {
  if (textureArr_.contains(key)) {
    ready();
    return {};
  }
  const auto finish = [this, key, ready, failed](const std::string& fault) {
    if (fault.empty()) {
      // Two loads of one key can both finish, and the key must stand in the search order only
      // once.
      if (!contains(keyArr_, key)) keyArr_.push_back(key);
      return ready();
    }
    core::send(core::HIDE_BUSY);
    core::send(core::OPEN_WINDOW, {"alert", core::Alert{.text = fault, .title = "2222"}});
    failed();
  };
  return load(key, packFile(key + std::string(textureSuffix())), packFile(key + ".xml"), finish);
}

void ResLib::DisposetextTrue(std::string_view key) {
  const auto at = textureArr_.find(key);
  if (at == textureArr_.end()) return;
  // The key leaves the search order too, so getTexture no longer tries it. An unknown key has
  // returned above without a collection.
  std::erase(keyArr_, key);
  textureArr_.erase(at);
  core::GC();
}

bool ResLib::isPlainName(std::string_view name) {
  // Taken as unsigned, because the bytes of letters outside ASCII could otherwise be negative and
  // pass for control characters.
  const auto control = [](unsigned char letter) { return letter < ' ' || letter == 0x7F; };
  return name.find("..") == name.npos && name.find_first_of("/\\:?#%") == name.npos &&
         std::ranges::none_of(name, control);
}

display::Texture ResLib::loadedPicture(std::string_view name) const {
  const auto at = textureArrDynamicUI_.find(name);
  return at == textureArrDynamicUI_.end() ? display::Texture() : at->second;
}

// Without a limit, the memory would grow with every screen that the player has visited.
void ResLib::forgetUnshownPictures() {
  constexpr double MOST_PIXELS = 8 * 1080 * 1920;  // their files take a few MB
  // A count of 1 means that only the cache still holds the sheet.
  const auto unshown = [](const auto& entry) { return entry.second.sheet.use_count() == 1; };
  double pixels = 0;
  for (const auto& entry : textureArrDynamicUI_)
    if (unshown(entry)) pixels += entry.second.width * entry.second.height;
  // The limit is 16,588,800 pixels, or eight pictures of 1080 by 1920; a ninth that isn't shown
  // empties the cache of all unshown ones at once. Pictures in use neither count nor go.
  if (pixels > MOST_PIXELS) std::erase_if(textureArrDynamicUI_, unshown);
}

ResLib::Handle ResLib::getTextureDynamicUI(const std::string& name, ResLoader::Done show,
                                           const std::string& type, const std::string& folder) {
  // For a name that isn't plain, `show` is never called and the handle is empty.
  if (!isPlainName(name)) return {};
  // The cache goes by name alone, so type and folder matter only while the picture isn't loaded.
  if (const display::Texture picture = loadedPicture(name)) {
    show(picture);
    return {};
  }
  const std::string& root = core::snsdata::getInstance().RES_PATH;
  const std::string file = name + "." + type;
  const auto loader = std::make_shared<ResLoader>();
  // A copy in storage is looked for directly below the root; the fallback address has the folder
  // in between.
  loader->load(source_.getSafeFile(root + file).value_or(root + folder + "/" + file),
               [this, name, show](const display::Texture& picture) {
                 // Done before the new picture is stored, so that it doesn't count towards the
                 // limit.
                 forgetUnshownPictures();
                 textureArrDynamicUI_.insert_or_assign(name, picture);
                 show(picture);
               });
  return Handle([loader] { loader->dispose(); });
}

}  // namespace resources
