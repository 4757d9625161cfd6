/*
 * Turns the catalogue's tables into JSON, one object a row, and writes them to a file with one
 * entry a line. catalogueJson picks a describing function by the family's name, and all() runs it
 * over the rows in sorted order. Where a record has many fields, an Entry compares it with a
 * default-constructed one and keeps the fields that differ; recipes, products and encounters are
 * put together by hand. ordered_json keeps its keys in order of insertion, so the order of the PUT
 * calls is the order of the output.
 */
#include "drive/CatalogueJson.h"

#include <fstream>
#include <stdexcept>

#include "catalogue/Catalogue.h"
#include "catalogue/encounters/Encounters.h"
#include "catalogue/recipes/Recipes.h"
#include "catalogue/shop/Shop.h"
#include "catalogue/titles/Titles.h"
#include "drive/StageObjectsJson.h"
#include "drive/WorldJson.h"
#include "events/FieldEvents.h"

using nlohmann::ordered_json;

namespace {

// These overloads decide how a field looks in JSON, and Entry::put picks one by the field's type.
// A missing text and an empty one both come out as "", which is why put also asks isWritten.
ordered_json plain(Name text) { return std::string(text); }
ordered_json plain(bool value) { return value; }
ordered_json plain(int value) { return value; }
ordered_json plain(int64_t value) { return value; }
// Starting from array() makes an empty list come out as []; a default-constructed value would stay
// null.
ordered_json plain(std::initializer_list<Name> texts) {
  ordered_json list = ordered_json::array();
  for (const Name& text : texts) list.push_back(plain(text));
  return list;
}
// A move is written as its class name alone, and as null where there is none. Null equals null, so
// put drops the field when the standard record has no move either.
ordered_json plain(const std::shared_ptr<SkillBase>& move) { return move ? plain(move->className) : ordered_json(); }
// Gives an array of two, such as ["X", 3] for three of the item X.
ordered_json plain(const ItemCount& item) { return {std::string(item.itemClassName), item.num}; }

/// One entry being written.
template <class Record>
struct Entry {
  // Both are references, so the record has to outlive the entry; the callers keep what they
  // created in a local variable for that.
  const Record& record;
  const Record& standard;
  ordered_json json = ordered_json::object();

