/*
 * Draws hero tiles and the windows for the hero list, recycling, growth, specialities and the
 * handbook to picture files. The tile test places its cells by hand on a layer, using Find and
 * Make. The others are explicit: they first fill the managers through AddHeroes, AddItems or
 * server messages and then call Draw, which opens the window, performs an optional action and
 * writes the picture. The data has to be in place before Draw, as the windows read it when they
 * open.
 */
using System.Numerics;
using Client.Tests.Windows;
using Engine;
using Pictures;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Heroes;

public sealed class HeroPictures : ContentFixture
{
    static Template Find(string name) => GameTemplates.Shared.Find("UI/" + name)!;

    /// <summary>
    /// The cell comes back without data. Callers set its options first and call SetData last.
    /// </summary>
    static T Make<T>(Node layer, string name, float x, float y) where T : QorBaseCell, new()
    {
        var node = Find(name).Create(layer);
        node.LocalPosition = new Vector3(x, y, 0);
        return node.Add<T>();
    }

    [Fact]
    public void Screenshot_of_every_hero_tile() => PictureTest.Run(() =>
    {
        World.Enter();
        using var window = PictureTest.Open(World);
        // Six kinds of wound with the value 1 each, all given to the second hero.
        var wounds = Enumerable.Range(1, 6).Select(kind => new Pair<byte> { first = (byte)kind, second = 1 }).ToArray();
        // The three heroes cover nearly full health, 15 percent (1200 of 8000) and no health at
        // all.
        var heroes = Heroes.SetOwned(Heroes.Of(1, 50101, 80, 6, hp: 8240, hpMax: 9000), Heroes.Of(2, 40101, 41, awakenings: 2, hp: 1200, hpMax: 8000, more: (ATTR_SELF_ABNORMALS, wounds)),
            Heroes.Of(3, 30101, 7, hp: 0));
        // Hero 1 is under treatment with 4000 seconds left. The entry has to exist before the
        // cells receive their data.
        TreatManager.Instance.getAllData().Add(new TreatVo(new cure_room { building_id = 5, index = 1, heroid = 1, left_sec = 4000 }));
        var layer = Find("Base/BaseWndBgNode").Create(UIManager.Instance.wndLayer);
        var (select, card) = (Find(PathManager.BASE_HEROSELET_PATH), Find(PathManager.BASE_HERO_HALF_CELL_PATH));
        // Each hero fills one column per group of tiles, and the offsets keep the groups apart.
        for (var i = 0; i < heroes.Count; i++)
        {
            Make<BaseHeroCell>(layer, PathManager.BASE_HERO_CELL_PATH, -590 + i * 120, 300).SetData(heroes[i]);
            Make<BaseHeroHpCell>(layer, PathManager.BASE_HERO_HPCELL_PATH, -210 + i * 120, 300).SetData(heroes[i]);
            var choice = Make<BaseHeroChooseCell>(layer, PathManager.BASE_HERO_CHOOSE_CELL_PATH, 170 + i * 130, 300);
            // The columns differ on purpose: the first hero counts as chosen, the second as
            // selected and without its health, and the third shows the plain state. The functions
            // are set before SetData, so that they are there when the cell first needs them.
            choice.p_showbreakNum = i == 1;
            choice.p_isneedshowhp = i != 1;
            choice.p_getIsChooseFunc = hero => i == 0;
            choice.p_ItemIsSelect = hero => i == 1;
            choice.SetHeroCellGo(Find(PathManager.BASE_HERO_CELL_PATH));
            choice.SetData(heroes[i]);
            var state = Make<BaseHeroWithStateChooseCell>(layer, PathManager.BASE_HERO_CHOOSE_WITH_STATE_CELL_PATH, 600, 290 - i * 160);
            state.SetHeroCellGo(Find(PathManager.BASE_HERO_HPCELL_PATH), BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType.ExploreBattle, HeroCellOpenType.NORMAL);
            state.SetData(new BattleheroStatusVo(heroes[i]));
            // This card stays empty for now. The loop below finds it by its missing data and gives
            // it its final position.
            Make<BaseHeroHalfCell>(layer, PathManager.BASE_HERO_HALF_CELL_PATH, -560 + i * 100, -10).Node.LocalScale = new Vector3(0.9f);
            var slot = Make<BaseHeroSelectShowCell>(layer, PathManager.BASE_HERO_SELECTSHOW_PATH, 30 + i * 215, 10);
            slot.SetHeroHalfCellGo(select, card);
            var data = new BaseHeroSelectShowCellData(i);
            data.AddHeroData(new BattleheroStatusVo(heroes[i]));
            slot.SetData(data);
        }
        // The slots above hold cards of the same type, but those already have data. The filter
        // leaves the three empty ones.
        var cards = layer.GetAll<BaseHeroHalfCell>().Where(cell => cell.GetData() is null).ToArray();
        for (var i = 0; i < 3; i++)
        {
            cards[i].Node.LocalPosition = new Vector3(-550 + i * 200, 10, 0);
            cards[i].SetData(heroes[i]);
            // The first card keeps its look without a type text; the others show the types 1 and
            // 2.
            if (i > 0) cards[i].textType((HeroGetType)i);
        }
        for (var i = 0; i < 3; i++)
        {
            var role = Make<BaseRoleCell>(layer, PathManager.BASE_ROLE_CELL_PATH, -590 + i * 120, -290);
            var player = new BaseData();
            // Takes the portraits from rows 0, 3 and 6 and the frames from rows 0, 1 and 2, so the
            // tables need at least that many rows.
            player.init(ATTR_ICON, int.Parse(head_portrait_proto.Instance._table[i * 3].id));
            player.init(ATTR_ICON_FRAME, int.Parse(frame_proto.Instance._table[i].id));
            role.SetData(player);
            var special = Make<BaseSpecialCell>(layer, PathManager.BASE_SPECIA_CELL_PATH, -210 + i * 120, -290);
            // The second argument is the level, so the three specialities appear at levels 0, 1
            // and 2.
            special.SetData(SkillManager.Instance.createSkillData(servant_hero_proto.Instance.Find("50101")!.specialids[i], i, null)!);
        }
        window.Run(40, PictureTest.FileOf("hero-cells"));
    });

