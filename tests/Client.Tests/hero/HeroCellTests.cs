using Client.Tests.Windows;
using Engine;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Heroes;

public sealed class HeroCellTests : WindowFixture
{
    const int Ember = 50101, Violet = 40101, Azure = 30101;

    static Template Find(string name) => GameTemplates.Shared.Find("UI/" + name)!;

    static T CreateCell<T>(string name) where T : QorBaseCell, new() => Find(name).Create(UIManager.Instance.wndLayer).Add<T>();

    static string Text(QorBaseCell cell, string path) => cell.Node.Find(path)!.Get<UILabel>()!.Text;

    static string Sprite(QorBaseCell cell, string path) => cell.Node.Find(path)!.Get<UISprite>()!.SpriteName;

    static int CountActive(QorBaseCell cell, string path) => cell.Node.Find(path)!.Children.Count(node => node.Active);

    [Fact]
    public void Hero_tile_follows_changes_of_its_own_hero_only()
    {
        var heroes = Heroes.SetOwned(Heroes.Of(1, Azure, 12, awakenings: 2), Heroes.Of(2, Ember, 30));
        var cell = CreateCell<BaseHeroCell>(PathManager.BASE_HERO_CELL_PATH);
        BaseData? chosen = null;
        cell.OnChooseCellFunc = hero => chosen = hero;
        cell.SetData(heroes[0]);
        Assert.Equal(("12", 3, "touxiangkuang_sanxing"), (Text(cell, "node/bottom/levelLb"), CountActive(cell, "node/bottom/starnode"), Sprite(cell, "node/herobgSp")));
        Heroes.Change(1, ATTR_LEVEL, (short)13);
        Assert.Equal("13", Text(cell, "node/bottom/levelLb"));

        cell.SetData(heroes[1]);
        Heroes.Change(1, ATTR_LEVEL, (short)14);
        Assert.Equal(("30", 5), (Text(cell, "node/bottom/levelLb"), CountActive(cell, "node/bottom/starnode")));
        World.Step();
        Hand.Click(cell.Node.Find("node/herobgSp")!);
        Assert.Same(heroes[1], chosen);

        cell.p_Opentype = HeroCellOpenType.WEAK;
        cell.setButtomState(false);
        Assert.True(cell.Node.Find("node/bottom")!.Active);
        cell.SetData(heroes[0]);
        Assert.False(cell.Node.Find("node/bottom")!.Active);
        Assert.Equal(["juexing_chenggong", "juexing_chenggong", "juexing_weichenggong", "juexing_weichenggong"],
            Enumerable.Range(0, 4).Select(i => Sprite(cell, $"node/bottom/Weaknode/{i}")));
    }

    [Theory]
    [InlineData(20201, "touxiangkuang_erxing")]
    [InlineData(Azure, "touxiangkuang_sanxing")]
    public void Hero_tile_colour_shows_the_stars(int proto, string frame)
    {
        var cell = CreateCell<BaseHeroCell>(PathManager.BASE_HERO_CELL_PATH);
        cell.SetData(Heroes.SetOwned(Heroes.Of(1, proto))[0]);
        Assert.Equal(frame, Sprite(cell, "node/herobgSp"));
    }

    [Fact]
    public void Hero_tile_created_while_hidden_can_be_clicked_once_visible()
    {
        var parent = new Node("place", UIManager.Instance.wndLayer, active: false);
        var (tile, portrait) = (Find(PathManager.BASE_HERO_CELL_PATH).Create(parent).Add<BaseHeroCell>(), Find(PathManager.BASE_ROLE_CELL_PATH).Create(parent).Add<BaseRoleCell>());
        portrait.Node.LocalPosition = new(200, 0, 0);
        List<BaseData> touched = [];
        tile.OnChooseCellFunc = portrait.OnChooseCellCall = touched.Add;
        var hero = Heroes.SetOwned(Heroes.Of(1, Ember))[0];
        tile.SetData(hero);
        portrait.SetData(hero);
        parent.Active = true;
        World.Step();
        Hand.Click(tile.Node.Child("node/herobgSp"));
        Hand.Click(portrait.Node.Child("iconbgsp"));
        Assert.Equal([hero, hero], touched);
        Heroes.Change(1, ATTR_LEVEL, (short)13);
        Assert.Equal("13", Text(tile, "node/bottom/levelLb"));
    }