  // Base is deduced apart from Record because a pointer to an inherited member has the type of the
  // class that declares it, not of the class it was named through.
  template <class T, class Base>
  void put(const char* name, T Base::* field) {
    // The JSON forms are compared rather than the fields themselves, so two moves count as equal
    // when their class names are.
    const ordered_json value = plain(record.*field);
    if (value != plain(standard.*field) || isWritten(record.*field)) json[name] = value;
  }

private:
  // Fallback for the other field types; for a Name the plain overload below is preferred to this
  // template.
  static bool isWritten(const auto&) { return false; }
  /// Distinguishes an authored empty text from a missing one.
  static bool isWritten(Name text) { return text.data() && text.empty(); }
};

// Takes the JSON key from the spelling of the field, so renaming a member renames it in the output
// too. It needs a local variable `entry` and a local type `Record` where it is used.
#define PUT(field) entry.put(#field, &Record::field)

ordered_json move(const SkillRow& row) {
  using Record = SkillBase;
  static const Record standard;
  // The fields are read from the created object, so they show what create has made of the row.
  const auto made = SkillBase::create(row.className);
  Entry<Record> entry{*made, standard};
  PUT(className), PUT(name), PUT(power), PUT(skillPar), PUT(ppMax), PUT(pp), PUT(ele), PUT(phy), PUT(skillType);
  PUT(effectType), PUT(effectPar), PUT(effectTypeForMe), PUT(effectParForMe), PUT(fluctPar);
  PUT(fluctMyStr), PUT(fluctMyDef), PUT(fluctMySpd), PUT(fluctMyMgc), PUT(fluctMyMdf), PUT(fluctMyHit), PUT(fluctMyAve);
  PUT(fluctTargetStr), PUT(fluctTargetDef), PUT(fluctTargetSpd), PUT(fluctTargetMgc), PUT(fluctTargetMdf);
  PUT(fluctTargetHit), PUT(fluctTargetAve), PUT(meFluctReset), PUT(targetFluctReset), PUT(kyusyoPar);
  PUT(sensei), PUT(koukou), PUT(handou), PUT(ichigeki), PUT(shieldBreak), PUT(isBakuhatsu), PUT(eleIsRandom);
  PUT(damageMirror), PUT(damageMirrorPar), PUT(damageMirrorPhy), PUT(kaihukuIsMaxHpWariai), PUT(ppKaihukuValue);
  PUT(recoverDoku), PUT(recoverKisei), PUT(recoverSekika), PUT(recoverMahi), PUT(recoverNoroi), PUT(recoverHuin);
  PUT(recoverYakedo), PUT(recoverTosyo), PUT(recoverHaijin), PUT(recoverTojikome), PUT(recoverKonran);
  PUT(recoverAllAil), PUT(itemDropable), PUT(luckFinishSkillBounus), PUT(skillTime), PUT(motionName);
  PUT(sRomClassName), PUT(repSkillCost), PUT(setsumei), PUT(iphoneName);
  PUT(beforeCopyName), PUT(beforeCopySetsumei), PUT(beforeCopySensei), PUT(beforeCopyKoukou);
  return entry.json;
}

ordered_json ability(const PassiveSkillRow& row) {
  using Record = PassiveSkillData;
  static const Record standard;
  Entry<Record> entry{row.data, standard};
  // This assignment replaces the whole object, so it has to come before the PUTs. The three texts
  // come from the row rather than its data and are written even when empty.
  entry.json = {{"className", plain(row.className)}, {"name", plain(row.name)}, {"setsumei", plain(row.setsumei)}};
  PUT(encountPlusPar), PUT(myIrekaeIgnore), PUT(nigeashi), PUT(sakiyomi), PUT(huin), PUT(zokuseiMukou);
  return entry.json;
}

ordered_json creature(const CharaRow& row) {
  using Record = CharaBase;
  static const Record standard;
  const auto made = CharaBase::create(row.className);
  Entry<Record> entry{*made, standard};
  PUT(className), PUT(name), PUT(saveGroup), PUT(zukanNo), PUT(rare), PUT(cost);
  PUT(baseHp), PUT(baseStr), PUT(baseDef), PUT(baseSpd), PUT(baseMgc), PUT(baseMdf);
  PUT(incHp), PUT(incStr), PUT(incDef), PUT(incSpd), PUT(incMgc), PUT(incMdf), PUT(ele);
  entry.json["skills"] = plain(row.data.skills);
  // The class name PassiveSkill00000 is left out like a default.
  if (row.data.passiveSkill != "PassiveSkill00000") entry.json["passiveSkill"] = plain(row.data.passiveSkill);
  PUT(dropItemPar);
  // The first push turns the missing key into an array, so a creature without drops has no
  // "itemDrop" at all. Each drop is a pair of class name and frequency.
  for (const auto& drop : row.data.itemDrop)
    entry.json["itemDrop"].push_back({std::string(drop.itemClassName), drop.freq});
  PUT(race), PUT(isTabemono), PUT(isYaseiDoubutsu), PUT(enemyExpPar);
  PUT(hensin1CntMax), PUT(hensin1AAName), PUT(hensin2CntMax), PUT(hensin2AAName);
  // Some abilities set another picture at once.
  if (!row.data.imagePathName.empty()) entry.json["imagePathName"] = plain(row.data.imagePathName);
  if (!row.data.iphoneName.empty()) entry.json["iphoneName"] = plain(row.data.iphoneName);
  for (const auto& picture : row.data.customImages)
    entry.json["customImages"].push_back({std::string(picture.itemClassName), std::string(picture.imageName)});
  return entry.json;
}

// Serves equipment and goods alike: a field that a kind leaves at its default drops out, so one
// list of fields is enough.
ordered_json item(const ItemRow& row) {
  using Record = ItemBase;
  static const Record standard;
  const auto made = ItemBase::create(row.className, 0);
  Entry<Record> entry{*made, standard};
  PUT(className), PUT(name), PUT(setsumei), PUT(saveGroup), PUT(itemType), PUT(mochimonoType), PUT(rare), PUT(cost);
  PUT(incHp), PUT(incStr), PUT(incDef), PUT(incSpd), PUT(incMgc), PUT(incMdf), PUT(incSkillPar);
  PUT(parHp), PUT(parStr), PUT(parDef), PUT(parSpd), PUT(parMgc), PUT(parMdf), PUT(parSkillPar);
  PUT(ele), PUT(kyusyoPar), PUT(charaCost), PUT(encountPlusMax);
  PUT(tokkouFire), PUT(tokkouWater), PUT(tokkouDark), PUT(tokkouBeast), PUT(tokkouGround), PUT(tokkouDensetsu);
  PUT(sensei), PUT(koukou), PUT(shieldBreak), PUT(soubiOnlyClassNames), PUT(soubiOnlyRaces);
  PUT(syouhiType), PUT(targetType), PUT(power), PUT(ppKaihukuValue), PUT(battleUseOK), PUT(yousuUseOK);
  PUT(wazaBreakOK), PUT(hpMaxUseCheck), PUT(ailNoneUseCheck), PUT(popupSetsumei), PUT(maxNum), PUT(listInvisible);
  PUT(isEventItem), PUT(isEventResetable), PUT(numDBRestoreable), PUT(isHeartClass), PUT(isEnogu);
  PUT(isFieldEventSRom), PUT(musicTitle), PUT(actionItemOrder), PUT(actionItemType), PUT(oshippanashi);
  PUT(fieldNotUse), PUT(yokoActionNotUse), PUT(shortcutHide), PUT(overrideFileName), PUT(replaceSkillIndex);
  PUT(skill), PUT(addSkill), PUT(repSkill), PUT(skillPower);
  return entry.json;
}

ordered_json title(const SyougouRow& row) {
  using Record = SyougouRow;
  static const Record standard;
  Entry<Record> entry{row, standard};
  entry.json = {{"className", plain(row.className)}, {"no", numberOf(row.className)}};
  PUT(name), PUT(setsumei), PUT(koukaSetsumei), PUT(display), PUT(charaName);
  // The bonuses lie in the nested `plus`, where a pointer to a member of the row can't lead, so
  // they are listed here and the zeros skipped.
  const std::pair<const char*, int64_t> all[] = {{"hpPlus", row.plus.hp},   {"strPlus", row.plus.str},
                                                 {"defPlus", row.plus.def}, {"spdPlus", row.plus.spd},
                                                 {"mgcPlus", row.plus.mgc}, {"mdfPlus", row.plus.mdf}};
  for (const auto& [name, value] : all)
    if (value != 0) entry.json[name] = value;
  return entry.json;
}

#undef PUT

// A recipe without materials gets no "needMaterials" key, since only a push creates it.
ordered_json recipe(const RecipeRow& row) {
  ordered_json json{{"className", plain(row.className)}, {"item", plain(row.item)}};
  for (const ItemCount& material : row.needMaterials) json["needMaterials"].push_back(plain(material));
  if (row.listInvisible) json["listInvisible"] = true;
  return json;
}

ordered_json product(const ShopItemRow& row) {
  ordered_json json{{"className", plain(row.className)}, {"name", plain(row.name)}};
  if (!row.setsumei.empty()) json["setsumei"] = plain(row.setsumei);
  json["item"] = plain(row.item);
  // The comma puts both assignments under the if, so "buyType" appears only together with
  // "buyIshiNum"; a row with nothing but buyMoney has neither.
  if (row.buyIshiNum) json["buyType"] = int(ShopItemBase::BUY_TYPE_ISHI), json["buyIshiNum"] = row.buyIshiNum;
  if (row.buyMoney) json["buyMoney"] = row.buyMoney;
  return json;
}

ordered_json encounter(const EncountRow& row) {
  ordered_json json{{"className", plain(row.className)}};
  if (!row.fieldName.empty()) json["fieldName"] = plain(row.fieldName);
  if (row.encountLimit) json["encountLimit"] = row.encountLimit;
  // The loop binds to a member of a temporary, which keeps the whole temporary alive until the
  // loop ends. Fetching the list through a function that returns a reference would not do so
  // before C++23.
  for (const auto& entry : FieldEncountBase(row).encountCharas) {
    json["encountCharas"].push_back({std::string(entry.charaClassName), entry.lv});
    // The picture is an optional third element: an entry is ["X", 5] or ["X", 5, "picture"].
    if (!entry.imagePathName.empty()) json["encountCharas"].back().push_back(std::string(entry.imagePathName));
  }
  return json;
}

// Describes the rows that isMeant accepts, which are all of them unless a filter is given. Row is
// deduced from the describing function.
template <class Row>
ordered_json all(ordered_json (*describe)(const Row&), bool (*isMeant)(const Row&) = [](const Row&) { return true; }) {
  auto rows = catalogue::allRows<Row>();
  // Sorting by class name keeps the output independent of the order in which allRows returns the
  // rows.
  std::sort(rows.begin(), rows.end(), [](const Row* a, const Row* b) { return a->className < b->className; });
  ordered_json list = ordered_json::array();
  for (const Row* row : rows)
    if (isMeant(*row)) list.push_back(describe(*row));
  return list;
}

ordered_json events() {
  ordered_json list = ordered_json::array();
  for (const std::string& className : FieldEvents::classNames()) list.push_back({{"className", className}});
  return list;
}

/// The equipment and its cartridges have the numbers from 01001.
bool isEquipment(const ItemRow& row) { return numberOf(row.className) / 1000 == 1; }

}  // namespace

