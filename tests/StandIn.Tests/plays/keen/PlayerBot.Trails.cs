/*
 * Three habits give the bot its errands and its expedition. At the start of a visit, finished
 * errands are collected at Order 5, new ones are sent at 54, and the expedition is played at 55.
 * Choices are read from the role through WithRole and carried out through Ask, whose false result
 * means that the server refused. The expedition relies on such refusals to find out what kind of
 * site it has reached.
 */
using Client;

namespace StandIn.Tests;

// Errands, and the daily expedition. Heroes can still be called to a fight while they are on an errand.
sealed partial class PlayerBot
{
    /// <summary>The number of expeditions that have reached the last chest.</summary>
    public int FinishedExpeditions { get; private set; }

    /// <summary>
    /// Counts the errands whose result the server handed over, not those that were sent.
    /// </summary>
    public int Errands { get; private set; }

    sealed class Welcoming : IHabit
    {
        public int Order => 5;

        public async Task Arrive(PlayerBot player)
        {
            // ToArray finishes the query inside WithRole, so the loop does not walk the live slots
            // while its own requests change them.
            foreach (var slot in player.WithRole(static role => role.State<ErrandBoard>().Slots.Where(static entry => entry.Value.Data.status == (byte)SallyDefine.SallyStatus.Finish)
                .Select(static entry => entry.Key).ToArray()))
                if (await player.Ask(new sally_check_result_c2s(slot))) player.Errands++;
        }
    }

    sealed class Sending : IHabit
    {
        public int Order => 54;
        public Task Arrive(PlayerBot player) => player.RunErrands();
    }

    sealed class Travels : IHabit
    {
        public int Order => 55;
        public Task Arrive(PlayerBot player) => player.PlayExpedition();
    }

    /// <summary>Sends the strongest free heroes, but only if they will probably succeed.</summary>
    async Task RunErrands()
    {
        const int likely = 800;
        // Heals the heroes first, since they cannot be healed during an errand.
        await Heal();
        foreach (var slot in WithRole(static role => role.State<ErrandBoard>().Slots.Where(static entry => entry.Value.IsOffered).Select(static entry => entry.Key).ToArray()))
        {
            // Checked again before each slot, because every errand sent uses up part of the limit
            // that all slots share.
            if (WithRole(static role => role.State<ErrandBoard>().Slots.Values.Count(static errand => errand.IsGoing) >= role.TownEffect((int)BuildingDefine.BuildingEffectType.SALLY_LIMIT)))
                return;
            var row = WithRole(role => role.Game.Table<sally_data_proto>().FindById(role.State<ErrandBoard>().Slots[slot].Data.protoid)!);
            // Takes the highest levels first, up to the errand's limit_nums. Fewer heroes are
            // acceptable if their combined force is enough for the check below.
            Hero[] spare = [.. WithRole(role => role.Company.Heroes.Where(hero => !role.IsBusy(hero.Id) && !Treatment.NeedsCure(hero)).OrderByDescending(static hero => hero.Level).Take(row.limit_nums).ToArray())];
            var force = WithRole(role => spare.Sum(hero => Combatant.Of(role, hero).Attributes[AttrKeyDefine.ATTR_FIGHTFORCE]));
            if (spare.Length > 0 && SallyPlan.SuccessRateOf(force, row.recommend_fight) >= likely)
                await Ask(new sally_go_c2s(slot, [.. spare.Select(static hero => hero.Id)]));
        }
    }

    async Task PlayExpedition()
    {
        // A Difficulty of 0 means that no expedition has been started today.
        if (!WithRole(static role => role.Has(FunctionOpenDefine.FUNC_EXPEDITION) && role.Today<ExpeditionRun>().Difficulty == 0)) return;
        var strength = Team(TeamSize).Average(static hero => hero.Level);
        // Picks the highest route whose level is within the team's average. With routes at levels
        // 10, 20 and 30 and an average of 25, this is route 2. Route 1 is accepted at any level,
        // so that a weak team still finds one.
        var route = (byte)WithRole(role => Enumerable.Range(1, role.State<ExpeditionRecord>().MaxDifficulty).Last(route => route == 1 || LevelOf(role, route) <= strength));
        // DistinctBy keeps the first hero of each Proto, so the team takes precedence over the
        // substitutes when the limit cuts the list.
        var heroes = Team(trends.Length).Concat(TeamAndSubstitutes().Reverse()).DistinctBy(static hero => hero.Proto).Take(WithRole(role => role.Game.Table<expedition_difficulty_proto>().FindById(route)!.limit));
        if (!await Ask(new expedition_apply_c2s(route, [.. heroes.Select(static hero => hero.Id)]))) return;
        // The site is read again on each pass, and 0 ends the run. The 20 tries stop a team that
        // keeps losing at the same site.
        for (var tries = 0; tries < 20 && WithRole(static role => role.Today<ExpeditionRun>().Site) is not 0 and var site; tries++)
        {
            if (await Ask(new expedition_final_site_recv_c2s(site))) FinishedExpeditions++;
            else if (!await Ask(new expedition_reward_site_recv_c2s(site)) && !await FightAt(site)) return;
        }
    }

    /// <summary>
    /// Judges a route by the first enemy of the first wave at one site. The remainder after
    /// dividing its id by IdsPerKind is used as the level.
    /// </summary>
    static int LevelOf(Role role, int route) => Stage.WavesOf(role.Game, BattleType.EXPEDITION, ExpeditionRows.IdOf(route, 1, 1))[0][0] % IdsPerKind;

    /// <summary>
    /// Returns false only if the server offers no battle. A lost battle also returns true, so the
    /// caller may try the site again.
    /// </summary>
    async Task<bool> FightAt(int site)
    {
        if ((await AskAndRecord(new expedition_prepare_battle_c2s(site))).OfType<battle_before_info_s2c>().FirstOrDefault() is not { } offer) return false;
        Assert.NotNull(await Fight(offer.heros_range.Take(TeamSize).Select(static hero => hero.heroid)));
        return true;
    }
}
