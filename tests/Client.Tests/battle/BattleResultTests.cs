using System.Numerics;
using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;
using Pictures;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

public sealed class BattleResultTests : ContentFixture
{
    static readonly int[] team = [50101, 50201, 40101, 30101];

    static readonly Vector2 emptyPosition = new(0, -230);

    readonly Hand hand;

    public BattleResultTests() => hand = new Hand(World);

    static PopWindowManager Windows => PopWindowManager.Instance;

    [Opens(WndNameDefine.BATTLE_RESULT_WND)]
    static object?[] Victory() => [CreateResult(BattleManager.WON, BattleType.MAIN_QUEST, new rw(7, 1200, 0), new rw(1002, 3, 0), new rw(3101, 1, 0))];

    [Opens(WndNameDefine.BATTLE_RETRY_WND)]
    static object?[] Retry() => [new BattleReTryWndData(BattleType.EXPLORE, 1)];

    /// <summary>Returns the result of a battle in which the first hero is unhurt, the next two are wounded and the last has fallen.</summary>
    static BattleResultData CreateResult(int result, BattleType type, params rw[] rewards) => new(type,
        new battle_result((byte)result, [.. team.Select(static (_, i) => new battle_result_hero_info(i + 1, i == 3 ? 0 : 1200 - 400 * i, 1200, []))], rewards), Hero(50101), false);

    static BaseData Hero(int proto)
    {
        var hero = BaseData.OfHero(proto, 30);
        hero.init(ATTR_CLOTH_DISPLAYID, servant_hero_proto.Instance.Find($"{proto}")!.resId);
        return hero;
    }

    static void OwnTeam() =>
        Heroes.Heroes.SetOwned([.. team.Select(static (proto, i) => Heroes.Heroes.Of(i + 1, proto, 12 * i + 5, more: [(ATTR_SELF_ABNORMALS, i == 0 ? Ailments(1, 2, 3, 4) : [])]))]);

    static Pair<byte>[] Ailments(params byte[] kinds) => [.. kinds.Select(static kind => new Pair<byte> { first = kind, second = 1 })];

    Node Open(BattleResultData data, int frames)
    {
        OwnTeam();
        Windows.open(WndNameDefine.BATTLE_RESULT_WND, [data]);
        World.Run(frames);
        return Windows.getWndByname(WndNameDefine.BATTLE_RESULT_WND)!.Node;
    }

    /// <summary>
    /// A victory earns three stars. Each fallen hero costs one of them, but the last star always remains. In duels, and in battles whose enemy only
    /// has to be wounded, fallen heroes cost nothing.
    /// </summary>
    [Theory]
    [InlineData(BattleType.EXPLORE, 0, false, "***")]
    [InlineData(BattleType.EXPLORE, 1, false, "**.")]
    [InlineData(BattleType.EXPLORE, 4, false, "*..")]
    [InlineData(BattleType.EXPLORE, 4, true, "***")]
    [InlineData(BattleType.MIRROR, 2, false, "***")]
    public void Fallen_heroes_cost_stars(BattleType type, int fallen, bool stands, string stars)
    {
        var heroes = team.Select((_, i) => new battle_result_hero_info(i + 1, i < fallen ? 0 : 900, 1200, []));
        var result = Open(new BattleResultData(type, new battle_result(BattleManager.WON, [.. heroes], []), Hero(50101), false) { IsEnemyAlive = stands }, 18);
        var banner = result.Child("firstnode").Children.Single().Child("ActionNode");
        Assert.Equal(stars, string.Concat(new[] { "a", "b", "c" }.Select(star => banner.Child(star).Get<UISprite>()!.SpriteName == "star_on" ? '*' : '.')));
    }

    [Theory]
    [InlineData(BattleManager.WON, "cheer cheer weary")]
    [InlineData(0, "")]
    public void Victory_shows_the_team_behind_the_leading_hero(int result, string poses)
    {
        var first = Hero(team[0]);
        first.init(ATTR_ID, 1L);
        var window = Open(CreateResult(result, BattleType.MAIN_QUEST) with { p_laseroundherodata = first }, 120);
        var others = window.Child("secondnode/leftheroinfo/team").Children.Where(static other => other.Active);
        Assert.Equal(poses, string.Join(' ', others.Select(static other => other.Get<UISprite>()!.SpriteName.Split('_')[0])));
    }

