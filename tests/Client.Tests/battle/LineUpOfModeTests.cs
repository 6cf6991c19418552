using System.Numerics;
using Client.Tests.Assets;
using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Battle;

/// <summary>Tests how a game mode can change the window in which the player chooses a team for its battles.</summary>
public sealed class LineUpOfModeTests : WindowFixture
{
    const int Rowan = 50101, Aldous = 50201, Juniper = 40101, Linnet = 30101;

    readonly Outbox outbox = new();

    public override void Dispose()
    {
        outbox.Dispose();
        base.Dispose();
    }

    /// <summary>A mode that does not let hero 1 take part. Hero 3 was in the last team, but is too tired to fight.</summary>
    sealed class TiredMode : BattleMode
    {
        public string CallLog = "";

        public override int? Price => 7;
        public override List<BattleheroStatusVo> Heroes => [.. base.Heroes.Where(static hero => hero.p_heroid > 1)];
        public override IEnumerable<long> LastTeam => [3, 2, 1];

        public override bool CanGo(BattleheroStatusVo hero, bool isTapped)
        {
            if (isTapped) CallLog += $" asked {hero.p_heroid}";
            return hero.p_heroid != 3;
        }

        public override void RememberTeam(battle_location[] team) => CallLog += $" took {string.Join(',', team.Select(static member => member.heroid))}";

        public override void Back(Action close)
        {
            CallLog += " back";
            close();
        }
    }

    [Fact]
    public void Mode_determines_heroes_and_price_of_the_lineup_and_where_it_returns()
    {
        Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, Rowan, 9), Heroes.Heroes.Of(2, Aldous, 8), Heroes.Heroes.Of(3, Juniper, 7), Heroes.Heroes.Of(4, Linnet, 6));
        var mode = new TiredMode();
        BattleManager.Instance.SetMode(BattleType.GUILD_TERRITORY, mode);
        BattleManager.Instance.recv_battle_before_info_s2c(new((byte)BattleType.GUILD_TERRITORY, 1, [new battle_feature(101_010, 7, 9, 600, [], 0, 0)], [], 0, 0));
        Settle();
        Settle();
        var window = (BattlePrepareWnd)Windows.getWndByname(WndNameDefine.BATTLE_PREPARE_WND)!;
        var cells = window.Node.GetAll<BaseHeroWithStateChooseCell>().ToDictionary(static cell => (long)cell.GetDataId()!);
        Assert.Equal([2, 3, 4], cells.Keys.Order());
        Assert.Equal("7", window.Node.Child("rightbottom/challengeBtn/cost/costLb").Get<UILabel>()!.Text);
        Hand.Click(cells[3].Node.FindDescendant("choosebtn")!);
        Hand.Click(window.Node.Child("rightbottom/challengeBtn"));
        // Hero 4 must replace hero 3, who is too tired to fight.
        Assert.Equal((" asked 3 took 2,4", 2), (mode.CallLog, window.GetHadChooseHeroNums()));
        Assert.StartsWith("battle_start", outbox.Read());
        window.OnClickBackClose();
        Settle();
        Assert.Equal((" asked 3 took 2,4 back", false), (mode.CallLog, Windows.isHaveOpenWnd()));
        Assert.Equal([], Errors);
    }

    sealed class RoadMode : BattleMode
    {
        public override bool StartsByItself => true;
        public override IEnumerable<long> LastTeam => [2, 1];
    }

    /// <summary>
    /// During an exploration, the same team fights again and again, so the next battle starts automatically after a countdown. A touch, a wounded
    /// hero, a dialog or a dangerous enemy prevents this.
    /// </summary>
    [Theory]
    [InlineData("nothing")]
    [InlineData("touch")]
    [InlineData("wound")]
    [InlineData("window")]
    [InlineData("danger")]
    public void Unchanged_team_starts_after_a_countdown_unless_something_stops_it(string what)
    {
        Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, Rowan, 9, hp: what == "wound" ? 4 : 5), Heroes.Heroes.Of(2, Aldous, 8), Heroes.Heroes.Of(3, Juniper, 7));
        BattleManager.Instance.SetMode(BattleType.GUILD_TERRITORY, new RoadMode());
        var stage = what == "danger" ? battle_outpost_proto.Instance._table.First(static row => DangerousFights.Waits(row.Number)).Number : 1;
        BattleManager.Instance.recv_battle_before_info_s2c(new((byte)BattleType.GUILD_TERRITORY, stage, [new battle_feature(101_010, 7, 9, 600, [], 0, 0)], [], 0, 0));
        Settle();
        if (what == "touch") Hand.Click(new Vector2(0, 300));
        if (what == "window") DialogManager.Instance.showDialog("Look!", null, null);
        RunSeconds(4);
        Assert.Equal(what == "nothing", outbox.Read().StartsWith("battle_start", StringComparison.Ordinal));
        Assert.Equal([], Errors);
    }

    /// <summary>
    /// After a battle, the mode's window opens while the game is still on the battlefield. The window for choosing the next team covers it. The back
    /// button must lead to the mode's window, not to the city.
    /// </summary>
    [Theory]
    [InlineData(BattleType.INSTANCE_EXPLORE, WndNameDefine.ADVENTURE_WND)]
    [InlineData(BattleType.EXPEDITION, WndNameDefine.EXPEDITION_ENTERSECTION_WND)]
    [InlineData(BattleType.MIRROR, WndNameDefine.MIRROR_WND)]
    public void Back_from_the_next_lineup_returns_to_the_modes_window(BattleType type, string below)
    {
        SceneManager.Instance.p_mapType = SceneDefine.SceneMapType.BATTLE;
        Windows.open(below, OpensAttribute.For(below));
        Settle();
        BattleManager.Instance.OpenBattlePrepareWnd(new((byte)type, 1, [new battle_feature(101_010, 7, 9, 600, [], 0, 0)], [], 0, 0));
        Settle();
        Settle();
        Windows.getWndByname(WndNameDefine.BATTLE_PREPARE_WND)!.OnClickBackClose();
        Settle();
        Assert.Equal((true, false, false), (Windows.IsFullyOpen(below), Windows.isOpen(WndNameDefine.BATTLE_PREPARE_WND), SceneManager.Instance.P_IsInMainCity));
    }
}
