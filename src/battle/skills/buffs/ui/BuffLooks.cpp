// What is seen of a buff: its place in the HUD's row, the icon over its holder's head and the effect on the
// body.
#include "battle/actors/OverHead.h"
#include "battle/actors/Player.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/buffs/ui/BuffIconInit.h"
#include "battle/stage/ResourcePool.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"

namespace {

constexpr float kIconSpacing = 30;

/// The HUD, when it shows this actor's buffs.
Ref<FightingPanelManager> HudOf(const RoleBase& role) {
    const auto* hero = dynamic_cast<const Player*>(&role);
    return hero && hero->FeedsHud() ? FightingPanelManager::Instance() : nullptr;
}

Ref<Object> Anchor(const RoleBase& role, int point) {
    const List<Ref<Object>>& points = role.roleInfo->buffPoints;
    return points.HasIndex(point) ? points[point] : nullptr;
}

/// What is off has gone back to the pool, and may soon be somebody else's.
bool StillOurs(Ref<Object>& object) {
    if (object && !object->IsOnSelf()) object = nullptr;
    return static_cast<bool>(object);
}

void GiveBack(Ref<Object>& object) {
    if (object) object->SetOn(false);
    object = nullptr;
}

}  // namespace

void BuffStatus::ShowSilence(RoleBase& role, bool silent) {
    if (const auto hud = HudOf(role)) hud->OpenSilenceMask(silent);
}

/// A growing buff shows how far it is, one that stacks how often it is there, any other its seconds.
float Buff::ShownValue() const {
    if (percentage < 100) return static_cast<float>(percentage / 10);
    if (nodead) return maxAddcount >= 1 ? static_cast<float>(curAddcount) : FightingPanelManager::kPermanent;
    return curAddcount >= 1 ? static_cast<float>(curAddcount) : life;
}

int Buff::ShownCount() const {
    if (percentage < 100 || TimeInf == 1) return percentage / 10;
    return curAddcount >= 1 && maxAddcount >= 1 ? curAddcount : 1;
}

void Buff::showBuffIcon() const {
    if (const auto hud = FightingPanelManager::Instance())
        hud->AddBuffShow(BuffID, nodead ? FightingPanelManager::kPermanent : life, 1);
}

void Buff::Show(RoleBase& role) {
    if (const auto hud = HudOf(role)) hud->AddBuffShow(BuffID, ShownValue(), 1);
    isShowonhead = true;
    if (GameManager::Instance->Quilty == GameQuilty::Low) return;
    const auto pool = ResourcePool::Instance();
    // All icons are copies of one template, so they share one set of the pool.
    if (!nodead && role.head && !buffIcon.empty())
        buffObj = pool->Spawn("bufficon", {}, {}, PoolType::BuffIcon);
    if (buffObj) {
        buffObj->Get<BuffIconInit>()->InitIcon(UIGameManager::GetSprite(Replace(buffIcon, "buff", "")));
        OverHead::Attach(*buffObj, role.head->Position());
        buffObj->SendBehind();  // the numbers are read over it
    }
    const Ref<Object> anchor = Anchor(role, BuffPoint);
    if (anchor && !BuffEffectName.empty())
        InstatiateEffect = pool->Spawn(BuffEffectName, anchor->Position(), {}, PoolType::Buff);
}

void Buff::FollowHolder(RoleBase& role) {
    if (const auto hud = HudOf(role)) hud->UpdateBuffCD(BuffID, life, templift, ShownCount());
    if (StillOurs(buffObj)) {
        // Several icons stand side by side, centred over the head.
        int before = 0, count = 0;
        for (const Shared<Buff>& buff : role.buffLists) {
            if (buff.get() == this) before = count;
            if (buff->buffObj) count++;
        }
        const float places = static_cast<float>(before) - static_cast<float>(std::max(0, count - 1)) / 2;
        buffObj->SetPosition(OverHead::ScreenPlace(role.head->Position()) +
                             Vec3{places * kIconSpacing, 0, 0});
    }
    const Ref<Object> anchor = StillOurs(InstatiateEffect) ? Anchor(role, BuffPoint) : nullptr;
    if (!anchor) return;
    if (InstatiateEffect->Parent() != anchor) InstatiateEffect->SetParent(anchor.Get());
    InstatiateEffect->SetLocalPosition({});
    InstatiateEffect->SetLocalRotation({});
}

void Buff::Hide() {
    GiveBack(InstatiateEffect);
    GiveBack(buffObj);
}

void Buff::LeaveHud(RoleBase& role) const {
    if (const auto hud = HudOf(role)) hud->RemoveBuffShow(BuffID);
}