    [Theory]
    [InlineData(0, "0/1", false)]
    [InlineData(2, "0/2", false)]
    [InlineData(4, "", true)]
    public void Selection_tile_counts_copies_until_the_last_awakening(int awakenings, string progress, bool isLast)
    {
        var cell = CreateCell<BaseHeroChooseCell>(PathManager.BASE_HERO_CHOOSE_CELL_PATH);
        cell.p_showbreakNum = true;
        // The hero may be set before the tile's template has loaded.
        cell.SetData(Heroes.SetOwned(Heroes.Of(1, Ember, awakenings: awakenings))[0]);
        Assert.False(cell.getIsReady());
        cell.SetHeroCellGo(Find(PathManager.BASE_HERO_CELL_PATH));
        Assert.Equal(isLast, cell.Node.Find("heropos/WeakNumform/MaxNode")!.Active);
        if (!isLast) Assert.Equal(progress, Text(cell, "heropos/WeakNumform/WeakNode/barLb"));
    }

    [Fact]
    public void Hero_card_shows_the_last_breakthrough_and_resets_with_another_hero()
    {
        var heroes = Heroes.SetOwned(Heroes.Of(1, Violet, 80, breaks: 6), Heroes.Of(2, Violet, 3));
        var card = CreateCell<BaseHeroHalfCell>(PathManager.BASE_HERO_HALF_CELL_PATH);
        card.SetData(heroes[0]);
        var ground = card.Node.Find("bg/fulleffect")!;
        Assert.Equal((true, 4), (ground.Active, CountActive(card, "bg/normalCon/Startnode")));
        Assert.EndsWith("renwukapai_zi_full.mat", ground.Get<SelfLoadTexTure>()!.LoadedPath);
        card.SetData(heroes[1]);
        Assert.False(ground.Active);

        card.textType(HeroGetType.NotOpen);
        Assert.EndsWith("renwukapai_hui.mat", card.Node.Find("bg")!.Get<SelfLoadTexTure>()!.LoadedPath);
        Assert.Equal("zhiye_weikaiqi", Sprite(card, "bg/normalCon/attrtypeSp"));
        card.textType(HeroGetType.Awarded);
        Assert.EndsWith("renwukapai_zi.mat", card.Node.Find("bg")!.Get<SelfLoadTexTure>()!.LoadedPath);
        Assert.Equal(Color.White, card.Node.Find("bg/normalCon/roleTexture")!.Get<UITexture>()!.Color);
    }

    [Fact]
    public void Hero_card_never_shows_the_previous_heros_picture()
    {
        var heroes = Heroes.SetOwned(Heroes.Of(1, Violet), Heroes.Of(2, Ember));
        var card = CreateCell<BaseHeroHalfCell>(PathManager.BASE_HERO_HALF_CELL_PATH);
        var picture = card.Node.Find("bg/normalCon/roleTexture")!.Get<UITexture>()!;
        foreach (var hero in heroes)
        {
            picture.Source = "somebody else";
            card.SetData(hero);
            Assert.Null(picture.Source);
        }
    }

    [Fact]
    public void Overdue_treatment_is_queried_once_per_second()
    {
        var hero = Heroes.SetOwned(Heroes.Of(1, Ember))[0];
        NetWorkManager.Instance.SetHttpServer("127.0.0.1", "9");
        var rooms = TreatManager.Instance.getAllData();
        rooms.Add(new TreatVo(new cure_room { building_id = 5, index = 1, heroid = 1, left_sec = 0 }));
        var cell = CreateCell<BaseHeroSelectCell>(PathManager.BASE_HEROSELET_PATH);
        cell.setheroCellGo(Find(PathManager.BASE_HERO_HALF_CELL_PATH));
        cell.ShowTreatState(true);
        cell.SetData(hero);
        Assert.Equal(1, CountRequests(() => RunSeconds(0.9)));
        // The request above gets no response. While the client waits for the response, the cell can add only one more request to the queue.
        Assert.Equal(1, CountRequests(() => RunSeconds(5)));
        Assert.Equal("00:00:00", Text(cell, "statenode/TreatNode/TimeNode/TimeLb"));

        rooms.Clear();
        RunSeconds(1.1);
        Assert.True(cell.Node.Find("statenode/NormalNode")!.Active);
        Assert.Equal(0, CountRequests(() => RunSeconds(2)));
    }

