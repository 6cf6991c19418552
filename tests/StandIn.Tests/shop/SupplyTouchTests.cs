/*
 * Checks in the client that stamina can be bought with exactly its price in gold, and not with one
 * less. The constructor waits for the main window; SetGold then changes the amount on the server
 * and waits for the client to learn of it, and Tap clicks through the windows.
 */
using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

public sealed class SupplyTouchTests : ClientFixture
{
    public SupplyTouchTests() : base(Interface.Build) =>
        SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");

    /// <summary>
    /// Null if the window or the path is missing, which Tap treats as not ready.
    /// </summary>
    static Node? FindIn(string window, string path) => PopWindowManager.Instance.getWndByname(window)?.Node.Find(path);

    void Tap(string window, string path)
    {
        // Waits for the end of loading too, not just for the node to become visible.
        SpinUntil(() => FindIn(window, path) is { ActiveInHierarchy: true } && !LoadingManager.Instance.ActiveTypes.Any(), $"{window} has no {path}");
        World.Run(30);
        // Searches again, because the window may have changed while the world ran.
        new Hand(World).Click(FindIn(window, path)!);
    }

    void SetGold(int gold)
    {
        Change(role => role[RoleKey.Gold] = gold);
        SpinUntil(() => MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_GOLD) == gold, "the client did not receive the new amount of gold");
    }

    [Fact]
    public void Supply_needs_its_full_price()
    {
        const string buy = "BuyPhysical/Cell1/BuyBtn";
        // Exactly the price of the first purchase.
        SetGold(60);
        BuyResonManager.Instance.OpenGetMoreWindow(ResourceTypeDefine.PHYSICAL);
        Tap(WndNameDefine.BUY_RESON_WND_NAME, buy);
        var won = Next<res_supply_buy_physical_success_s2c>(() => Tap(WndNameDefine.COMMON_DIALOG, "actionnode/shownode/Bottom/BtnOK"));
        Assert.Equal(60, won.add_physical);
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND), "nothing is shown");
        Assert.EndsWith("1", FindIn(WndNameDefine.BUY_RESON_WND_NAME, "BuyPhysical/Cell1/titleLb")!.Get<UILabel>()!.Text);
        PopWindowManager.Instance.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, false);
        // The second purchase of a day costs 60 as well, so 59 is one too few and must lead to the
        // window about missing gold.
        SetGold(59);
        Tap(WndNameDefine.BUY_RESON_WND_NAME, buy);
        SpinUntil(static () => PopWindowManager.Instance.isOpen(WndNameDefine.NORMALCHARGE_WND), "the window about the missing gold did not open");
        Assert.Equal([], Errors);
    }
}
