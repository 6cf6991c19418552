/*
 * Sends idle heroes on errands and takes one expedition a day, as two habits of the player.
 * Errands that are done are settled before new ones are given out. Travel chooses a route by the
 * strength of the team and then goes from site to site, with FightAt for those that cannot simply
 * be collected.
 */
using Client;

namespace StandIn.Tests;

// Errands for those who stay behind, and the expedition once a day.
sealed partial class KeenPlayer
{
    /// <summary>Last chests of the expedition.</summary>
    public int Journeys { get; private set; }

    sealed class Errands : IHabit
    {
        public int Order => 50;
        public Task Arrive(KeenPlayer player) => player.RunErrands();
    }

    sealed class Travels : IHabit
    {
        public int Order => 55;
        public Task Arrive(KeenPlayer player) => player.Travel();
    }

    async Task RunErrands()
    {
        var board = See(static role => role.State<ErrandBoard>().Places.Values.ToArray());
        foreach (var errand in board) await Ask(new sally_check_result_c2s(errand.Note.id));
        foreach (var place in board.Select(static errand => errand.Note.id))
        {
            // Read anew for each place, since those sent to the place before are busy by now. The
            // strongest go first, up to the limit of the errand.
            var heroes = See(role => role.Company.Heroes.Where(hero => !role.IsBusy(hero.Id)).OrderByDescending(static hero => hero.Level)
                .Take(role.Game.Table<sally_data_proto>().FindById(role.State<ErrandBoard>().Places[place].Note.protoid)!.limit_nums).Select(static hero => hero.Id).ToArray());
            if (heroes.Length > 0) await Ask(new sally_go_c2s(place, heroes));
        }
    }

    async Task Travel()
    {
        if (!See(static role => role.Has(FunctionOpenDefine.FUNC_EXPEDITION) && role.Today<Trek>().Difficulty == 0)) return;
        var strength = Team(Places).Average(static hero => hero.Level);
        // Every 15 levels above 5 are worth a route, and the cast cuts off the rest: an average of
        // 44 gives 39 / 15 = 2.6, so route 2. The highest opened route is the upper limit and must
        // be at least 1, or Clamp throws.
        var route = (byte)Math.Clamp((strength - 5) / 15, 1, See(static role => role.State<TrekRecord>().Opened));
        if (!await Ask(new expedition_apply_c2s(route, [.. Team(See(role => role.Game.Table<expedition_difficulty_proto>().FindById(route)!.limit)).Select(static hero => hero.Id)]))) return;
        // Site 0 means that nothing is left to visit. The limit of 20 ends the loop even if he
        // keeps losing at the same site.
        for (var tries = 0; tries < 20 && See(static role => role.Today<Trek>().Site) is not 0 and var site; tries++)
        {
            // The requests go from the last chest to an ordinary reward to a battle, each tried
            // only after the one before was refused.
            if (await Ask(new expedition_final_site_recv_c2s(site))) Journeys++;
            else if (!await Ask(new expedition_reward_site_recv_c2s(site)) && !await FightAt(site)) return;
        }
    }

    async Task<bool> FightAt(int site)
    {
        // The messages themselves are needed here, so it asks the inner player directly, and the
        // ledger gets no entry for these battles. The result is true once a battle has been
        // reported, won or lost.
        if ((await player.Ask(new expedition_prepare_battle_c2s(site))).OfType<battle_before_info_s2c>().FirstOrDefault() is not { } offer) return false;
        var battle = (await player.Ask(new battle_start_c2s([.. offer.heros_range.Take(Places).Select(static (hero, i) => new battle_location((byte)(i + 1), hero.heroid))], 0))).OfType<battle_data_init_s2c>().Single();
        await player.Ask(Fighter.Report(battle));
        return true;
    }
}