    [Theory]
    [InlineData(19, 0, "Essence raises their levels")]
    [InlineData(20, 0, "A breakthrough raises their limit")]
    [InlineData(80, 6, "Max. level")]
    public void Defeated_team_gets_advice_for_its_level(int level, int breakthroughs, string advice)
    {
        Heroes.Heroes.SetOwned([.. team.Select((proto, i) => Heroes.Heroes.Of(i + 1, proto, level, breakthroughs))]);
        Windows.open(WndNameDefine.BATTLE_RESULT_WND, [CreateResult(0, BattleType.EXPLORE)]);
        World.Run(18);
        Assert.Equal(advice, Windows.getWndByname(WndNameDefine.BATTLE_RESULT_WND)!.Node.Child("secondnode/resultinfo/adviceinfo/a/desLb").Get<UILabel>()!.Text);
    }

    /// <summary>Heroes in a paused exploration cannot fight in town. In the arena, copies of them fight.</summary>
    [Theory]
    [InlineData(BattleType.ZOMBIE_TIDE, 4, "Your best heroes are still exploring")]
    [InlineData(BattleType.ZOMBIE_TIDE, 1, "Shoot first")]
    [InlineData(BattleType.EXPLORE, 4, "Shoot first")]
    [InlineData(BattleType.MIRROR, 4, "Shoot first")]
    public void Defeat_reminds_the_player_of_stronger_heroes_who_are_exploring(BattleType type, long exploring, string advice)
    {
        ExploreManager.Instance.recv_explore_init_s2c(new explore_init_s2c([], 1, [], [new battle_hero_status(exploring, 2, new display_hero(), [])], [], 0));
        var result = Open(CreateResult(BattleManager.LOST, type) with { Advice = "Shoot first" }, 18);
        Assert.Equal(advice, result.Child("secondnode/resultinfo/adviceinfo/c/desLb").Get<UILabel>()!.Text);
    }

    [Fact]
    public void Rewards_appear_one_by_one_and_ailments_have_a_tip()
    {
        var result = Open(CreateResult(BattleManager.WON, BattleType.MAIN_QUEST, new rw(7, 1200, 0), new rw(1002, 3, 0)), 120);
        Assert.Equal(["7 1200", "1002 3"], result.GetAll<BattleResultRewardCell>().Select(static cell => (ItemVo)cell.GetData()!)
            .Select(static item => $"{item.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO)} {item.getValueInt32(ItemAttrKey.ITEM_ATTR_COUNT)}"));
        var ailing = result.GetAll<BattleResultHeroCell>()[0].Node.Child("EffectNode");
        Assert.True(ailing.Child("Label").Active);
        hand.Click(ailing.Child("1"));
        World.Run(5);
        Assert.True(TipsManager.Instance.GetIsHadTip());
    }

    [Fact]
    public void Result_window_cannot_be_left_before_all_rewards_are_shown()
    {
        var result = Open(CreateResult(BattleManager.WON, BattleType.MAIN_QUEST, new rw(7, 1200, 0), new rw(1002, 3, 0), new rw(3101, 1, 0)), 18);
        var window = result.Get<BattleResultWnd>()!;
        for (var frame = 0; frame < 200 && result.GetAll<BattleResultRewardCell>().Count == 0; frame++) World.Step();
        hand.Click(emptyPosition);
        Assert.Equal(3, result.GetAll<BattleResultRewardCell>().Count);
        hand.Click(emptyPosition);
        World.Run(60);
        Assert.False(window.IsDestory);
        hand.Click(emptyPosition);
        World.Run(60);
        Assert.True(window.IsDestory);
    }

    [Theory]
    [InlineData(false, "Victory")]
    [InlineData(true, "Well struck")]
    public void Title_does_not_claim_victory_over_a_surviving_boss(bool isStanding, string title)
    {
        var result = Open(CreateResult(BattleManager.WON, BattleType.ZOMBIEBOSS) with { IsEnemyAlive = isStanding }, 120);
        Assert.Equal(title, result.FindDescendant("ActionNode")!.Child("titleLb").Get<UILabel>()!.Text);
    }

