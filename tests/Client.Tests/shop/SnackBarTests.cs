/*
 * Tests the food shop of the Snack Bar: the daily amount allowed at each level, the lock text of
 * goods that are not yet available, and the amount chooser in the food window. The rules are
 * called directly on table rows, while the chooser is used by hand through its opened window.
 */
using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Shop;

public sealed class SnackBarTests : WindowFixture
{
    const int Bandage = 1, Soup = 10, UnpricedFood = 99, FoodItemId = 6002;

    [Opens(WndNameDefine.SNACKINFO_WND)]
    static object?[] SnackArguments() => [ItemRow.Item(FoodItemId, 12)];

    /// <summary>
    /// Bandages start at level 1 with 3 a day and reach 5 at level 5; level 9 gives no more. Soup
    /// is locked with 0 until level 3. Food without price entries gives null, which is distinct
    /// from the 0 of a locked one.
    /// </summary>
    [Theory]
    [InlineData(1, Bandage, 3)]
    [InlineData(5, Bandage, 5)]
    [InlineData(9, Bandage, 5)]
    [InlineData(0, Bandage, 0)]
    [InlineData(2, Soup, 0)]
    [InlineData(3, Soup, 1)]
    [InlineData(1, UnpricedFood, null)]
    public void Snack_Bar_level_determines_the_available_amount(int level, int good, int? expected)
    {
        var row = good == UnpricedFood ? new snack_protoItem { id = "99", pricetimes = [] } : snack_proto.Instance.FindById(good)!;
        Assert.Equal(expected, SnackRules.DailyLimitAt(row, level));
    }

    /// <summary>While the bar is a ruin, all its goods are locked and show the level that unlocks them.</summary>
    [Fact]
    public void Ruined_bar_sells_nothing_and_explains_why()
    {
        var goods = MallManager.Instance.getAllMallData(MallType.FoodShop);
        Assert.All(goods, static good => Assert.True(good.p_isLock));
        Assert.Equal("From Snack Bar level 3", goods.Find(static good => good.p_id == Soup)!.p_LockStr);
    }

    [Fact]
    public void New_food_does_not_change_the_number_being_typed()
    {
        Windows.open(WndNameDefine.SNACKINFO_WND, SnackArguments());
        Settle();
        var chooser = Windows.getWndByname(WndNameDefine.SNACKINFO_WND)!.Node.Child("BuyNumNode").Get<CountChooser>()!;
        Hand.Click(chooser.Node.Child("bg"));
        Hand.Key(EditKey.SelectAll);
        Hand.Type("3");
        // Begins again with 13 pieces, as if one had been added to the 12, while the field is
        // still being edited. The typed 3 must survive.
        chooser.Begin(13, 13);
        Assert.Equal(3, chooser.Take());
    }
}
