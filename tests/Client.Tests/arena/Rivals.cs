using Client.Tests.Assets;

namespace Client.Tests.Arena;

/// <summary>Sample rivals and ranks, in the format that the server sends, and sample arguments for the arena's windows.</summary>
static class Rivals
{
    const int Portrait = 1;

    public static display_role Player(long id, string name = "Quill") => new(id, name, 20, Portrait, 16_001, 0);

    public static mirror_rival Of(byte position, bool isBeaten = false, string name = "Quill", int heroes = 4) =>
        new(position, Player(100 + position, name), 1000 * position, [.. Enumerable.Range(1, heroes).Select(static number => new display_hero(number, 20101, 10 * number, 1))], (byte)(isBeaten ? 1 : 0), 3);

    public static mirror_rival_list_s2c List(MirrorListOpenType type, int wins = 0, int left = 600, params mirror_rival[] rivals) =>
        new(rivals, (byte)type, left, (ushort)wins);

    public static rank_infos_s2c Ranks(RankDefine.RankType type, int ownPlace, params msg_rank_info[] infos) => new((byte)type, infos, ownPlace, 40, 0);

    public static msg_rank_info Place(int rank, int value, long id = 7, int heroes = 0) =>
        new(rank, id, value, 0, Player(id), [.. Enumerable.Range(1, heroes).Select(static number => new display_hero(number, 20101, 5, 1))], "");

    [Opens(WndNameDefine.MIRROR_WND)]
    static object?[] Arena() => [new MirrorRivalListData(List(MirrorListOpenType.OTHER, rivals: [Of(1), Of(2, true)]), false)];

    [Opens(WndNameDefine.MIRROR_FIGHT_WND)]
    static object?[] Rival() => [new MirrorRivalVo(Of(1), false)];

    [Opens(WndNameDefine.MIRROR_BOX_REWARD_WND)]
    static object?[] Box() => [new mirror_box_rewards_s2c(1, 2, [new rw(ResourceTypeDefine.GOLD, 5, 0)])];

    [Opens(WndNameDefine.MIRROR_RANK_WND)]
    static object?[] ArenaRanks() => [new RankInfoData(Ranks(RankDefine.RankType.MIRROR, 1, Place(1, 9, heroes: 4)))];

    [Opens(WndNameDefine.RANK_PLACE_WND)]
    static object?[] AchievementRanks() => [new RankInfoData(Ranks(RankDefine.RankType.ACHIEVE_POINT, 1, Place(1, 9)))];
}