    /// <summary>
    /// Limits AddHeroes to 400 heroes, as Take returns no more than there are.
    /// </summary>
    static readonly int[] indexes = [.. Enumerable.Range(0, 400)];

    /// <summary>Adds heroes of many different types.</summary>
    static void AddHeroes(int count)
    {
        var kinds = servant_hero_proto.Instance._table.Where(row => row.Isopen != 0).Select(row => row.Number).ToArray();
        // The heroes get weaker along the list: the first has level 80 and 6 breakthroughs, the
        // seventh has level 74 and none, and from the 80th on the level stays at 1. Hero 2 is
        // locked, hero 3 is new and hero 4 has no health. Every fifth hero is a candidate for
        // awakenings: the tenth has 1, the fifteenth 2 and the twentieth 3, but the fifth has 0.
        Heroes.SetOwned([.. indexes.Take(count).Select(i => Heroes.Of(i + 1, kinds[i * 7 % kinds.Length], Math.Max(1, 80 - i), breaks: Math.Max(0, 6 - i),
            awakenings: i % 5 == 4 ? i % 4 : 0, hp: i == 3 ? 0 : 10,
            more: [(ATTR_IS_NEW, (byte)(i == 2 ? 1 : 0)), (ATTR_IS_LOCKED, (byte)(i == 1 ? 1 : 0)), (ATTR_FIGHTFORCE, 48210L - i * 100), (ATTR_HPMAX, 18420L),
                (ATTR_DEFENSE, 3260), (ATTR_ATTACK, 2140)]))]);
    }

    static void AddItems(params (int Proto, int Count)[] items)
    {
        // Both ids rise with the position, so the items of one call are distinct. The numbering
        // starts again with each call, so a test should add its items in a single one.
        foreach (var (i, item) in items.Index()) ItemManager.Instance.recv_add_item_s2c(new add_item_s2c(Items.ItemManagerTests.Item(i + 1, item.Proto, item.Count, 4001 + i)));
    }