    [Fact]
    public void More_than_four_ailments_are_indicated_by_a_sign()
    {
        var wounds = Enumerable.Range(1, 6).Select(kind => new Pair<byte> { first = (byte)kind, second = 1 }).ToArray();
        var cell = CreateCell<BaseHeroSelectCell>(PathManager.BASE_HEROSELET_PATH);
        cell.setheroCellGo(Find(PathManager.BASE_HERO_HALF_CELL_PATH));
        cell.SetData(Heroes.SetOwned(Heroes.Of(1, Ember, more: (ATTR_SELF_ABNORMALS, wounds)))[0]);
        Assert.Equal(5, CountActive(cell, "statenode/NormalNode/EffectNode"));
        cell.SetData(Heroes.SetOwned(Heroes.Of(2, Ember))[0]);
        Assert.False(cell.Node.Find("statenode/NormalNode/EffectNode")!.Active);
    }

    [Fact]
    public void Team_slot_is_free_locked_or_taken()
    {
        var cell = CreateCell<BaseHeroSelectShowCell>(PathManager.BASE_HERO_SELECTSHOW_PATH);
        cell.p_getIsLocked = position => position == 2;
        var touched = 0;
        cell.p_choosecallFunc = _ => touched++;
        cell.SetHeroHalfCellGo(Find(PathManager.BASE_HEROSELET_PATH), Find(PathManager.BASE_HERO_HALF_CELL_PATH));
        var free = new BaseHeroSelectShowCellData(1);
        foreach (var slot in (BaseHeroSelectShowCellData[])[new(2), free])
        {
            cell.SetData(slot);
            World.Step();
            Hand.Click(cell.Node.Find("chooseBtn")!);
        }
        Assert.Equal(1, touched);
        free.AddHeroData(new BattleheroStatusVo(Heroes.SetOwned(Heroes.Of(1, Ember, hp: 0))[0]));
        cell.AddHeroData(true, null);
        Assert.Equal((true, false, true), (cell.Node.Find("chooseBtn/heronode")!.Active, cell.Node.Find("chooseBtn/emptynode")!.Active, cell.Node.Find("chooseBtn/heronode/herostatunode")!.Active));
    }

    [Fact]
    public void Selector_keeps_its_hero_while_listed_and_then_selects_the_first_available()
    {
        var heroes = Heroes.SetOwned([.. Enumerable.Range(1, 40).Select(id => Heroes.Of(id, Ember, id))]);
        List<BaseData> picked = [];
        var node = Find(PathManager.BASE_HERO_CHOOSE_NODE_PATH).Create(UIManager.Instance.wndLayer).Add<BaseChooseHeroNode>();
        node.SetData(new BaseChooseHeroNodeData { p_herodatas = heroes, p_ischosefirst = true, p_OnChooseHeroData = picked.Add }, OpenChooseHeroType.HeroUplevel, null);
        Settle();
        Assert.Equal([40L], picked.Select(Id));
        node.OnChooseHeroData(heroes.Find(hero => Id(hero) == 7));
        node.DelHeroList([.. heroes.Where(hero => Id(hero) > 20)]);
        Assert.Equal([40L, 7, 7], picked.Select(Id));
        node.DelHeroList([.. heroes.Where(hero => Id(hero) == 7)]);
        Assert.Equal(20, Id(picked[^1]));
        Settle();
        Assert.Single(node.Node.GetAll<BaseHeroChooseCell>(), cell => cell.Node.Find("heropos/chooseitemnode")!.Active);
        Assert.Empty(Errors);
    }

    static long Id(BaseData hero) => hero.getValueInt64(ATTR_ID);

    int CountRequests(Action run)
    {
        var before = Global.httpClietnMgr.genSn();
        run();
        return (int)(Global.httpClietnMgr.genSn() - before) - 1;
    }
}
