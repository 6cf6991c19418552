using static Shared.ZombieDefine;

namespace StandIn;

/// <summary>The player's taps on zombies, and the rewards for them.</summary>
public sealed class SiegeTaps(Game game) : IFeature
{
    /// <summary>In one night, taps on zombies bring at most a quarter of the Power that the town can store.</summary>
    const int StoreDivisor = 4;
    const int MaxPerTap = 3;
    /// <summary>The player gets a stone for each of the first 15 exhausted zombies removed in a night. Every third stone comes with steel.</summary>
    const int MaxStones = 15, StonesPerSteel = 3;

    public void Register(Routes on)
    {
        on.Msg<zombie_click_kill_c2s>(RemoveZombies);
        on.Msg<zombie_clean_weak_c2s>(RemoveWeakZombie);
        on.Msg<zombie_interrupt_attack_c2s>(Interrupt);
    }

    void RemoveZombies(Role role, zombie_click_kill_c2s ask)
    {
        var night = role.State<NightWatch>();
        // Ignores the tap if the zombie became exhausted before the tap arrived. The response contains the zombie's new state.
        if (Find(role, night, ask.id) is not { IsExhausted: false } zombie) return;
        Zombie[] removed = [.. SiegeField.GroupAround(night, zombie).OrderBy(other => other != zombie).Take(MaxPerTap)];
        var all = role.TownEffect(BuildingDefine.GetEffectLimitTypeFormResType(ResourceTypeDefine.ELECTOR)) / StoreDivisor;
        // Calculates the Power as the difference between the totals before and after the tap. This way, rounding errors do not add up.
        var power = all * (night.ZombiesRemoved + removed.Length) / SiegeField.All - all * night.ZombiesRemoved / SiegeField.All;
        rw[] rewards = power > 0 ? [new(ResourceTypeDefine.ELECTOR, power, 0)] : [];
        GiveRewards(role, night, rewards);
        role.Send(new zombie_click_kill_success_s2c([.. removed.Select(static each => each.Id)], rewards));
        DeleteZombies(role, night, removed);
    }

    void RemoveWeakZombie(Role role, zombie_clean_weak_c2s ask)
    {
        var night = role.State<NightWatch>();
        if (Find(role, night, ask.id) is not { IsExhausted: true } zombie) return;
        rw[] rewards = ++night.ExhaustedZombiesRemoved > MaxStones ? [] : night.ExhaustedZombiesRemoved % StonesPerSteel != 0 ? [new(ResourceTypeDefine.ITEM_PROTO_ID_STONE, 1, 0)]
            : [new(ResourceTypeDefine.ITEM_PROTO_ID_STONE, 1, 0), new(ResourceTypeDefine.ITEM_PROTO_ID_STEEL, 1, 0)];
        GiveRewards(role, night, rewards);
        role.Send(new zombie_clean_weak_success_s2c(zombie.Id, rewards));
        DeleteZombies(role, night, zombie);
    }

    static void Interrupt(Role role, zombie_interrupt_attack_c2s ask)
    {
        var zombie = role.State<NightWatch>().Zombies.Find(zombie => zombie.Id == ask.id) ?? throw new Refusal(Refusal.Failed);
        Refusal.If(zombie.Status != Status.ATTACK, Refusal.Failed);
        (zombie.Status, zombie.TargetBuilding) = (Status.INTERRUPT, 0);
        role.Send(new zombie_action_s2c([new zombie_action(zombie.Id, (byte)ActionType.INTERRUPT, zombie.Tile, zombie.ToWire())]));
        role.Send(new zombie_interrupt_attack_success_s2c(zombie.Id));
    }

    /// <summary>Returns a zombie, or null if it no longer exists. In that case, the client is told to remove it.</summary>
    static Zombie? Find(Role role, NightWatch night, int id)
    {
        var zombie = night.Zombies.Find(zombie => zombie.Id == id);
        if (zombie is null) role.Send(new zombie_delete_s2c(id));
        return zombie;
    }

    static void GiveRewards(Role role, NightWatch night, rw[] rewards)
    {
        role.Receive(Mail.NoRoom, rewards);
        foreach (var reward in rewards) night.RewardCounts[reward.protoid] = night.RewardCounts.GetValueOrDefault(reward.protoid) + reward.count;
    }

    /// <summary>
    /// Removes zombies. Only call this after the response with the rewards was sent. The client shows the rewards flying out of the zombies, so the
    /// zombies must still exist when the client receives the response.
    /// </summary>
    void DeleteZombies(Role role, NightWatch night, params Zombie[] removed)
    {
        foreach (var zombie in removed)
        {
            night.Zombies.Remove(zombie);
            role.Send(new zombie_delete_s2c(zombie.Id));
        }
        night.ZombiesRemoved += removed.Length;
        role.Report(PlayerAction.BeatEnemy, removed.Length);
        role.Send(new zombie_update_tide_acc_rewards_s2c(night.Rewards));
        game.Get<Siege>().Advance(role, night);
    }
}
