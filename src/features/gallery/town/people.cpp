/*
 * Shows the card of a made-up character. The model's classes work on the player's own household,
 * so the player's people and bag are taken out for a moment, samples are put in their place, and
 * the destructor swaps the real ones back. All of this happens within one call, while the card is
 * built.
 */
#include "features/gallery/town.h"
#include "features/gallery/town/character_card.h"
#include "model/jdata.h"

namespace gallery {
namespace {

// The ids 901 to 906 occur here, in PERSON and in the bag's data below, and must agree in all
// three. The character's id of 1 is likewise PERSON's xmlid.
constexpr const char* SAMPLES = R"(<main>
  <items>
    <item id="901" type="equip" resname="10114" power="180" powerX="0.05"/>
    <item id="902" type="wear" resname="10116" fangyu="150"/>
    <item id="903" type="shipin" resname="10135" hp="600" hpX="0.1"/>
    <item id="904" type="tianfu" resname="10046"/>
    <item id="905" type="zhaoshi1" resname="20211" power="90" shanbi="12" baoji="9" kangxing="8,6,4,2"/>
    <item id="906" type="zhaoshi2" resname="20213" power="60" fangyu="40"/>
  </items>
  <chars><char id="1" skin="1" race="1" resname="character_sample" shanbi="6" baoji="5"
               kangxing="10,10,20,20" skill1="1,1,15" skill2="1,1,10" skill3="1,1,5"/></chars>
</main>)";

constexpr const char* PERSON = R"({
  "cid": 1, "xmlid": 1, "cname": "石敢", "sex": 0, "face": 5, "skin": 1, "age": 34, "xing": 3,
  "power": 320, "fangyu": 180, "hp": 2400, "hc": 1, "gongji_ql": 14, "shanbi_ql": 20,
  "equipid": 901, "equipkey": 901, "wear": 902, "wearkey": 902, "shipin1": 903, "shipin1key": 903,
  "tianfu": 904, "tianfukey": 904, "zhaoshi1": 905, "zhaoshi1key": 905, "zhaoshi2": 906,
  "zhaoshi2key": 906})";

// Gives the player a household of one, with all that he needs, while his card is being made.
class SampleHousehold {
 public:
  SampleHousehold() {
    std::string fault;
    const auto document = platform::XmlDocument::parse(SAMPLES, fault);
    model::OlderItemLib::getInstance().init(document->root());
    model::CharDataLib::getInstance().init(document->root());
    me_.packlib.setOldPackData("901,1|902,1|903,1|904,1|905,1|906,1");
    // The entry with the key 904 exists only once the bag has been filled by the line before.
    me_.packlib.findBykey("904")->skills["skill20"] = 180;
    me_.man[1].setData(core::Fields(platform::Json::parse(PERSON)));
  }
  ~SampleHousehold() {
    // Swapping puts the real data back and leaves the samples in the members, which are destroyed
    // right after this body.
    std::swap(me_.man, people_);
    std::swap(me_.packlib, bag_);
    model::OlderItemLib::getInstance().freedata();
    model::CharDataLib::getInstance().freedata();
  }

  const model::CharData& person() const { return me_.man.at(1); }

 private:
  // Must stay the first member: members are initialized in the order of their declaration, and the
  // next two reach through it to take the player's data out.
  model::MyGameData& me_ = model::JData::getInstance().getMe();
  std::map<std::int32_t, model::CharData> people_ = std::exchange(me_.man, {});
  model::PackItemLib bag_ = std::exchange(me_.packlib, {});
};

}  // namespace

void fillTownPeople(Shelf& shelf) {
  shelf.heading("旧城人物");
  // Has to live until the card is made, because person() refers into the player's map, which the
  // destructor swaps back.
  const SampleHousehold household;
  shelf.place<CharacterCard>("六件所佩，与其总和", household.person());
}

}  // namespace gallery
