/*
 * Renders one shop window per test case to an image file. The steps before the switch are shared:
 * they enter the world, draw a background, set the balances and register two shops with the same
 * goods. The switch opens the window that belongs to the name, and the steps after it run the
 * screen, write the picture and check that no errors were logged.
 */
using Client.Tests.Windows;
using Pictures;

namespace Client.Tests.Shop;

public sealed class ShopPictures : ContentFixture
{
    static readonly int[] itemIds = [1002, 1011, 4011, 3101, 12003, 1003, 1021, 4012, 1022];

    /// <summary>
    /// Varies the goods by index so that one list shows many states. Index 1 has 6 items, a price
    /// of 150, an activity price of 60 that is switched on, limit type 1 and limit 8. Index 3 has 2
    /// bought and limit 2, but limit type 0.
    /// </summary>
    static MallVo[] Goods() => [.. itemIds.Select(static (item, i) => new MallVo(new mall_goods(i + 1, i == 3 ? 2 : 1, 4000), new mall_protoItem
    {
        id = $"{i + 1}", protoId = item, itemNum = 5 * i + 1, priceType = ResourceTypeDefine.GUILD_SCORE, price = 90 + 60 * i, activityPrice = 60,
        isActivityGood = i == 1 ? 1 : 0, limitType = i % 3, limitNum = i % 2 == 0 ? 0 : i == 3 ? 2 : 8,
    }))];

    /// <summary>
    /// Explicit keeps these cases out of a normal run; they start only on request.
    /// </summary>
    [Theory(Explicit = true)]
    [InlineData("shop-tokens")]
    [InlineData("shop-buy")]
    [InlineData("shop-use")]
    [InlineData("shop-short")]
    [InlineData("shop-counter")]
    public void Screenshot_of_shop_windows(string name) => PictureTest.Run(() =>
    {
        World.Enter();
        using var screen = PictureTest.Open(World);
        GameTemplates.Shared.Create("UI/Login/LoginBg", UIManager.Instance.mainUILayer);
        MainCharManager.Instance.getMainCharData().init(AttrKeyDefine.ATTR_SELF_GOLD, 1284);
        MainCharManager.Instance.getMainCharData().init(ResourceTypeDefine.getTabType(ResourceTypeDefine.GUILD_SCORE), 1860);
        MallManager.Instance.RegisterShop(MallType.Guild, ResourceTypeDefine.GUILD_SCORE, 0, Goods);
        MallManager.Instance.RegisterShop(MallType.Mall, ResourceTypeDefine.GOLD, 0, Goods);
        var windows = PopWindowManager.Instance;
        switch (name)
        {
            case "shop-tokens": windows.open(WndNameDefine.COMMON_SHOP_WND, [MallType.Guild]); break;
            case "shop-buy": windows.open(WndNameDefine.MALLINFO_WND, [new MallInfoData(1002, 5, ResourceTypeDefine.GOLD, 8, static _ => { }, "", "", 90, MallInfoType.Mall, "")]); break;
            case "shop-use": windows.open(WndNameDefine.MALLINFO_WND, [new MallInfoData(4011, 1, 0, 7, static _ => { }, "", "", 0, MallInfoType.UseItem, "")]); break;
            case "shop-short": windows.open(WndNameDefine.NORMALCHARGE_WND, [84L, 66L]); break;
            // Takes "shop-counter", and also a name without a case of its own. The panel is
            // created directly in the window layer, without the mall window around it.
            default:
                GameTemplates.Shared.Create("UI/Mall/MallPanel", UIManager.Instance.wndLayer).Add<MallPanel>().setData([MallType.Mall]);
                break;
        }
        screen.Run(60, PictureTest.FileOf(name));
        Assert.Equal([], Errors);
    });
}
