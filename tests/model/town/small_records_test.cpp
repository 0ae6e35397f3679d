/*
 * Checks the smaller records of a town: illnesses, training, pets and the guild. Each test reads
 * its own table from a short document and then asks the record or a person about it. The random
 * part of the illnesses is replaced by a fixed chance, and ServerTime is set where moments are
 * turned into seconds left.
 */
#include "model/town/illnesses.h"
#include "model/town/own_guild.h"
#include "model/town/pets.h"
#include "model/town/training.h"
#include "support/town_fixture.h"

namespace model {
namespace {

using SmallRecordsTest = TownFixture;

TEST_F(SmallRecordsTest, AnIllnessIsDrawnFromTheLastToTheFirst) {
  IllnessLib& illnesses = IllnessLib::getInstance();
  readDocument(R"(<main><illness>
      <item><id>1</id><type>2</type><rate>102</rate><title>风寒</title></item>
      <item><id>2</id><type>2</type><rate>1</rate></item>
      <item><id>3</id><type>2</type><rate>51</rate></item>
      <item><id>4</id><type>2</type><rate>102</rate><userlevel>9</userlevel></item>
      <item><id>5</id><type>3</type><rate>1</rate></item></illness></main>)",
               [&](auto document) { illnesses.init(document); });
  // Sets the chance anew at each call and turns a missing illness into 0, so that the results can
  // be compared as ids.
  const auto drawn = [&](double chance, std::int32_t type) {
    illnesses.chance = [chance] { return chance; };
    const IllnessData* illness = illnesses.getIllnessByType(type);
    return illness ? illness->id : 0;
  };
  // Entry 4 would come first but asks for level 9. Of a rate of 51, 0.494 is still within and
  // 0.495 is not, just where a hundred times the chance starts to round to 50. The next one, with
  // a rate of 1, isn't drawn, and 102 catches the rest.
  EXPECT_EQ(drawn(0.494, 2), 3);
  EXPECT_EQ(drawn(0.495, 2), 1);
  EXPECT_EQ(drawn(0.999, 2), 1);
  EXPECT_EQ(drawn(0, 3), 0);
  EXPECT_EQ(illnesses.getIllnessData(1)->getHint(), "病情:风寒\n");
  // The draw comes before each person falls ill, so it still succeeds with three ill people; the
  // fourth stops it.
  for (int id = 1; id <= 4; ++id) {
    EXPECT_EQ(drawn(0.999, 2), 1);
    me.man[id].dotype = CharData::DOTYPE_ILL;
  }
  EXPECT_EQ(drawn(0.999, 2), 0);
}

TEST_F(SmallRecordsTest, TheNextTrainingDependsOnThoseBeforeAndOnPotential) {
  readDocument(R"(<main><xunlians><xunlian><power1>4</power1><shiwu1>30</shiwu1>
                  <needtime5>60.7</needtime5></xunlian></xunlians></main>)",
               [](auto document) { XunlianLib::getInstance().init(document); });
  CharData person;
  person.power = 100;
  person.fangyu = 9;
  // With no training done yet the first column is used: 100 + 4 = 104.
  EXPECT_EQ(person.getNextPower(), 104);
  EXPECT_EQ(person.getNextFangyu(), 0);  // the table lacks it
  EXPECT_EQ(person.getNeedCoin(), 30);
  person.qianli = 5;
  // The potential chooses the column, and 60.7 is cut to 60.
  EXPECT_EQ(person.getNeedTime(), 60);
  // A potential of 6, one training done and a count of -1 all lead to entries that the table
  // lacks. The power then stays as it is, and the needs are 0.
  for (const auto& [potential, trainings] : {std::pair{6, 0}, {1, 1}, {1, -1}}) {
    person.qianli = potential;
    person.xuncount = trainings;
    EXPECT_EQ(person.getNextPower(), 100);
    EXPECT_EQ(person.getNeed410() + person.getNeedShiwu() + person.getNeedPoint(), 0);
  }
}

TEST_F(SmallRecordsTest, EachPetHasAPlaceOfItsOwn) {
  keys.ServerTime = 100;
  readDocument(R"(<main><items><item id="905"/></items></main>)",
               [](auto document) { OlderItemLib::getInstance().init(document); });
  readDocument(R"(<main><petdata><item><id>905</id><shiwu>3</shiwu></item>
                  <item><id>950</id><shiwu>4</shiwu></item></petdata></main>)",
               [](auto document) { PetDataLib::getInstance().init(document); });
  PetsLib pets;
  pets.setData("k,905,0,0,1,3");
  EXPECT_EQ(pets.pets[0]->x, 0);  // no places yet
  // Item 950 stands at the places of setBigPos(), the others at those of setPos().
  pets.setPos("1,2|3,4");
  pets.setBigPos("5,6|7,8");
  pets.setData("k1,905,0,130,11,3|k2,950,0,0,1,3|k3,950,0,0,1,3|broken|k4,901,90,0,1,3");
  const auto places = [&] {
    std::string all;
    for (const auto& pet : pets.pets) all += pet->key + std::to_string(pet->x) + " ";
    return all;
  };
  // The digit after the two letters of each key is its x. k3 finds no place and gets 0, and the
  // broken entry is skipped.
  EXPECT_EQ(places(), "k11 k27 k30 k43 ");
  const PetsData& thief = *pets.findByType(11);
  // The worktime is 130 - 100 = 30, while an endtime of 0 stays 0.
  EXPECT_EQ(std::tuple(thief.endtime, thief.worktime, thief.needshiwu), std::tuple(0, 30, 3));
  EXPECT_EQ(pets.find("k2")->needshiwu, 0);  // the item itself is unknown
  // The end at 90 has passed, so 1 is left.
  EXPECT_EQ(pets.find("k4")->endtime, 1);
  EXPECT_TRUE(pets.openThief && !pets.openDulation);

  // The thief was the only pet of type 11, so its flag goes with it.
  pets.deletePet(0, "k1");
  EXPECT_FALSE(pets.openThief);
  EXPECT_FALSE(pets.addPet("1,2,3"));
  pets.addPet("k5,949,0,0,12,3");
  pets.addPet("k6,949,0,0,12,3");
  // k5 takes the place that k1 has left, and k6 finds none.
  EXPECT_EQ(places(), "k27 k30 k43 k51 k60 ");
  EXPECT_EQ(pets.total, 5);
  pets.deletePet(9, "");
  EXPECT_EQ(pets.total, 5);
}

TEST_F(SmallRecordsTest, AGuildListsEachMemberOnce) {
  ClanMyLib guild;
  // The id 0 isn't taken, and the second 4 doesn't add a member.
  for (const std::int32_t id : {0, 4, 4, 5}) guild.addchars({.id = id, .name = "甲"});
  EXPECT_EQ(guild.getsum(), 2);
  EXPECT_EQ(guild.getjobnum(5), 2);
  guild.removechar(4);
  EXPECT_FALSE(guild.getchar(4));
  EXPECT_TRUE(guild.getchar(5));
}

}  // namespace
}  // namespace model
