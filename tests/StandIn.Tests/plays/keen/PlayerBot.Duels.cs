namespace StandIn.Tests;

// The arena: fights the weakest rivals first, until two fights are lost.
sealed partial class PlayerBot
{
    const int MaxDuelLosses = 2;

    public int Duels { get; private set; }

    sealed class Dueling : IHabit
    {
        public int Order => 80;
        public Task Leave(PlayerBot player) => player.Duel();
    }

    async Task Duel()
    {
        if (WithRole(static role => !role.Has(FunctionOpenDefine.FUNC_MIRROR) || role.State<ArenaProgress>() is { Grade: > 0, FightsLeft: 0 }) || !await Ask(new mirror_rival_list_c2s()))
            return;
        long[] team = [.. Team(TeamSize).Select(static hero => hero.Id)];
        var lost = 0;
        foreach (var rival in WithRole(static role => role.State<ArenaProgress>().Rivals.Where(static rival => !rival.IsBeaten).OrderBy(static rival => BotPlayers.Force(rival.Team))
            .Select(static rival => rival.Position).ToArray()))
        {
            if (lost == MaxDuelLosses || !await Ask(new mirror_fight_c2s(rival))) return;
            var wins = WithRole(static role => role.State<ArenaProgress>().TotalWins);
            Assert.NotNull(await Fight(team));
            Duels++;
            if (WithRole(static role => role.State<ArenaProgress>().TotalWins) == wins) lost++;
        }
    }
}
