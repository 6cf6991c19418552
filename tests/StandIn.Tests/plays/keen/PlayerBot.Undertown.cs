/*
 * A single habit plays the whole group challenge in one go: it creates a group, invites players,
 * lends heroes, gets ready, attacks each outpost, and then quits and collects the reward. The
 * server expects time to pass between some of these steps, so AdvanceSeconds moves the test clock
 * forward instead of really waiting. The group is looked up again in the server's GroupBook
 * whenever its outposts or id are needed.
 */
using Client;

namespace StandIn.Tests;

// Visits the Undertown once a day, in a group with two simulated players.
sealed partial class PlayerBot
{
    /// <summary>The number of outposts taken with a group.</summary>
    public int Outposts { get; private set; }

    sealed class Descending : IHabit
    {
        public int Order => 58;
        public Task Arrive(PlayerBot player) => player.PlayUndertown();
    }

    async Task PlayUndertown()
    {
        // Arrival and departure are seconds on the game clock, spent before and after the ready
        // request.
        const int comrades = 2, arrival = 15, departure = 6;
        // Only a victory closes the day, so a visit without one leaves the next visit free to try
        // again.
        if (!WithRole(static role => role.Has(FunctionOpenDefine.FUNC_GROUP_CHALLENGE) && role.Today<RewardedVictories>().OwnVictories == 0)) return;
        // Takes the last entrance in table order that the player has reached. At least one must be
        // reached, or reading its id fails.
        var door = WithRole(static role => role.Game.Table<group_challenge_entrance_proto>()._table.FindLast(row => StandIn.Undertown.HasReachedEntrance(role, row))!.id);
        if (!await Ask(new group_challenge_create_c2s(int.Parse(door), (byte)GroupChallengeDefine.ChallengeStartType.FORCE))) return;
        var range = (await AskAndRecord(new group_challenge_invite_range_c2s())).OfType<group_challenge_invite_range_s2c>().Single().range;
        // Invites only simulated players, and fewer than two if the range holds fewer.
        await Ask(new group_challenge_invite_c2s([.. range.Select(static one => one.role.roleid).Where(BotPlayers.Is).Take(comrades)]));
        foreach (var hero in Team(GroupChallengeDefine.GROUP_ONE_TEAM_SEND_MAX + 1)) await Ask(new group_challenge_devote_hero_c2s(hero.Id));
        await AdvanceSeconds(arrival);
        await Ask(new group_challenge_ready_c2s());
        await AdvanceSeconds(departure);
        foreach (var outpost in WithRole(static role => Group(role)?.Outposts ?? []))
        {
            // Without a battle offer, this outpost is skipped and the next one is still tried.
            if ((await AskAndRecord(new group_challenge_fight_c2s(outpost))).OfType<battle_before_info_s2c>().SingleOrDefault() is not { } offer) continue;
            if (await Fight(StrongestHeroes(offer)) is { } end && end.OfType<battle_result_common_s2c>().Single().result.result == 1) Outposts++;
        }
        // The id is read before quitting, because the reward is requested afterwards and needs it.
        if (WithRole(static role => Group(role)?.Id ?? 0) is not (not 0 and var group)) return;
        await Ask(new group_challenge_quit_c2s());
        await Ask(new group_challenge_recv_reward_c2s(group));
    }

    /// <summary>
    /// Returns null if the player is in no group, or if the listed group no longer exists.
    /// </summary>
    static Group? Group(Role role) =>
        role.Game.Store.Get<GroupBook>("undertown") is var book && book.GroupIds.TryGetValue(role.Id, out var id) ? book.Groups.GetValueOrDefault(id) : null;

    /// <summary>Returns the strongest heroes of the group. Each player provides at most two of them, and no hero is in the team twice.</summary>
    static long[] StrongestHeroes(battle_before_info_s2c offer) =>
    [
        .. offer.heros_range.OrderByDescending(static one => Convert.ToInt64(Array.Find(one.attrs, static number => number.key == AttrKeyDefine.ATTR_FIGHTFORCE)!.value))
            .DistinctBy(static one => one.hero.protoid).GroupBy(static one => one.heroid / 1_000_000).SelectMany(static own => own.Take(GroupChallengeDefine.GROUP_ONE_TEAM_SEND_MAX))
            .Take(TeamSize).Select(static one => one.heroid),
    ];

    /// <summary>
    /// Moves the clock in steps and contacts the server after each one. The time is rounded up to
    /// whole steps: 10 seconds in steps of 3 become 12. The step must be positive, or the loop does
    /// not end.
    /// </summary>
    async Task AdvanceSeconds(int seconds, int step = 3)
    {
        for (var passed = 0; passed < seconds; passed += step)
        {
            servers.Clock.Ahead += TimeSpan.FromSeconds(step);
            await player.Ask(null);
        }
    }
}
