using System.Numerics;
using Engine;
using Pictures;

namespace Client.Tests.Widgets;

public class DropMenuTests : WidgetFixture
{
    static readonly string[] orders = ["By level", "By rarity", "By power", "By time"];

    WoxDropMenu Make(bool hasOrder = true, Node? parent = null)
    {
        var menu = GameTemplates.Shared.Create("UI/Base/DropDownMenu", parent).Add<WoxDropMenu>();
        menu.p_chooseIndexFunc = (index, ascending) => Events.Add($"{index} {ascending}");
        if (hasOrder) menu.p_orderFunc = ascending => Events.Add($"order {ascending}");
        menu.InitUI(orders, new Vector3(100, 200, 0));
        return menu;
    }

    static Node Choice(WoxDropMenu menu, int index) => menu.Node.Child("Sort/bgsp/menupos").Children[index + 1];

    [Fact]
    public void Menu_remembers_the_choice_and_the_sort_order()
    {
        var menu = Make();
        menu.SetData(DropMenuType.ITEMWND_LIST, DropMenuManager.Instance.getDropIndex(DropMenuType.ITEMWND_LIST));
        var sort = menu.Node.Child("Sort");
        Assert.Equal(new Vector3(100, 200, 0), sort.Position);
        Hand.Click(menu.Node.Child("Sort/orderbtn"));
        Hand.Click(sort);
        Hand.Click(Choice(menu, 2));
        Assert.Equal(["0 True", "order False", "click.mp3", "2 True"], Events);
        Events.Remove("click.mp3");
        Assert.Equal("By power", menu.Node.Child("Sort/Label").Get<UILabel>()!.Text);
        Assert.Equal(2, DropMenuManager.Instance.getDropIndex(DropMenuType.ITEMWND_LIST));
        Assert.Equal(-3 * 44, Choice(menu, 3).LocalPosition.Y);

        Hand.Click(sort);
        Assert.True(menu.Node.Child("Sort/bgsp").Active);
        Hand.Click(new Vector2(-500, -300));
        Assert.False(menu.Node.Child("Sort/bgsp").Active);
        Assert.Equal(3, Events.Count);

        // The saved index may come from a longer menu, and is too large for this one.
        menu.SetData(DropMenuType.ITEMWND_LIST, 9);
        Assert.Equal("3 True", Events[^1]);
    }

    [Fact]
    public void Menu_has_no_arrow_without_a_sort_order() => Assert.False(Make(hasOrder: false).Node.Child("Sort/orderbtn").Active);

    [Fact]
    public void Screenshot_of_menus() => PictureTest.Draw("drop-menu", world =>
    {
        GameTemplates.Shared.Create("UI/Base/BaseWndBagMiddleNode").Child("shownode/titleLb").Get<UILabel>()!.Text = "Heroes";
        var closed = Make();
        closed.SetData(DropMenuType.CIRCUITLIST, 1);
        closed.Node.Child("Sort").Position = new Vector3(-250, 160, 0);
        var open = Make();
        open.SetData(DropMenuType.CIRCUITLIST, 1);
        new Hand(world).Click(open.Node.Child("Sort"));
    });
}
