using Client;

namespace StandIn.Tests;

sealed partial class PlayerBot
{
    /// <summary>Fights the enemies in town, repairs buildings, and fights the boss once or twice.</summary>
    sealed class Nights : IHabit
    {
        const int Fights = 2, Look = 20, Taps = 5, MaxLooks = 60, QuietInterval = 60;

        public int Order => 50;

        /// <summary>If zombies attack the town today, guards the town until the last zombie is gone.</summary>
        async Task StandGuard(PlayerBot player)
        {
            if (player.See(static role => !role.Has(FunctionOpenDefine.FUNC_ZOMBIE) || role.State<NightWatch>() is { Runs: false } night && night.Day == role.Game.Today)) return;
            for (var looks = 0; looks < MaxLooks; looks++)
            {
                var step = player.See(static role => role.IsBesieged) ? Look : QuietInterval;
                await player.Wait(step, step);
                if (player.See(static role => role.State<NightWatch>().Stage == ZombieDefine.ZombieStage.BOSS)) return;
                if (player.See(static role => role.State<NightWatch>() is { Runs: true, IsGuarded: false })) await player.Ask(new zombie_tide_enter_resist_c2s());
                foreach (var (id, isWeak) in player.See(static role => role.State<NightWatch>().Walkers.Take(Taps).Select(static walker => (walker.Id, walker.IsWeak)).ToArray()))
                    await player.Ask(isWeak ? new zombie_clean_weak_c2s(id) : new zombie_click_kill_c2s(id));
            }
        }

        public async Task Arrive(PlayerBot player)
        {
            await StandGuard(player);
            foreach (var building in player.See(static role => role.IsBesieged ? []
                : role.Town.Buildings.Where(building => role.TypeRow(building.Type).own_type == (int)BuildingDefine.BuildingMainOwnType.RES
                && building.Endurance < role.EffectOf(building, (int)BuildingDefine.BuildingEffectType.DURABLE)).Select(static building => building.Id)
                .ToArray())) await player.Ask(new building_repair_c2s(building, 1));
        }

        public async Task Leave(PlayerBot player)
        {
            var self = player.See(static role => role.Id);
            var isThere = player.See(static role => role.State<NightWatch>().Stage == ZombieDefine.ZombieStage.BOSS);
            if (isThere) await player.Ask(new zombie_boss_recv_rewards_c2s(self));
            foreach (var group in player.See(static role => role.State<TownThreats>().Groups.ConvertAll(static group => (group.Id, group.IsBeaten))))
            {
                if (!group.IsBeaten && await player.Ask(new zombie_tide_attack_c2s(group.Id))) await player.FightAtHome();
                await player.Ask(new zombie_tide_clean_corpse_c2s(group.Id));
            }
            // Fights the boss last, since most heroes return wounded.
            for (var i = 0; isThere && i < Fights && await player.Ask(new zombie_boss_fight_c2s(self)); i++) await player.FightAtHome();
        }
    }

    async Task FightAtHome()
    {
        var team = See(static role => Combatant.Own(role).OrderByDescending(static hero => hero.Numbers[AttrKeyDefine.ATTR_FIGHTFORCE]).DistinctBy(static hero => hero.Proto)
            .Take(Places).Select(static hero => hero.Id).ToArray());
        await Fight(team);
    }
}