    [Theory]
    [InlineData(BattleType.MAIN_QUEST, "Health after the fight", true, false)]
    [InlineData(BattleType.GUILD_MYSTRAY, "Health after the fight", true, true)]
    [InlineData(BattleType.MIRROR, "Teams", false, false)]
    public void Result_shows_the_heroes_health_only_after_fights_against_monsters(BattleType type, string title, bool isShown, bool isForgotten)
    {
        var result = Open(CreateResult(BattleManager.LOST, type), 120);
        Assert.Equal(title, result.Child("secondnode/resultinfo/heroinfo/titleLb").Get<UILabel>()!.Text);
        Assert.Equal(isForgotten, result.Child("secondnode/resultinfo/heroinfo/wholeLb").Active);
        var cells = result.GetAll<BattleResultHeroCell>();
        Assert.Equal(4, cells.Count);
        Assert.All(cells, cell => Assert.Equal(isShown, cell.Node.Child("hpform").Active));
    }

    sealed class Mode(Action<BattleReturn> home) : BattleMode
    {
        public override void Leave(BattleReturn result) => home(result);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Story_continues_after_the_result_banner_or_when_the_screen_is_cleared(bool isCleared)
    {
        var session = BattleManager.Instance;
        var left = new List<BattleReturn>();
        session.SetMode(BattleType.PLOAT, new Mode(left.Add));
        (session.p_battleType, session.p_statu) = (BattleType.PLOAT, BattleManager.BattleMgrStatu.ENDSHOW);
        var battle = BattleFixture.Data([BattleFixture.Hero(1)], [BattleFixture.Monster(1)]);
        session.p_BattleCore = new BattleCore(battle, BattleType.PLOAT);
        session.p_BattleCore.prepareBattle(battle.p_attack[0], battle.p_defense[0], battle.p_random_key);
        session.showResultWnd();
        World.Run(3);
        Assert.Empty(left);
        if (isCleared) Windows.hideAll();
        else World.Run(60);
        Assert.True(Assert.Single(left).IsFinished);
        Assert.Empty(Errors);
        Assert.Empty(Windows.OpenWindowNames);
    }

    /// <summary>The advice to take more heroes along only helps players who have another hero.</summary>
    /// <param name="owned">The kinds of heroes that the player owns. The first two fight.</param>
    /// <param name="fallen">The number of heroes at the end of the list who fell in an earlier battle.</param>
    [Theory]
    [InlineData(new[] { 50101, 50201, 40101 }, 0, true)]
    [InlineData(new[] { 50101, 50201, 40101 }, 1, false)]
    [InlineData(new[] { 50101, 50201, 50201 }, 0, false)]
    [InlineData(new[] { 50101, 50201 }, 0, false)]
    public void Small_teams_are_only_told_to_grow_if_there_are_more_heroes(int[] owned, int fallen, bool isTold)
    {
        Heroes.Heroes.SetOwned([.. owned.Select((proto, i) => Heroes.Heroes.Of(i + 1, proto, hp: i < owned.Length - fallen ? 10 : 0))]);
        var battle = BattleFixture.Data([BattleFixture.Hero(1, (ATTR_PROTOID, owned[0])), BattleFixture.Hero(2, (ATTR_PROTOID, owned[1]))], [BattleFixture.Monster(1)]);
        BattleManager.Instance.p_BattleCore = new BattleCore(battle, BattleType.EXPLORE);
        BattleManager.Instance.p_BattleCore.prepareBattle(battle.p_attack[0], battle.p_defense[0], battle.p_random_key);
        Windows.open(WndNameDefine.BATTLE_RETRY_WND, Retry());
        World.Run(3);
        var text = Windows.getWndByname(WndNameDefine.BATTLE_RETRY_WND)!.Node.Child("actionnode/shownode/contentnode/desLb").Get<UILabel>()!.Text;
        Assert.Equal(isTold, text.Contains("Take more heroes along next time."));
    }

    [Fact(Explicit = true)]
    public void Screenshot_of_battle_results() => PictureTest.Run(() =>
    {
        World.Enter();
        using var window = PictureTest.Open(World);
        OwnTeam();
        GameTemplates.Shared.Create("UI/Login/LoginBg", UIManager.Instance.mainUILayer);
        Show("won", WndNameDefine.BATTLE_RESULT_WND, Victory());
        Show("lost", WndNameDefine.BATTLE_RESULT_WND, [CreateResult(BattleManager.LOST, BattleType.MAIN_QUEST)]);
        Show("again", WndNameDefine.BATTLE_RETRY_WND, Retry());

        void Show(string name, string wnd, object?[] data)
        {
            Windows.open(wnd, data);
            window.Run(18, PictureTest.FileOf($"end-{name}-sign"));
            window.Run(100, PictureTest.FileOf($"end-{name}"));
            Windows.hideAll();
            window.Run(20);
        }
    });
}
