using Client.Tests.Platform;
using Pictures;

namespace Client.Tests.Shop;

/// <summary>Screenshots of gold packs, which only some editions sell for money.</summary>
public sealed class GoldPictures : EditionFixture
{
    const int PackId = 2;

    [Theory(Explicit = true)]
    [InlineData("gold-bought-short", WndNameDefine.PAYCHARGE_WND, 84L, 366L)]
    [InlineData("gold-short-of-much", WndNameDefine.PAYCHARGE_WND, 1_284_000L, 98_765_432L)]
    [InlineData("gold-list", WndNameDefine.COMMON_CHARGE_WND, true)]
    [InlineData("gold-came", WndNameDefine.CHARGE_SUC_WND, PackId)]
    [InlineData("gold-counter", WndNameDefine.MALL_WND, OPENMALLTYPE.CHARGE)]
    [InlineData("gold-packs", WndNameDefine.MALL_WND, OPENMALLTYPE.GIFT)]
    public void Screenshot_of_gold_offers(string name, string window, params object[] arguments) => PictureTest.Run(() =>
    {
        World.Enter();
        CreateEdition("Marl");
        ChargeManager.Instance.recv_charge_first_state_s2c(new((byte)ChargeDefine.FirstChargeState.HADGETFIRSTCHARGE));
        MainCharManager.Instance.getMainCharData().init(AttrKeyDefine.ATTR_SELF_GOLD, 1284);
        MainCharManager.Instance.getMainCharData().init(AttrKeyDefine.ATTR_SELF_PAY_GOLD, 84);
        using var screen = PictureTest.Open(World);
        Windows.open(window, arguments);
        screen.Run(30, null);
        ChargeManager.Instance.recv_charge_recharge_wnd_s2c(new([1, 2, 3, 4, 5, 6, 7, 8]));
        screen.Run(40, PictureTest.FileOf(name));
        Assert.Equal([], Errors);
    });
}
