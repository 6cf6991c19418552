using Client;

namespace StandIn.Tests;

// The Barge: sends the strongest heroes to row, and collects what they have found.
sealed partial class PlayerBot
{
    sealed class Rowing : IHabit
    {
        public int Order => 25;

        public async Task Arrive(PlayerBot player)
        {
            if (player.WithRole(static role => role.Town.Buildings.Find(static building => building is { Type: (int)BuildingDefine.BuildingType.BARGE, Level: 0, WorkType: 0 })?.Id) is { } ruin)
                await player.Ask(new building_upgrade_c2s(ruin, 0));
            await player.Ask(new auto_benefit_recv_c2s());
            var crew = player.WithRole(static role =>
            {
                var boats = role.Game.Table<auto_benefit_pos_proto>()._table.TakeWhile(row => row.pre_section == 0 || role.Journey.PassCounts.ContainsKey(row.pre_section)).Count();
                return role.Company.Heroes.OrderByDescending(hero => HeroAttributes.ForceOf(role, hero)).Take(boats).Select(static (hero, i) => new battle_location((byte)(i + 1), hero.Id)).ToArray();
            });
            await player.Ask(new auto_benefit_change_members_c2s(crew));
            await player.Ask(new auto_benefit_recv_fast_c2s());
        }
    }
}
