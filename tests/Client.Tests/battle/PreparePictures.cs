using Client.Tests.Windows;
using Engine;
using Pictures;

namespace Client.Tests.Battle;

public sealed class PreparePictures : ContentFixture
{
    /// <summary>The ID of the simulated finger. It differs from the ID of the mouse, which the real window uses.</summary>
    const int Finger = 1;

    static void SetTeam() => Heroes.Heroes.SetOwned([.. ((int[])[50101, 50201, 40101, 40201, 40301, 30101, 30201, 30301, 20101, 20201])
        .Select(static (proto, i) => Heroes.Heroes.Of(i + 1, proto, 60 - 3 * i, hp: i is 3 or 9 ? 0 : 4000 - 300 * i, hpMax: 4000))]);

    /// <summary>Gives each hero only the original skills, without any learnt ones.</summary>
    static void Skills() => SkillManager.Instance.recv_skill_init_s2c(new skill_init_s2c([.. HeroListManager.Instance.getAllHeroData().Select(static hero =>
    {
        var first = 100 * hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID);
        return new hero_skill(hero.getValueInt64(AttrKeyDefine.ATTR_ID), [.. ((int[])[1, 2, 3, 10]).Select(skill => new magic_skill(first + skill, 1, []))]);
    })]));

    static BattlePrepareWndData Battle(BattleType type, params int[] enemies) => new(new battle_before_info_s2c((byte)type, 100_399,
        [.. enemies.Select(static row => new battle_feature(row, 7, 9, 3400, [.. creature_proto.Instance.Find($"{row}")?.passiveskills ?? []], row / 1000 == 0 ? 0 : 1000, 640))], [], 0, 0));

    void Draw(string picture, string window, int frames, object data) => PictureTest.Run(() =>
    {
        World.Enter();
        using var screen = PictureTest.Open(World);
        SetTeam();
        Skills();
        GiveItems();
        PopWindowManager.Instance.open(window, [data]);
        screen.Run(frames, PictureTest.FileOf(picture));
        Assert.Equal([], Errors);
    });

    static void GiveItems()
    {
        ItemManager.Instance.recv_add_item_s2c(new add_item_s2c(Items.ItemManagerTests.Item(7, 12003, 1, 9001)));
        AmuletManager.Instance.UpdateLastAmuletId(7);
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c([new(new building_base(5, 105, 70070, 1, 2, 0, 0, 0, [], 0, 0, [], 0, 0, 0, 0, 0, 0), [])], [], [], [], []));
    }

    [Theory]
    [InlineData("road", BattleType.EXPLORE, 154_040, 121_040)]
    [InlineData("arena", BattleType.MIRROR, 50101, 40101, 30201, 20201)]
    [InlineData("tower", BattleType.INSTANCE_EXPLORE, 151_040, 121_040, 122_040, 125_040, 110_040)]
    public void Screenshot_of_the_lineup(string name, BattleType type, params int[] enemies) => Draw($"lineup-{name}", WndNameDefine.BATTLE_PREPARE_WND, 60, Battle(type, enemies));

    [Theory]
    [InlineData(125)]
    [InlineData(131)]
    public void Screenshot_of_heroes_marked_against_a_dangerous_group(int leader)
    {
        const int level = 40;
        var row = 1000 * leader + level;
        Draw($"lineup-danger-{leader}", WndNameDefine.BATTLE_PREPARE_WND, 60, new BattlePrepareWndData(new battle_before_info_s2c((byte)BattleType.ZOMBIE_TIDE, WatchRows.StageOfGroup(row),
            [.. Enumerable.Repeat(new battle_feature(row, 7, 9, 3400, [.. creature_proto.Instance.Find($"{row}")!.passiveskills], 1000, 640), 4)], [], 0, 0)));
    }

    [Fact]
    public void Screenshot_of_enemy_information() => Draw("lineup-enemy", WndNameDefine.BATTLE_MONSTERINFO_WND, 60,
        new BattleMonsterInfoWndData(1, Battle(BattleType.MAIN_QUEST, 151_040, 122_040, 110_040).p_defenses));

    static readonly ILookup<int, int> modelsByTrait = (((int Nature, int Model)[])[(1002, 121), (1002, 151), (1005, 122)]).ToLookup(static each => each.Nature, static each => each.Model);

    [Theory]
    [InlineData("cry", 20)]
    [InlineData("look", 45)]
    [InlineData("report", 90)]
    public void Screenshot_of_new_monster_traits(string name, int frames) =>
        Draw($"news-{name}", WndNameDefine.BATTLE_MEET_MONSTER_FEATURE_WND, frames, new BattleMeetMonsterFeatureWndData([1002, 1005], modelsByTrait));

    [Fact]
    public void Screenshot_of_an_enemy_skill_tip() => PictureTest.Run(() =>
    {
        World.Enter();
        using var screen = PictureTest.Open(World);
        PopWindowManager.Instance.open(WndNameDefine.BATTLE_MONSTERINFO_WND, [new BattleMonsterInfoWndData(0, Battle(BattleType.MAIN_QUEST, 151_040).p_defenses)]);
        World.Run(60);
        new Hand(World).Click(PopWindowManager.Instance.getWndByname(WndNameDefine.BATTLE_MONSTERINFO_WND)!.Node.GetAll<BattleMonsterSkillCell>()
            .Last(static cell => cell.Node.Active).Node.Find("bgsp")!);
        screen.Run(30, PictureTest.FileOf("lineup-skill"));
    });

    [Fact]
    public void Screenshots_of_dragging_heroes_in_the_lineup()
    {
        Strip.Draw("lineup-drag", World, () =>
        {
            World.Enter();
            SetTeam();
            GiveItems();
            PopWindowManager.Instance.open(WndNameDefine.BATTLE_PREPARE_WND, [Battle(BattleType.MAIN_QUEST, 154_040, 121_040)]);
            World.Run(60);
            BattlePrepareCell[] slots = [.. UIManager.Instance.wndLayer!.GetAll<BattlePrepareCell>().OrderBy(static cell => cell.GetDataId())];
            var (from, to) = (Hand.Middle(slots[0].Node.Find("chooseBtn")!), Hand.Middle(slots[2].Node.Find("chooseBtn")!));
            var input = World.Ui.Input;
            var frame = 0;
            input.ReportPress(World.Ui.View.ToPixel(from), Finger);
            World.Draw += () =>
            {
                if (++frame < 8) input.ReportMove(World.Ui.View.ToPixel(System.Numerics.Vector2.Lerp(from, to, frame / 7f)), Finger);
                else if (frame == 8) input.ReportRelease(World.Ui.View.ToPixel(to), Finger);
            };
        }, every: 2, count: 9, columns: 3, scale: 0.4f);
    }
}
