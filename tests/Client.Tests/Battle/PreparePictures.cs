/*
 * Draws the windows that come before a battle and saves each as a picture. Every test goes through
 * Draw, which enters the world, gives the player a fixed team, opens the one window with its data,
 * runs some frames and then expects no errors. Battle makes up the server's message for the enemy
 * side.
 */
using Client.Tests.Windows;
using Engine;
using Pictures;
using BattleType = Client.BattleManager.BattleType;

namespace Client.Tests.Battle;

/// <summary>The windows before a battle, for the eye.</summary>
public sealed class PreparePictures : ContentFixture
{
    /// <summary>
    /// Ten heroes with falling values: the first gets 60 and full health, the ninth 36 and 1600 of
    /// 4000. The fourth and tenth have no health, so that the fallen are in the picture too.
    /// </summary>
    static void Team() => Heroes.Heroes.Own([.. ((int[])[50101, 50201, 40101, 40201, 40301, 30101, 30201, 30301, 20101, 20201])
        .Select(static (proto, i) => Heroes.Heroes.Of(i + 1, proto, 60 - 3 * i, hp: i is 3 or 9 ? 0 : 4000 - 300 * i, hpMax: 4000))]);

    /// <summary>
    /// An enemy whose row is not in creature_proto gets an empty list of passive skills.
    /// </summary>
    static BattlePrepareWndData Battle(BattleType type, params int[] enemies) => new(new battle_before_info_s2c((byte)type, 100_399,
        [.. enemies.Select(static row => new battle_feature(row, 7, 9, 3400, [.. creature_proto.Instance.Find($"{row}")?.passiveskills ?? []], row / 1000 == 0 ? 0 : 1000, 640))], [], 0, 0));

    /// <summary>
    /// The team must be owned before the window opens on it. Errors are read last, so that they
    /// cover the drawn frames as well.
    /// </summary>
    void Draw(string picture, string window, int frames, object data) => PictureTest.Run(() =>
    {
        World.Enter();
        using var screen = PictureTest.Open(World);
        Team();
        PopWindowManager.Instance.open(window, [data]);
        screen.Run(frames, PictureTest.FileOf(picture));
        Assert.Equal([], Errors);
    });

    [Theory]
    [InlineData("arena", BattleType.MIRROR, 50101, 40101, 30201, 20201)]
    [InlineData("tower", BattleType.INSTANCE_EXPLORE, 151_040, 121_040, 122_040, 125_040, 110_040)]
    public void A_team_is_lined_up(string name, BattleType type, params int[] enemies) => Draw($"lineup-{name}", WndNameDefine.BATTLE_PREPARE_WND, 60, Battle(type, enemies));

    [Fact]
    public void An_enemy_is_looked_at() => Draw("lineup-enemy", WndNameDefine.BATTLE_MONSTERINFO_WND, 60, new BattleMonsterInfoWndData(1, Battle(BattleType.MAIN_QUEST, 151_040, 122_040, 110_040).p_defenses));

    [Theory]
    [InlineData("cry", 20)]
    [InlineData("look", 45)]
    [InlineData("report", 90)]
    public void Something_new_is_explained(string name, int frames) => Draw($"news-{name}", WndNameDefine.BATTLE_MEET_MONSTER_FEATURE_WND, frames, new BattleMeetMonsterFeatureWndData([1002, 1005]));
}
