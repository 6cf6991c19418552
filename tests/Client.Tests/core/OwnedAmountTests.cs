using Client.Tests.Items;
using Engine;
using static Shared.ResourceTypeDefine;

namespace Client.Tests.Core;

/// <summary>Tests that the amounts of the player's items and resources in open windows are always up to date.</summary>
public sealed class OwnedAmountTests : GameFixture
{
    const int Tonic = ITEM_PROTO_ID_AMULETREFORMID;

    readonly Node window;

    public OwnedAmountTests()
    {
        window = new Node("window");
        LoadGameTables();
        MainCharManager.Instance.initBaseData(new o(1, [Gold(10)]));
    }

    sealed class Shop : WoxComponent
    {
        public int RefreshCount { get; private set; }

        public void Follow() => RefreshOnChange(() => RefreshCount++, Event.MALL_UPDATE);
    }

    static kvobject Gold(int amount) => new() { key = (uint)getTabType(GOLD), value = amount };

    void ReceiveGold(int gold)
    {
        MainCharManager.Instance.UpdateBaseData([Gold(gold)]);
        World.Step();
    }

    [Fact]
    public void Refresh_runs_once_per_frame_while_visible_and_ends_with_its_owner()
    {
        var shop = window.Add<Shop>();
        shop.Follow();
        Assert.Equal(1, shop.RefreshCount);
        Bag.Add(Tonic);
        MainCharManager.Instance.UpdateBaseData([Gold(4)]);
        Event.MALL_UPDATE.Publish();
        World.Run(3);
        Assert.Equal(2, shop.RefreshCount);

        window.Active = false;
        ReceiveGold(5);
        ReceiveGold(6);
        Assert.Equal(2, shop.RefreshCount);
        window.Active = true;
        World.Run(3);
        Assert.Equal(3, shop.RefreshCount);

        window.Destroy();
        World.Step();
        ReceiveGold(7);
        Assert.Equal(3, shop.RefreshCount);
    }

    [Fact]
    public void A_price_is_red_only_while_the_player_owns_less()
    {
        var label = window.Add<UILabel>();
        var color = label.Color = ColorDefine.NORMAL_ORANGE;
        var price = window.Add<PriceLabel>();
        price.Show(GOLD, 10);
        Assert.Equal(("10", color), (label.Text, label.Color));
        ReceiveGold(9);
        Assert.Equal(("10", ColorDefine.UnFinishConditionColor), (label.Text, label.Color));

        // Makes the red label flash. During the flash, the player gets the missing gold. Afterwards, the label and a copy that was made during the
        // flash must both have the normal colour.
        price.Flash();
        World.Run(3);
        ReceiveGold(10);
        var copy = window.Clone().Get<UILabel>()!;
        RunSeconds(5);
        Assert.Equal(color, label.Color);

        price.Show(Tonic, 2, "two");
        copy.Node.Get<PriceLabel>()!.ShowNeeded(Tonic, 2);
        Assert.Equal(("two", "0/2", ColorDefine.UnFinishConditionColor, ColorDefine.UnFinishConditionColor), (label.Text, copy.Text, label.Color, copy.Color));
        Bag.Add(Tonic, 2);
        ReceiveGold(0);
        Assert.Equal(("two", "2/2", color, color), (label.Text, copy.Text, label.Color, copy.Color));
    }
}
