/*
 * Plays the opening of a chest after a summon and then passes the goods on to ShowReceived. The
 * callback from Of opens the window, _OnEnable dresses the chest and starts PlayAndClose, and that
 * waits for Play before it hides the panel. Play lights the chest in the colour of the rarest
 * good, opens it and calls Present for the stars that StarsAmong picked. The list of received
 * goods opens from _OnDisable, so it follows whether the show ran to its end or was cut short.
 */
#include "items/shop/ui/SummonShow.h"

#include "data/DataManager.h"
#include "engine/anim/Animator.h"
#include "engine/core/Ceremony.h"
#include "engine/render/Renderers.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/RoleQuality.h"
#include "heroes/ui/HeroViews.h"
#include "items/Deal.h"
#include "items/EnumOfItems.h"
#include "items/ItemsManager.h"
#include "shell/AudioManager.h"
#include "shell/UIGameManager.h"

FIELDS(SummonShow, BasePanel<SummonShow>) {
    FIELD(Chest);
    FIELD(Box);
    FIELD(Seam);
    FIELD(Outburst);
    FIELD(Arrival);
    FIELD(Model);
    FIELD(Body);
    FIELD(Lid);
    FIELD(Lights);
    FIELD(Sparks);
    FIELD(Name);
    FIELD(Grade);
    FIELD(Count);
    FIELD(Held);
    FIELD(GradePlate);
    FIELD(Icon);
    FIELD(Goal);
    FIELD(Bar);
}

namespace {

constexpr int kTopRarity = 5;  ///< of fragments; who comes alone has this one or the next

/// The hero, or the skin, whose fragments these are.
Shared<HeroData> HeroOf(const GoodsInfo& fragments) {
    // Skins are searched first, so an id found in both lists counts as the skin. If neither list
    // has it the result is null, and StarsAmong leaves that good out.
    const RoleDataManager& roster = *RoleDataManager::Instance();
    if (Shared<HeroData> skin = DataManager::FindRow(roster.SkinList, &HeroData::SkinDebris, fragments.Id()))
        return skin;
    return DataManager::FindRow(roster.RoleList, &HeroData::DebrisID, fragments.Id());
}

// Unpacks a 0xRRGGBB value into parts from 0 to 1. Rarity 5 takes place 4, 0xFFB43C, which gives
// 255/255 = 1, 180/255 = 0.71 and 60/255 = 0.24. The clamp keeps a rarity outside 1 to 6 from
// reading past the table.
Color LightOf(int rarity) {
    static constexpr Array<uint32_t, 6> kColors{{0xC8D4F0, 0x86F09A, 0x6CC0FF, 0xC08CFF, 0xFFB43C, 0xFF6E5E}};
    const uint32_t c = kColors[std::clamp(rarity, 1, 6) - 1];
    const auto part = [c](int shift) { return static_cast<float>(c >> shift & 255) / 255; };
    return {part(16), part(8), part(0), 1};
}

}  // namespace

List<SummonShow::Star> SummonShow::StarsAmong(const List<GoodsInfo>& goods) {
    List<Star> stars;
    for (const GoodsInfo& good : goods) {
        const int rarity = EnumOfItems::GetQuality(good);
        // Rarity 4 and up gets through; lower goods appear just in the list that follows the show.
        if (rarity < kTopRarity - 1) continue;
        // Entries of one type become one star: 10 and then 20 fragments of a hero give a single
        // appearance with 30.
        auto same = std::ranges::find(stars, good.Type, [](const Star& star) { return star.fragments.Type; });
        if (same != stars.end())
            same->fragments.Num += good.Num;
        else if (Shared<HeroData> hero = HeroOf(good))
            stars.push_back({hero, good, rarity});
    }
    // Ascending, so the rarest comes last; stars of equal rarity keep the order in which the goods
    // listed them.
    std::ranges::stable_sort(stars, {}, &Star::rarity);
    return stars;
}

Callback<const List<GoodsInfo>&> SummonShow::Of(std::string chest) {
    return [chest](const List<GoodsInfo>& goods) {
        // If the window doesn't open, the goods are shown at once, so the player still learns what
        // came. An empty list shows nothing at all.
        if (!goods.empty() && !OpenAbout(SummonShow_Window, {goods, chest})) ShowReceived(goods);
    };
}

void SummonShow::_OnEnable() {
    Body->sprite = Assets::GetSprite(chest + "-body");
    for (const Ref<Image>& lid : Lid) lid->sprite = Assets::GetSprite(chest + "-lid");
    // Play switches the shut lid off, so it has to be put back on for the next chest.
    Lid[0]->Owner().SetOn(true);
    Chest->SetOn(true);
    StartRoutine(PlayAndClose());
}