    void Draw(string name, string window, object?[]? list, Action? then = null) => PictureTest.Run(() =>
    {
        World.Enter();
        using var screen = PictureTest.Open(World);
        PopWindowManager.Instance.open(window, list);
        // Gives the window time to build its cells before the action looks for them; the second
        // run lets the effect of the action appear.
        screen.Run(60);
        then?.Invoke();
        screen.Run(30, PictureTest.FileOf(name));
    });

    /// <summary>
    /// Looks up the open window at each use, so it works inside the action of Draw but not before.
    /// </summary>
    static HeroListWnd List => (HeroListWnd)PopWindowManager.Instance.getWndByname("HeroListWnd")!;

    [Theory(Explicit = true)]
    [InlineData("few", 12)]
    [InlineData("none", 0)]
    [InlineData("most", 300)]
    public void Screenshot_of_the_hero_list(string name, int count)
    {
        AddHeroes(count);
        Draw($"hero-list-{name}", "HeroListWnd", null);
    }

    [Fact(Explicit = true)]
    public void Screenshot_of_hero_recycling()
    {
        AddHeroes(30);
        Draw("hero-recycling", "HeroListWnd", null, () =>
        {
            List.setChooseTab(2);
            // The cells of the new tab need some time to appear before two of them can be clicked.
            World.Run(10);
            // Calls the handler directly, so this selection does not depend on where the cells lie
            // on the screen.
            foreach (var cell in List.Node.GetAll<HeroListCell>().Where(cell => cell.Node.ActiveInHierarchy).Take(2)) cell.p_clickHandler!(cell);
        });
    }

    [Fact(Explicit = true)]
    public void Screenshot_of_hero_shards()
    {
        AddHeroes(3);
        // Takes up to eight items of type 4 in rising amounts: 20, 35, 50 and so on up to 125.
        var shards = item_proto.Instance._table.Where(row => row.type == 4).Take(8).Select((row, i) => (row.Number, 20 + i * 15)).ToArray();
        AddItems(shards);
        Draw("hero-shards", "HeroListWnd", null, () => List.setChooseTab(1));
    }

    [Fact(Explicit = true)]
    public void Screenshot_of_batch_recycling()
    {
        AddHeroes(300);
        Draw("hero-kinds", "HeroBatchDecWnd", [HeroListManager.Instance.getAllHeroData()]);
    }

    [Theory(Explicit = true)]
    [InlineData("level", OpenHeroUpType.BREAK, 30, 0)]
    [InlineData("break", OpenHeroUpType.BREAK, 20, 0)]
    [InlineData("full", OpenHeroUpType.BREAK, 80, 6)]
    [InlineData("awaken", OpenHeroUpType.AWAKE, 30, 2)]
    [InlineData("special", OpenHeroUpType.UPDATESPECIAL, 30, 2)]
    [InlineData("none", OpenHeroUpType.BREAK, 0, 0)]
    public void Screenshot_of_hero_growth(string name, OpenHeroUpType mode, int level, int breaks)
    {
        // Level 0 stands for a player without heroes.
        AddHeroes(level == 0 ? 0 : 40);
        if (level > 0)
        {
            // AddHeroes made hero 1 with level 80 and 6 breakthroughs, so both values are set back
            // here to suit the case.
            Heroes.Change(1, ATTR_LEVEL, (short)level);
            // At level 30 the breakthroughs are 2 whatever the row says, so the 0 in the row
            // "level" has no effect.
            Heroes.Change(1, ATTR_BREAK_TIMES, (byte)(level == 30 ? 2 : breaks));
            var row = HeroUtil.Row(HeroListManager.Instance.getHeroDataById(1)!)!;
            // Teaches hero 1 its first speciality at level 2, so that the growth window has one to
            // show.
            SkillManager.Instance.recv_skill_init_s2c(new skill_init_s2c([new hero_skill(1, [new magic_skill(row.specialids[0], 2, [])])]));
        }
        AddItems((600001, 3), (600002, 2), (600003, 12));
        // Without heroes the window gets the mode alone.
        Draw($"hero-growth-{name}", "HeroUpLevelWnd", level == 0 ? [mode] : [mode, HeroListManager.Instance.getHeroDataById(1)]);
    }

