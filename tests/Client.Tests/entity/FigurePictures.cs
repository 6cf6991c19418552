/*
 * Draws a whole battle scene with fighters, health bars and buff icons into a picture file. The
 * scene and the fighters come first, then the heads, then the buffs, with frames in between so
 * that each stage can load before the next uses it.
 */
using Engine;
using Pictures;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Entity;

public sealed class FigurePictures : FigureFixture
{
    [Fact]
    public void Screenshot_of_fighters() => PictureTest.Run(() =>
    {
        World.Enter();
        GamePerformance.Instance.setLevel(GamePerformance.HIGH_LEVEL, false);
        SceneManager.Instance.showScene(20001, _ => { }, _ => { }, true, true);
        World.Run(30);
        int[] heroes = [50101, 40201, 50201, 40101], monsters = [101, 104, 105, 107];
        // Health rises among the heroes (1500, 2600, 3700, 4800) and falls among the monsters
        // (5000 to 2300), so the bars differ.
        Stand([.. heroes.Select((id, i) => Hero(i + 1, (ATTR_CLOTH_DISPLAYID, id), (ATTR_PROTOID, id), (ATTR_HP, 1500 + 1100 * i)))],
            [.. monsters.Select((id, i) => Monster(i + 1, (ATTR_CLOTH_DISPLAYID, id), (ATTR_HP, 5000 - 900 * i)))]);
        Core.teamMembersForeach(member =>
        {
            member.p_creature!.createHead();
            member.p_creature.setTeamHeadShow(true);
        });
        World.Run(10);
        // Five buffs are one more than a row of icons can hold.
        int[] buffs = [101, 117, 114, 112, 120];
        foreach (var id in buffs) Figure(1).onBeAddBuff(FigureTests.Buff(Core.getCreatureById(1)!, id));
        foreach (var id in buffs[..2]) Figure(102).onBeAddBuff(FigureTests.Buff(Core.getCreatureById(102)!, id));
        CameraManager.Instance.startEffects(0);
        HeadManager.Instance.update();
        World.Run(4);
        using var window = PictureTest.Open(World);
        window.Run(2, PictureTest.FileOf("fighters"));
        Assert.Equal([], Errors);
    });
}
