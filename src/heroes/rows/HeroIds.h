// The heroes and forms that rules name.
#pragma once
#include <algorithm>
#include <initializer_list>

namespace HeroIds {

constexpr int kFirstHero = 5001, kLastHero = 5099;
constexpr int kFirstSkin = 5101, kLastSkin = 5199;

/// Who is seen on the town's summoning stage. The skins' ids have a gap.
struct Span {
    int first, last;
};
constexpr Span kHeroesOnShow{5001, 5024}, kSkinsOnShow{5101, 5115}, kMoreSkinsOnShow{5120, 5126};

constexpr int kZirel = 5025;    ///< advances by fusing its forms
constexpr int kNyrzel = 5029;   ///< earns its second form with the fifth star
constexpr int kQuorlen = 5036;  ///< grows through its own missions alone
constexpr int kDravik = 5040;   ///< keeps level and quality for each of its forms

constexpr int kKestorSkin = 5132;  ///< sold for fragments
constexpr int kNyrzelSkin = 5134;  ///< not for sale

constexpr bool IsOneOf(int id, std::initializer_list<int> ids) {
    return std::ranges::find(ids, id) != ids.end();
}
/// Made and advanced by capsule fusion, levelled with capsules.
constexpr bool IsCapsuleHero(int id) { return IsOneOf(id, {5038, 5039, kDravik, 5041, 5042}); }
/// These skins have stats of their own; all others take their hero's.
constexpr bool HasOwnStats(int form) { return IsOneOf(form, {kKestorSkin, 5136, 5137, 5138}); }

}  // namespace HeroIds