ordered_json catalogueJson(const std::string& family) {
  if (family == "moves") return all(move);
  if (family == "abilities") return all(ability);
  if (family == "creatures") return all(creature);
  // Equipment and goods split one table by the same test, so an item lands in exactly one of them.
  // The test divides whole numbers: 1999 / 1000 is 1 and passes, 2000 / 1000 is 2 and does not.
  if (family == "equipment") return all(item, isEquipment);
  // Row is named here because it can't be deduced from a lambda, which still has to be converted
  // to a function pointer.
  if (family == "goods") return all<ItemRow>(item, [](const ItemRow& row) { return !isEquipment(row); });
  if (family == "titles") return all(title);
  if (family == "recipes") return all(recipe);
  if (family == "shop") return all(product);
  if (family == "encounters") return all(encounter);
  if (family == "events") return events();
  if (family == "stage-objects") return stageObjectsJson();
  if (family == "world") return worldJson();
  throw std::runtime_error("there is no family " + family);
}

void writeCatalogue(const std::string& family, const std::string& file) {
  // The entries are made before the file is opened, so an unknown family throws without emptying
  // an existing file.
  const ordered_json entries = catalogueJson(family);
  std::ofstream out(file);
  out << "[";
  // The comma goes before each entry but the first, so none trails at the end. Without entries the
  // file holds just the two brackets on two lines.
  for (size_t i = 0; i < entries.size(); i++) out << (i ? ",\n" : "\n") << entries[i].dump();
  out << "\n]\n";
  // A stream stays failed once it has failed, so this one test also catches a file that could not
  // be opened and any write that went wrong above.
  if (!out.flush()) throw std::runtime_error("the file " + file + " can't be written");
}
