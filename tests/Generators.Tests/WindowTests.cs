using Generators.Tests.Declarations;

namespace Generators.Tests;

public class WindowTests
{
    [Fact]
    public void Declaration_line_gives_a_window_its_name_templates_and_traits()
    {
        const string text = """
            +Frame UI/Base/Frame UI/Base/Cell
            trait full WNDS_FULL # covers the screen
            trait tapaway WNDS_CLOSE
            UI/Shop
             SHOP_WND ShopWnd =Shop +Frame full shop.mp3
             BUY_WND BuyWnd
            -
             TIP Tip full
            """;
        var game = Compiled.Load("", [new WindowGenerator()], ("a/windows.txt", text));
        var names = game.GetType("Client.WndNameDefine")!;
        object Value(string field) => names.GetField(field)!.GetValue(null)!;
        Assert.Equal("ShopWnd", Value("SHOP_WND"));
        Assert.Equal(["ShopWnd", "Tip"], (string[])Value("WNDS_FULL"));
        Assert.Equal([], (string[])Value("WNDS_CLOSE"));
        Assert.Equal(new Dictionary<string, string> { ["ShopWnd"] = "shop.mp3" }, Value("WndBgSound"));
        var templates = (Dictionary<string, string[]>)game.GetType("Client.WindowTable")!.GetField("Templates")!.GetValue(null)!;
        Assert.Equal(["ShopWnd", "BuyWnd"], templates.Keys);
        Assert.Equal(["UI/Shop/Shop.prefab", "UI/Base/Frame.prefab", "UI/Base/Cell.prefab"], templates["ShopWnd"]);
    }

    [Theory]
    [InlineData("UI\n A_WND A +None", "WND003 2:10")]
    [InlineData("UI\n A_WND A\n B_WND A", "WND002 3:8")]
    [InlineData("UI\n A_WND", "WND001 2:2")]
    [InlineData(" A_WND A", "WND001 1:2")]
    [InlineData("trait full", "WND004 1:1")]
    public void Invalid_lines_are_errors_at_their_location(string text, string errors) =>
        Assert.Equal(errors, Generated.From(new WindowGenerator(), ("a/windows.txt", text)).Errors());
}
