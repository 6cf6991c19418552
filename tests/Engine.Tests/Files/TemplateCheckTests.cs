namespace Engine.Tests;

public class TemplateCheckTests
{
    [Fact]
    public void Every_fault_names_its_file_and_path()
    {
        var library = new TemplateLibrary();
        library.ReadText("""
            UI/Shop/ShopWnd
             titleLb
             side/closeBtn
             list/{a,b}:node
             list/a +Probe(target=b)
            UI/Shop/Odd
             icon =x speed=3
            stats x
            """, "shop.ui");
        // Reading a second file must not report the errors of the first one again.
        library.ReadText("UI/Shop/Sound\n icon", "sound.ui");

        Assert.Equal(
        [
            "NoTemplate: \"NoTemplate\" must match exactly one template; set its path with [Template(\"path\")]",
            "shop.ui:1: ShopWnd.Cells: no UILabel on the node \"a\" of \"list/*\"",
            "shop.ui:1: ShopWnd.Close: no node \"closeBtn\"; it is at \"side/closeBtn\"",
            "shop.ui:1: ShopWnd.Title: no UISprite on the node \"titleLb\", which has UILabel",
            "shop.ui:5:16: target: no node \"b\"",
            "shop.ui:7:10: icon has no value \"speed\".",
            "shop.ui:8:1: lines that start with \"stats\" are never read",
        ], TemplateCheck.Run(library, typeof(ShopWnd).Assembly).Select(f => f.Split(" Known")[0]).Order(StringComparer.Ordinal));
    }
}

public class ShopWnd : Component
{
    [Node("titleLb")] public UISprite Title = null!;
    [Node("closeBtn")] public UIButton Close = null!;
    [Node("list/*")] public UILabel[] Cells = [];
    [Node("hot")] public Node? Hot;
}

public class NoTemplate : Component
{
    [Node("any")] public Node Any = null!;
}
