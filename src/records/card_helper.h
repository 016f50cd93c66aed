#pragma once
#include <array>
#include <cstdint>

namespace Korvath {

// What the eight digits of a hero's type id say, and the ids under which its pictures, motions and voices
// lie. An id that has not eight characters is invalid: nothing is true of it, and it converts to 0.
class CardHelper {
 public:
  class CardIdInfo {
   public:
    static constexpr char CategoryHero = '1';
    static constexpr char CategoryNpc = '2';
    static constexpr char CategoryEvil = '3';
    static constexpr char CategoryVillain = '4';
    static constexpr char CategoryBoss = '5';
    static constexpr const char* Generation1 = "5001";  // the last four digits

    explicit CardIdInfo(std::int64_t id);

    bool IsValid = false;

    // Blank for an invalid id.
    char GetChar(std::size_t index) const;
    void SetChar(std::size_t index, char digit);
    char Category() const { return GetChar(0); }
    char Generation() const { return GetChar(3); }
    char Rarity() const { return GetChar(4); }
    void SetCategory(char digit) { SetChar(0, digit); }
    void SetGeneration(char digit) { SetChar(3, digit); }
    void SetRarity(char digit) { SetChar(4, digit); }

    bool IsHero() const { return Category() == CategoryHero; }
    bool IsNpc() const { return Category() == CategoryNpc; }
    bool IsEvil() const { return Category() == CategoryEvil; }
    bool IsVillain() const { return Category() == CategoryVillain; }
    bool IsBoss() const { return Category() == CategoryBoss; }
    bool IsEight() const { return Rarity() == '5' && GetChar(7) == '1'; }

    std::int64_t ToId() const;

   private:
    std::array<char, 8> array{};
  };

  // Pictures, voices and special skills.
  static std::int64_t ConvertGeneration1(std::int64_t id);
  // Hero birth.
  static std::int64_t ConvertGeneration1New(std::int64_t id) { return ConvertGeneration1(id); }
  // The battle's sprite folders, motion sets, and weapon pictures.
  static std::int64_t ConvertGeneration1Image3d(std::int64_t id);
  static std::int64_t ConvertGeneration1Image3dMotion(std::int64_t id);
  static std::int64_t ConvertGeneration1Image3dImage(std::int64_t id);

  static bool IsEvil(std::int64_t id) { return CardIdInfo(id).IsEvil(); }
  static bool IsBoss(std::int64_t id) { return CardIdInfo(id).IsBoss(); }
  static bool IsUnique(std::int64_t id);
};

}  // namespace Korvath
