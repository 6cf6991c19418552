using Client;

namespace StandIn.Tests;

/// <summary>Buys in the shops of the game modes, as a player does.</summary>
public sealed class ModeShopTests : HeroWindowFixture
{
    static readonly MallType[] shops = [MallType.Group, MallType.HONOR, MallType.Guild, MallType.Expedition, MallType.FoodShop];

    [Fact]
    public void Sold_out_goods_are_restocked_when_the_limit_starts_again()
    {
        Change(static role =>
        {
            new SampleGuild().Prepare(role);
            foreach (var shop in shops) role.Give(MallManager.Instance.getMallType(shop), 5000);
        });
        Global.httpClietnMgr.ForceHeartBeat();
        foreach (var shop in shops)
        {
            var window = Open(WndNameDefine.COMMON_SHOP_WND, shop);
            MallCell Cell(int id) => window.GetAll<MallCell>().First(cell => id.Equals(cell.GetDataId()));
            bool IsSoldOut(int id) => Cell(id).Node.Child("bg/CanotBuyNode").Active;
            var goods = window.GetAll<MallCell>().Select(static cell => (MallVo)cell.GetData()!).First(static goods => goods is { p_limitcount: > 1, p_isLock: false });
            // Buys one first, since the server announces the first purchase of the day in a different message.
            foreach (var button in (string[])["bg/BuyBtn", "bg/BuyNumNode/maxSp"])
            {
                Assert.False(IsSoldOut(goods.p_id), $"{shop}");
                Tap(Cell(goods.p_id).Node, "bg");
                Tap(WndNameDefine.MALLINFO_WND, button);
                if (Windows.isOpen(WndNameDefine.MALLINFO_WND)) Tap(WndNameDefine.MALLINFO_WND, "bg/BuyBtn");
                CloseRewardWindow();
            }
            Assert.True(IsSoldOut(goods.p_id), $"{shop}");
            AdvanceClock(TimeSpan.FromDays(shop == MallType.HONOR ? 7 : 1), () => !IsSoldOut(goods.p_id));
        }
        Assert.Equal([], Errors);
    }
}
