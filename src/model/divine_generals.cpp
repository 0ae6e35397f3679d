/*
 * Reads the stages of divine generals from a document into a map keyed by the text of their id.
 * Loading only adds, so a second load without freedata() in between counts its stages again in
 * `listLength`.
 */
#include "model/divine_generals.h"

#include "core/convert.h"

namespace model {

void QVShenjiangData::setXmlData(platform::XmlElement stage) {
  id = stage.textOf("id");
  monsterhead = stage.textOf("monsterhead");
  name = stage.textOf("name");
  miaoshu = stage.textOf("miaoshu");
  typa = core::toInteger(stage.textOf("type"));
  // "monster1" fills nadu[0] and "monster5" nadu[4]. A child that is absent leaves its place as it
  // was, which is empty in a new record.
  for (std::size_t place = 0; place < nadu.size(); ++place)
    if (const auto child = stage.first("monster" + std::to_string(place + 1)))
      nadu[place] = {.needitem = std::string(child->attribute("needitem").value_or("")),
                     .getitem = std::string(child->attribute("getitem").value_or(""))};
}

void QVShenjiangLib::setData(platform::XmlElement root) {
  for (const platform::XmlElement& element : root.all("stage")) {
    QVShenjiangData stage;
    stage.setXmlData(element);
    list[stage.id] = stage;
    ++listLength;
  }
}

const QVShenjiangData* QVShenjiangLib::getData(std::int32_t id) const {
  // The keys are texts, so 7 finds "7" but not "07".
  const auto found = list.find(std::to_string(id));
  return found == list.end() ? nullptr : &found->second;
}

void registerDivineGeneralTables(Tables& tables) {
  QVShenjiangLib& stages = tables.add<QVShenjiangLib>();
  tables.document("Game_shenjiangstage", [&](platform::XmlElement root) { stages.setData(root); });
}

}  // namespace model
