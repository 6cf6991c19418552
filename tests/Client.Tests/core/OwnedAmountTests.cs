using System.Text.RegularExpressions;
using Client.Tests.Items;
using Engine;
using static Shared.ResourceTypeDefine;

namespace Client.Tests.Core;

/// <summary>Tests that the amounts of the player's items and resources in open windows are always up to date.</summary>
public sealed partial class OwnedAmountTests : GameFixture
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
        public static void Show(UILabel label, int resource, long cost, string? text = null) => ShowPrice(label, resource, cost, text);
        public static void Need(UILabel label, int resource, long cost) => ShowNeededAmount(label, resource, cost);
    }

    [GeneratedRegex(@"\b(RED|NORMAL_RED|UnFinishConditionColor|UnFinishConditionHtmlColor|CONDITIONUNFINISH)\b")]
    private static partial Regex Red();

    /// <summary>
    /// The shared price label updates its colour whenever the player's gold changes. If a window set the colour itself, it would be wrong after such
    /// a change.
    /// </summary>
    [Fact]
    public void Only_the_shared_price_label_colours_prices()
    {
        // Files that may set the colour of a text themselves. Their texts are not prices, but conditions, results, losses or limits.
        string[] known =
        [
            "battle/prepare/BattlePrepareWnd.Enemy.cs", "battle/result/BattleAssistantTargetWnd.cs", "meta/task/TaskCell.cs", "modes/adventure/AdventureAssistantCell.cs",
            "modes/dispatch/SallyCell.cs", "modes/dispatch/SallyInfoWnd.Team.cs", "modes/dispatch/SallyWnd.cs",
            "modes/eventdungeon/FlexibleLogCells.cs", "modes/exploration/sites/ExploreFavorCells.cs", "ui/items/PriceLabel.cs",
            "player/item/tips/ItemTips.Sources.cs", "social/mail/SendMailWnd.cs", "social/territory/war/GuildResultTitleCell.cs",
            "ui/colour/ColorDefine.cs", "ui/flyword/FlyAttrWord.cs", "ui/helpers/UIUtils.Texts.cs", "ui/widget/QorIconButton.cs",
            "world/building/windows/BuildingInfoAttrCell.cs", "world/building/windows/BuildingLevelUpInfoWnd.cs",
            "world/building/windows/BuildingRemoveWnd.cs", "world/city/editor/window/BuildingEditorConstructCell.cs", "world/head/BaseCreatureHeadUI.cs",
        ];
        var red = SourceTree.GameCode().Where(static file => file.Text.Split('\n').Any(static line => !line.Contains("ZombieStage") && Red().IsMatch(line)))
            .Select(static file => file.Name).Except(known).Order();
        Assert.True(!red.Any(), $"use ShowPrice or ShowNeed for prices; if these files colour other texts, add them to \"known\": {string.Join(' ', red)}");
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
        var own = label.Color = ColorDefine.NORMAL_ORANGE;
        Shop.Show(label, GOLD, 10);
        Assert.Equal(("10", own), (label.Text, label.Color));
        ReceiveGold(9);
        Assert.Equal(("10", ColorDefine.UnFinishConditionColor), (label.Text, label.Color));

        // Makes the red label flash. During the flash, the player gets the missing gold. Afterwards, the label and a copy that was made during the
        // flash must both have the normal colour.
        UIUtils.setUILableUnConditionFlash(label);
        World.Run(3);
        ReceiveGold(10);
        var copy = window.Clone().Get<UILabel>()!;
        RunSeconds(5);
        Assert.Equal(own, label.Color);

        Shop.Show(label, Tonic, 2, "two");
        Shop.Need(copy, Tonic, 2);
        Assert.Equal(("two", "0/2", ColorDefine.UnFinishConditionColor, ColorDefine.UnFinishConditionColor), (label.Text, copy.Text, label.Color, copy.Color));
        Bag.Add(Tonic, 2);
        ReceiveGold(0);
        Assert.Equal(("two", "2/2", own, own), (label.Text, copy.Text, label.Color, copy.Color));
    }
}
