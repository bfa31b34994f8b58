/*
 * Turns a number into a name by combining two word lists, so the same number gives the same name
 * and nothing has to be stored. Each type of hero has its own lists, and both languages share the
 * positions in them. Reordering or resizing a list therefore renames existing heroes.
 */
#include "game/server/Names.h"

#include <fmt/format.h>

namespace server {

namespace {

struct Word {
  const char *english, *russian;
};

constexpr int firstNames = 20, bynames = 12;
// Fill both arrays completely. The compiler accepts a shorter list, but the remaining words would
// be null pointers.
struct Words {
  Word first[firstNames], byname[bynames];
};

constexpr Words dwarves = {
    {{"Hilda", "Хильда"},  {"Bromm", "Бромм"},  {"Grenna", "Гренна"}, {"Tholk", "Толк"},    {"Ulfa", "Ульфа"},
     {"Durgan", "Дурган"}, {"Marta", "Марта"},  {"Korrin", "Коррин"}, {"Tove", "Тове"},     {"Garrik", "Гаррик"},
     {"Wenna", "Венна"},   {"Skarn", "Скарн"},  {"Jutta", "Ютта"},    {"Balgor", "Балгор"}, {"Runa", "Руна"},
     {"Nagg", "Нагг"},     {"Ysold", "Изольд"}, {"Orm", "Орм"},       {"Bofrid", "Бофрид"}, {"Tom", "Том"}},
    {{"Kettle", "Котелок"},
     {"Rivet", "Заклёпка"},
     {"Flint", "Кремень"},
     {"Thimble", "Напёрсток"},
     {"Cinder", "Зола"},
     {"Bellows", "Мехи"},
     {"Hook", "Крюк"},
     {"Copper", "Медяк"},
     {"Candle", "Свеча"},
     {"Barrel", "Бочонок"},
     {"Lantern", "Фонарь"},
     {"Turnip", "Репа"}}};
constexpr Words drow = {
    {{"Nyxara", "Никсара"}, {"Velith", "Велит"},   {"Ilvane", "Ильвейн"}, {"Quiss", "Квисс"},   {"Maerith", "Мэрит"},
     {"Tharn", "Тарн"},     {"Zeviel", "Зевиэль"}, {"Luneth", "Лунет"},   {"Oriax", "Ориакс"},  {"Sabra", "Сабра"},
     {"Vhess", "Весс"},     {"Ilyra", "Илира"},    {"Rilven", "Рильвен"}, {"Xantha", "Ксанта"}, {"Morwyn", "Морвин"},
     {"Seleth", "Селет"},   {"Azhrin", "Ажрин"},   {"Kael", "Каэль"},     {"Anwen", "Анвен"},   {"Isk", "Иск"}},
    {{"Ash", "Пепел"},
     {"Thorn", "Шип"},
     {"Frost", "Иней"},
     {"Dusk", "Сумрак"},
     {"Needle", "Игла"},
     {"Silk", "Шёлк"},
     {"Raven", "Ворон"},
     {"Glass", "Стекло"},
     {"Rain", "Дождь"},
     {"Quill", "Перо"},
     {"Echo", "Эхо"},
     {"Shade", "Тень"}}};

}  // namespace

std::string InventedName(online::CharacterType hero, int number, std::string_view language) {
  const Words& words = hero == online::CharacterType::Drow ? drow : dwarves;
  // The number must not be negative, or the indexes would be, too. 21 gives row 1 and column 1, so
  // the byname is at (1 + 5) % 12 = 6: "Bromm Hook". In each column, the shift only rotates the
  // bynames, so the 12 rows still give 12 different ones. At 240, the names start again.
  const int row = number / firstNames % bynames, column = number % firstNames;
  constexpr int shift = 5;  // so that consecutive heroes never share a byname
  const Word &first = words.first[column], &byname = words.byname[(row + shift * column) % bynames];
  // All other languages get the English name.
  if (language == "Russian") return fmt::format("{} {}", first.russian, byname.russian);
  return fmt::format("{} {}", first.english, byname.english);
}

}  // namespace server
