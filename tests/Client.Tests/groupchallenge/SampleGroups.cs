using Client.Tests.Arena;
using Client.Tests.Assets;

namespace Client.Tests.GroupChallenge;

/// <summary>Sample groups, in the format that the server sends, and sample arguments for their windows.</summary>
static class SampleGroups
{
    public static gc_group_member Member(long id, int heroes = 3, bool isReady = false, string name = "Quill") =>
        new(Rivals.Player(id, name), [.. Enumerable.Range(1, heroes).Select(number => new display_hero(1000 * id + number, 20001 + 100 * number, 10, 1))], (byte)(isReady ? 1 : 0));

    public static group_challenge_init_s2c Stand(GroupChallengeDefine.Stage stage, bool isTeam = true, params gc_group_member[] members) =>
        new(1, 3600, stage == 0 ? 0 : 7, stage == 0 ? 0 : 1, (byte)(isTeam ? 1 : 0), (byte)stage, 600, new gc_prepare_stage(members, 0, 0), new gc_challenge_stage([]), [], [1, 2, 3], [], []);

    [Opens(WndNameDefine.GROUP_CHALLENGE_INFO_WND)]
    static object?[] Entrance() => [1];

    [Opens(WndNameDefine.GROUP_BATTLE_LOG_WND)]
    static object?[] BattleLog() => [new gc_battle_situation_member(Rivals.Player(7), [new gc_battle_situation(1, 5), new gc_battle_situation(2, 0), new gc_battle_situation(0, 0)])];

    [Opens(WndNameDefine.GROUP_BATTLE_PREPARE_WND)]
    static object?[] Preparation()
    {
        GroupChallengeManager.Instance.recv_group_challenge_init_s2c(Stand(GroupChallengeDefine.Stage.CHALLENGE, true, Member(7), Member(8)));
        return [new BattlePrepareWndData(new battle_before_info_s2c((byte)BattleType.GROUP_CHALLENGE, 1, [new battle_feature(101_010, 60, 9, 600, [], 0, 250)], [], 0, 0))];
    }
}
