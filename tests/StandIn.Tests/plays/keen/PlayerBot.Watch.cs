/*
 * One habit defends the town at both ends of a visit. On arrival it waits through the siege and
 * then repairs resource buildings; on leaving, after the levels are played, it fights the
 * remaining groups and the boss. Waiting uses AdvanceSeconds, so it moves the clock that the rest
 * of the visit also sees. The fights on leaving go through FightAtHome, which picks a new team
 * each time.
 */
using Client;

namespace StandIn.Tests;

sealed partial class PlayerBot
{
    /// <summary>Fights the enemies in town, repairs buildings, and fights the boss once or twice.</summary>
    sealed class Nights : IHabit
    {
        /// <summary>
        /// The intervals are seconds per round, so 60 rounds last up to 20 minutes during a siege
        /// and up to an hour while it is quiet.
        /// </summary>
        const int BossFights = 2, SiegeInterval = 20, ZombiesPerRound = 5, MaxRounds = 60, QuietInterval = 60;

        public int Order => 50;

        /// <summary>If zombies attack the town today, guards the town until the last zombie is gone.</summary>
        async Task StandGuard(PlayerBot player)
        {
            // Leaves at once if the function is locked, or if today's siege is already over. A
            // siege that is still to come is waited for.
            if (player.WithRole(static role => !role.Has(FunctionOpenDefine.FUNC_ZOMBIE) || role.State<NightWatch>() is { IsRunning: false } night && night.LastSiegeDay == role.Game.Today))
                return;
            for (var looks = 0; looks < MaxRounds; looks++)
            {
                var step = player.WithRole(static role => role.IsBesieged) ? SiegeInterval : QuietInterval;
                // Passing the interval as the step as well makes one jump with one request,
                // instead of many jumps of 3 seconds.
                await player.AdvanceSeconds(step, step);
                if (player.WithRole(static role => role.State<NightWatch>().Stage == ZombieDefine.ZombieStage.BOSS)) return;
                if (player.WithRole(static role => role.State<NightWatch>() is { IsRunning: true, IsGuarded: false }))
                    await player.Ask(new zombie_tide_enter_resist_c2s());
                // Exhausted zombies need a different request from the others. The ids and states
                // are copied first, because each request can change the list.
                foreach (var (id, isWeak) in player.WithRole(static role => role.State<NightWatch>().Zombies.Take(ZombiesPerRound).Select(static zombie => (zombie.Id, zombie.IsExhausted)).ToArray()))
                    await player.Ask(isWeak ? new zombie_clean_weak_c2s(id) : new zombie_click_kill_c2s(id));
            }
        }

        public async Task Arrive(PlayerBot player)
        {
            // Must come before the repairs, since the list of buildings to repair is empty while
            // the town is besieged.
            await StandGuard(player);
            foreach (var building in player.WithRole(static role => role.IsBesieged ? []
                : role.Town.Buildings.Where(building => role.TypeRow(building.Type).own_type == (int)BuildingDefine.BuildingMainOwnType.RES
                && building.Endurance < role.EffectOf(building, (int)BuildingDefine.BuildingEffectType.DURABLE)).Select(static building => building.Id)
                .ToArray())) await player.Ask(new building_repair_c2s(building, 1));
        }

        public async Task Leave(PlayerBot player)
        {
            var self = player.WithRole(static role => role.Id);
            // Read once, before the fights, and used both for the rewards and for the boss fights
            // at the end.
            var isThere = player.WithRole(static role => role.State<NightWatch>().Stage == ZombieDefine.ZombieStage.BOSS);
            if (isThere) await player.Ask(new zombie_boss_recv_rewards_c2s(self));
            foreach (var group in player.WithRole(static role => role.State<TownThreats>().Groups.ConvertAll(static group => (group.Id, group.IsBeaten))))
            {
                // Fights only if the server accepts the attack. The corpse request follows for
                // every group, whether it was beaten earlier, just now or not at all.
                if (!group.IsBeaten && await player.Ask(new zombie_tide_attack_c2s(group.Id))) await player.FightAtHome();
                await player.Ask(new zombie_tide_clean_corpse_c2s(group.Id));
            }
            // Fights the boss last, since most heroes return wounded.
            for (var i = 0; isThere && i < BossFights && await player.Ask(new zombie_boss_fight_c2s(self)); i++) await player.FightAtHome();
        }
    }

    async Task FightAtHome()
    {
        // Sorting comes before DistinctBy, so the strongest hero of each Proto is the one that
        // stays.
        var team = WithRole(static role => Combatant.OwnHeroes(role).OrderByDescending(static hero => hero.Attributes[AttrKeyDefine.ATTR_FIGHTFORCE]).DistinctBy(static hero => hero.Proto)
            .Take(TeamSize).Select(static hero => hero.Id).ToArray());
        await Fight(team);
    }
}
