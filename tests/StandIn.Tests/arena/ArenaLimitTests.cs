namespace StandIn.Tests;

public sealed class ArenaLimitTests(LimitFixture.SharedServers shared) : LimitFixture(shared)
{
    static base_message Start(Role role) => new battle_start_c2s([new(1, role.Company.Heroes[0].Id)], 0);

    [Fact]
    public Task Beaten_rival_cannot_be_fought_again() => AssertRefusedAtLimit(Refusal.Failed, static (role, isBeaten) =>
    {
        role.State<ArenaProgress>().Rivals.Find(static rival => rival.Position == 1)!.IsBeaten = isBeaten;
        return Start(role);
    }, new mirror_rival_list_c2s(), new mirror_fight_c2s(1));

    [Fact]
    public Task Offered_fight_needs_a_fight_left() => AssertRefusedAtLimit(Refusal.DailyLimitReached, static (role, isNoneLeft) =>
    {
        role.State<ArenaProgress>().FightsLeft = isNoneLeft ? 0 : 1;
        return Start(role);
    }, new mirror_rival_list_c2s(), new mirror_fight_c2s(1));

    [Fact]
    public Task Rival_cannot_be_challenged_without_a_fight_left() => AssertRefusedAtLimit(Refusal.DailyLimitReached, static (role, isNoneLeft) =>
    {
        role.State<ArenaProgress>().FightsLeft = isNoneLeft ? 0 : 1;
        return new mirror_fight_c2s(1);
    }, new mirror_rival_list_c2s());

    /// <summary>If duels could be restarted, players could repeat them until they win.</summary>
    [Fact]
    public Task Duel_cannot_be_restarted() => AssertRefusedAtLimit(Refusal.Failed, static (role, isDuel) =>
    {
        role.State<Battles.RoleBattles>().CurrentBattle!.Stage.Type = (int)(isDuel ? BattleType.MIRROR : BattleType.EXPLORE);
        return new battle_retry_c2s(0);
    }, new mirror_rival_list_c2s(), new mirror_fight_c2s(1), new battle_start_c2s([new(1, 1)], 0));
}