void SummonShow::_OnDisable() {
    AudioManager::Instance()->StopSpeak();
    // Puts the stage back to empty, because _OnEnable turns on just the chest and a part left on
    // would be seen at the start of the next show.
    for (const Ref<Object>& part : {Chest, Seam, Outburst, Arrival}) part->SetOn(false);
    if (Ref<Object> model = Model->Child(0)) model->SetOn(false);
    // No new window may open while the program is shutting down.
    if (!World::IsQuitting()) ShowReceived(goods);
}

Routine SummonShow::Play() {
    constexpr float kLands = 0.4f, kGathers = 0.9f, kOpens = 1.3f, kStays = 2.6f;
    // Starting at 1 keeps the rarity within the colour table.
    int rarest = 1;
    for (const GoodsInfo& good : goods) rarest = std::max(rarest, EnumOfItems::GetQuality(good));
    const List<Star> stars = StarsAmong(goods);
    // The light stays in the colour of rarity 1 until the chest has landed. With two stars the
    // whole show lasts 0.4 + 0.9 + 1.3 + 2 × 2.6 = 7.8 seconds.
    ShineIn(1);
    co_await Seconds(kLands);
    ShineIn(rarest);
    Ceremony::Begin(Owner());  // only now: the second press of a double click led here
    Seam->SetOn(true);
    Tween::Shake(Box, kGathers, {9, 5, 0}, 16);
    AudioManager::Instance()->PlayButton("summon-gather");
    co_await Seconds(kGathers);
    Lid[0]->Owner().SetOn(false);
    Seam->SetOn(false);
    Outburst->SetOn(true);
    AudioManager::Instance()->PlayButton("BOXOPEN");
    co_await Seconds(kOpens);
    for (const Star& star : stars) {
        Ceremony::NextPart(Owner());
        Present(star);
        co_await Seconds(kStays);
    }
    Ceremony::End(Owner());
}

/// A show that fails doesn't keep the player.
Routine SummonShow::PlayAndClose() {
    co_await Ended(StartRoutine(Play()));
    HidePanelSelf();
}

void SummonShow::ShineIn(int rarity) {
    const Color light = LightOf(rarity);
    // Images keep the alpha they have and change just their hue; the particles take the colour
    // whole, with alpha 1.
    for (const Ref<Image>& image : Lights) image->color = light.WithAlpha(image->color.a);
    for (const Ref<ParticleSystem>& sparks : Sparks) sparks->color = light;
}

/// Towards the hero itself or, once it is owned, towards its next star.
void SummonShow::ShowProgress(const HeroData& hero, bool isSkin) {
    // An owned hero of quality 3 looks up the need of row 4, one not yet owned that of row 3. Once
    // an owned hero is at kTopQuality the step lies beyond it, so the goal is hidden and no row is
    // looked up.
    const int step = hero.Quality + (hero.isOwn ? 1 : 0);
    const bool grows = !isSkin && step <= HeroData::kTopQuality;
    Goal->SetOn(grows);
    if (!grows) return;
    const int held = ItemsManager::GetItems(hero.DebrisID),
              need = RoleDataManager::Instance()->getRoleQualityData(step)->Need;
    Bar->SetValue(HeroViews::Share(held, need));
    Held->SetText(NumberText(held) + "/" + NumberText(need));
}

void SummonShow::Present(const Star& star) {
    const bool top = star.rarity >= kTopRarity;
    const Shared<HeroData>& hero = star.hero;
    // HeroOf may return a row from either list; the id that matched tells a skin from a hero.
    const bool isSkin = hero->SkinDebris == star.fragments.Id();
    Chest->SetOn(false);
    Arrival->SetOn(false);  // all of its motion begins anew
    ShineIn(star.rarity);
    Name->SetText(isSkin ? hero->BackIcon : hero->RoleName);
    Grade->SetText(UIGameManager::GetRoleQuality(hero->Rarity));
    GradePlate->sprite = Assets::GetSprite("item-" + NumberText(star.rarity));
    GradePlate->Owner().SetOn(!isSkin);
    Icon->sprite = Assets::GetSprite(star.fragments.IconName());
    Count->SetText("×" + NumberText(star.fragments.Num));
    ShowProgress(*hero, isSkin);
    Arrival->SetOn(true);
    HeroViews::ShowModel(Model, *hero);
    // A model without an Animator is shown too, just without the motion.
    if (const Ref<Animator> figure = Model->GetBelow<Animator>()) figure->Play("Win");
    HeroViews::Speak(*hero);
    AudioManager::Instance()->PlayButton(top ? "summon-legend" : "summon-hero");
}
