using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>A control that can be clicked.</summary>
/// <param name="Window">The name of its window. Empty on the main screen and in town.</param>
/// <param name="Name">A unique name that stays the same on the next visit.</param>
/// <param name="Kind">A name that is the same for all cells of a list.</param>
sealed record Button(Node Node, string Window, string Name, string Kind)
{
    /// <param name="building">The type of the building whose buttons are shown.</param>
    static Button Of(Node node, int building)
    {
        var owner = WindowOf(node);
        var window = owner?.MyWndname ?? "";
        if (node.GetInParents<BuildingUI>() is not null) return new Button(node, "", $" building {building}/{node.Name}", $" building {building}/{node.Name}");
        var (path, kind) = (new List<string>(), new List<string>());
        for (var each = node; each is not null && each != owner?.Node; each = each.Parent)
        {
            var cell = each.Components.OfType<QorBaseCell>().FirstOrDefault();
            path.Add(cell is null ? $"{each.Name}{IndexSuffix(each)}" : $"{cell.GetType().Name}[{cell.GetDataId() ?? IndexSuffix(each)}]");
            kind.Add(cell is null ? each.Name : cell.GetType().Name);
        }
        path.Reverse();
        kind.Reverse();
        return new Button(node, window, $"{window} {string.Join('/', path)}", $"{window} {string.Join('/', kind)}");
    }

    /// <summary>Returns the window of a node. Parts of windows can be windows themselves, but have no name.</summary>
    static BaseWnd? WindowOf(Node node)
    {
        var window = node.GetInParents<BaseWnd>();
        while (window is { MyWndname: "" } && window.Node.Parent?.GetInParents<BaseWnd>() is { } outer) window = outer;
        return window;
    }

    /// <summary>The node's index among its siblings of the same name. Empty for the first of them.</summary>
    static string IndexSuffix(Node node) =>
        node.Parent?.Children.Where(other => other.Name == node.Name).TakeWhile(other => other != node).Count() is > 0 and var index ? $"#{index}" : "";

    public static IEnumerable<Button> FindAll(World world, int building) => UIManager.Instance.uiRoot!.GetAll<HitBox>()
        .Where(static box => box.Enabled && box.Node.ActiveInHierarchy && HandlesClicks(box.Node)).Select(static box => box.Node).Where(node => RandomClicker.CanClick(world, node))
            .Select(node => Of(node, building)).Where(static button => button.Node.Name != BackgroundOf(button.Window));

    /// <summary>The name of a window's background. It receives clicks outside the window to close it, and is not a button.</summary>
    static string BackgroundOf(string window) => $"{window}box";

    static bool HandlesClicks(Node node) =>
        node.Get<UIInput>() is null && (node.Get<TouchHandlers>() is { Click: not null } || node.Get<UIButton>() is not null);
}