    [Theory(Explicit = true)]
    [InlineData(OpenBreakType.OpenBreakSuc)]
    [InlineData(OpenBreakType.OpenWeakSuc)]
    public void Screenshot_of_a_successful_hero_upgrade(OpenBreakType type)
    {
        AddHeroes(12);
        // The list holds what the upgrade added: 155 attack and 1330 fight force.
        Draw($"hero-success-{(int)type}", "HeroUpSucWnd", [1L, type, new[] { new kvobject { key = ATTR_ATTACK, value = 155 }, new kvobject { key = ATTR_FIGHTFORCE, value = 1330L } }]);
    }

    [Fact(Explicit = true)]
    public void Screenshot_of_the_speciality_choice()
    {
        AddHeroes(3);
        var row = HeroUtil.Row(HeroListManager.Instance.getHeroDataById(1)!)!;
        // One of the three offered specialities is learned, so the picture shows both learned and
        // unlearned cards.
        SkillManager.Instance.recv_skill_init_s2c(new skill_init_s2c([new hero_skill(1, [new magic_skill(row.specialids[0], 2, [])])]));
        Draw("hero-speciality", "ChoseSpecialWnd", [1L, row.specialids.Take(3).ToArray()]);
    }

    [Fact(Explicit = true)]
    public void Screenshot_of_a_speciality_tip()
    {
        AddHeroes(3);
        var row = HeroUtil.Row(HeroListManager.Instance.getHeroDataById(1)!)!;
        HeroUpManager.Instance.recv_hero_enhance_init_s2c(new hero_enhance_init_s2c(1, 1, [row.specialids[0]]));
        // The window is already open at this point, without arguments; this call supplies the
        // speciality to describe.
        Draw("hero-speciality-tip", "SpecialTipsWnd", null, () =>
            TipsManager.Instance.DirectOpenSpecialTips(SkillManager.Instance.createSkillData(row.specialids[0], 1, null)!, row.Number, default, true, 0, 0));
    }

    [Theory(Explicit = true)]
    [InlineData("few", 7)]
    [InlineData("none", 0)]
    public void Screenshot_of_the_copy_selection(string name, int count)
    {
        // All heroes are of one type. The first, with level 12 and one awakening, plays the hero
        // to improve, and the rest are fresh copies. A count of 0 gives an empty list.
        var heroes = Heroes.SetOwned([.. indexes.Take(count).Select(i => Heroes.Of(i + 1, 50101, i == 0 ? 12 : 1, awakenings: i == 0 ? 1 : 0))]);
        AddItems((600002, 2), (600003, 12));
        // One hero is selected from the start while two are wanted, so the picture shows an
        // unfinished choice.
        Draw($"hero-copies-{name}", "ChoseHeroWnd", [heroes, heroes.Take(1).ToList(), 2, 0, 600003]);
    }

    [Theory(Explicit = true)]
    [InlineData(0)]
    [InlineData(1)]
    public void Screenshot_of_the_handbook(int tab)
    {
        // Leaves out heroes whose id is divisible by 3 and robots with an odd id, so that
        // collected and missing entries appear side by side.
        GuideListManager.Instance.recv_collection_init_s2c(new collection_init_s2c([.. servant_hero_proto.Instance._table.Select(row => row.Number).Where(id => id % 3 != 0)],
            [.. robot_proto.Instance._table.Select(row => row.Number).Where(id => id % 2 == 0)]));
        Draw($"handbook-{tab}", "GuideListWnd", null, () => ((GuideListWnd)PopWindowManager.Instance.getWndByname("GuideListWnd")!).setChooseTab(tab));
    }
}
