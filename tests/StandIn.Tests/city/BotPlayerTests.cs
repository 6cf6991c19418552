namespace StandIn.Tests;

public sealed class BotPlayerTests : RoleFixture
{
    [Fact]
    public void All_bots_are_known_and_their_names_are_reserved()
    {
        var known = WithRole(static role => Enumerable.Range(0, BotPlayers.Count).Select(number => role.Game.Role(BotPlayers.IdOf(number)).Display()).ToArray());
        Assert.Equal(60, known.DistinctBy(static one => one.rolename.ToLowerInvariant()).Count());
        Assert.DoesNotContain(known, static one => one.icon == 0 || one.rolelevel == 0);
        Assert.All(known, one => Assert.Equal(one.roleid, WithRole(role => role.Game.Registry.Roles[one.rolename.ToLowerInvariant()])));
        // Reading a simulated player's data must not save anything for this player.
        Assert.Empty(Servers.ReadSaved($"roles/{known[^1].roleid}/"));
    }

    [Fact]
    public void Bots_rise_in_level_but_fights_with_them_stay_the_same()
    {
        var (levels, fights) = Measure();
        Servers.Clock.Ahead += TimeSpan.FromDays(400);
        var (later, laterFights) = Measure();
        Assert.All(levels.Zip(later), static pair => Assert.InRange(pair.Second, pair.First + 1, 99));
        Assert.Equal(fights, laterFights);

        (int[] Levels, (int Boss, long Team)[] Fights) Measure() => WithRole(static role =>
        {
            long[] bots = [.. BotPlayers.All(role.Game)];
            return (bots.Select(id => role.Game.Role(id).Display().rolelevel).ToArray(),
                bots.Take(5).Select(id => (role.Game.Get<ZombieBosses>().Of(id)!.Row, BotPlayers.Force(new ArenaRivals(role.Game).DefendersOf(role, id)))).ToArray());
        });
    }

    [Fact]
    public void New_bot_has_a_portrait_that_its_group_lacks()
    {
        var (missing, came) = WithRole(static role =>
        {
            int FaceOf(long id) => role.Game.Role(id).Display().icon;
            var missing = FaceOf(BotPlayers.IdOf(20));
            var company = Enumerable.Range(0, BotPlayers.Count).Select(BotPlayers.IdOf).DistinctBy(FaceOf).Where(id => FaceOf(id) != missing);
            return (missing, FaceOf(BotPlayers.Newcomer(role.Game, company, 1)));
        });
        Assert.Equal(missing, came);
    }

    [Theory]
    [InlineData(400)]
    [InlineData(5_000)]
    [InlineData(60_000)]
    public void Bots_bring_a_team_of_the_requested_strength(int force)
    {
        var (team, again, other) = (Bring(7), Bring(7), Bring(8));
        Assert.InRange(BotPlayers.Force(team), force * 0.95, force * 1.05);
        Assert.Equal(team.Select(static hero => hero.Proto), again.Select(static hero => hero.Proto));
        Assert.NotEqual(team.Select(static hero => hero.Proto), other.Select(static hero => hero.Proto));
        Assert.Equal(4, team.DistinctBy(static hero => hero.Proto).Count());
        Assert.All(team, static hero => Assert.Equal(BotPlayers.IdOf(20), hero.Owner()));
        Assert.Empty(Servers.ReadSaved($"roles/{BotPlayers.IdOf(20)}/"));

        Combatant[] Bring(int seed) => WithRole(role => BotPlayers.Team(role.Game.Role(BotPlayers.IdOf(20)), seed, force));
    }
}
