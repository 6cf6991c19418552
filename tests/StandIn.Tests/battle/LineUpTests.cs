using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

public sealed class LineUpTests() : ClientFixture(Interface.Build)
{
    [Fact]
    public void Team_arranged_by_dragging_fights_the_battle()
    {
        SpinUntil(() => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");
        SampleBattle.Offer(Servers.Host);
        SpinUntil(() => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.BATTLE_PREPARE_WND), "the team selection did not open");
        var window = PopWindowManager.Instance.getWndByname(WndNameDefine.BATTLE_PREPARE_WND)!.Node;
        SpinUntil(() => Heroes().Length == 3, "the team's three heroes did not appear");
        var before = Heroes();
        var hand = new Hand(World);
        hand.Drag(MiddleOf(0), MiddleOf(2));
        Assert.Equal([before[2], before[1], before[0]], Heroes());
        // The second click must not start a second battle.
        var challenge = Hand.Middle(window.Find("rightbottom/challengeBtn")!);
        for (var i = 0; i < 2; i++) hand.Click(challenge);
        SpinUntil(static () => BattleManager.Instance.IsInbattleScene, "no battle begins");
        Assert.Equal([before[2], before[1], before[0]], BattleManager.Instance.p_data.p_attack[0].members.OrderBy(static member => member.location).Select(static member => member.hero_info.objectid));
        Assert.Equal([], Errors);

        long[] Heroes() =>
            [.. Places().Select(static cell => ((BaseHeroSelectShowCellData)cell.GetData()!).p_herodata?.p_heroid ?? 0).Where(static hero => hero != 0)];
        BattlePrepareCell[] Places() => [.. window.GetAll<BattlePrepareCell>().OrderBy(static cell => cell.GetDataId())];
        System.Numerics.Vector2 MiddleOf(int index) => Hand.Middle(Places()[index].Node.Find("chooseBtn")!);
    }
}
