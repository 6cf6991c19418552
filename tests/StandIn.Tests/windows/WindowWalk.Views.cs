using System.Text.RegularExpressions;
using Client;
using Engine;

namespace StandIn.Tests;

// The views of a window: how it looks when it opens, and what it shows after a click on one of its own buttons, such as a tab or a list row.
public abstract partial class WindowWalk
{
    /// <summary>The maximum number of similar buttons that count as tabs. More buttons than this are the rows of a long list.</summary>
    const int MaxTabs = 6;

    /// <summary>
    /// Methods that leave a window or change something. The test disables these methods while it switches between the views of a window.
    /// </summary>
    protected static readonly (Type Owner, string Method)[] blockedMethods =
    [
        (typeof(PopWindowManager), nameof(PopWindowManager.open)), (typeof(PopWindowManager), nameof(PopWindowManager.hide)),
        (typeof(PopWindowManager), nameof(PopWindowManager.hideAll)), (typeof(PopWindowManager), nameof(PopWindowManager.hideAllWithOutUIWnd)),
        (typeof(LoadingManager), nameof(LoadingManager.ShowLoading)), (typeof(NetWorkManager), nameof(NetWorkManager.SendMsg)),
        (typeof(GameStart), nameof(GameStart.restartGame)), (typeof(GameStart), nameof(GameStart.exit)),
        (typeof(SceneManager), nameof(SceneManager.showScene)), (typeof(SceneManager), nameof(SceneManager.showSceneNoTable)),
    ];

    /// <param name="Button">The name of the button that opens the view. Empty for the view that the window shows first.</param>
    protected readonly record struct View(string Window, string Button = "")
    {
        public override string ToString() => Button.Length == 0 ? Window : $"{Window} after {Button[(Button.IndexOf(' ') + 1)..]}";
    }

    /// <summary>Returns the window as it opens, and then its other views.</summary>
    protected IEnumerable<View> ViewsOf(string name)
    {
        yield return new View(name);
        if (Open(name) is not { } window) yield break;
        HashSet<string> known = [LayoutOf(window)];
        foreach (var button in TabsOf(name))
        {
            // The previous click may have left the window with nothing to show. In this case, the window does not open again.
            if (Find(name, button) is null && Open(name) is null) yield break;
            if (!SwitchView(name, button) || Windows.getWndByname(name) is not { } turned || !known.Add(LayoutOf(turned))) continue;
            yield return new View(name, button);
            if (Open(name) is null) yield break;
        }
    }

    protected BaseWnd? Open(View view) => Open(view.Window) is { } window && (view.Button.Length == 0 || SwitchView(view.Window, view.Button)) ? window : null;

    IEnumerable<Button> ButtonsOf(string window) => Button.FindAll(World, building: 0).Where(button => button.Window == window);

    /// <summary>Buttons that open no other view: close buttons, and menus that cover everything until something is selected.</summary>
    static readonly string[] nonViewButtons = ["close", "/BaseWndTitleNode/", "/DropDownMenu/"];

    /// <summary>The buttons that may open another view. Of a long list, only the first and the last row.</summary>
    protected string[] TabsOf(string window) =>
    [
        .. ButtonsOf(window).Where(static button => !Array.Exists(nonViewButtons, other => button.Kind.Contains(other, StringComparison.OrdinalIgnoreCase)))
            .GroupBy(static button => button.Kind).SelectMany(static alike => alike.Count() > MaxTabs ? alike.Take(1).Append(alike.Last()) : alike).Select(static button => button.Name).Distinct(),
    ];

    protected Node? Find(string window, string button) => ButtonsOf(window).FirstOrDefault(each => each.Name == button)?.Node;

    /// <summary>Clicks a button that may open another view.</summary>
    /// <returns>False if the click has done anything else, such as opening a window or sending a request.</returns>
    protected bool SwitchView(string window, string button)
    {
        if (Find(window, button) is not { } found) return false;
        var isDeed = false;
        var slots = blockedMethods.SelectMany(static deed => MethodSlots.Of(deed.Owner, deed.Method)).ToArray();
        foreach (var slot in slots)
        {
            slot.Fill((_, arguments) =>
            {
                // Ignores heartbeats, which are sent automatically and have no message.
                isDeed |= slot.Method.DeclaringType != typeof(NetWorkManager) || arguments[0] is not null;
                return slot.Method.ReturnType == typeof(bool) ? false : null;
            });
        }
        try
        {
            new Hand(World).Click(found);
            Run(20);
        }
        finally
        {
            foreach (var slot in slots) slot.Fill(null);
        }
        // If the click has opened a tip, the button does not count as one that opens a view. Closes the tip, since the tip would cover the window
        // until the next click.
        isDeed |= TipsManager.Instance.GetIsHadTip();
        TipsManager.Instance.CloseAll();
        return !isDeed;
    }

    /// <summary>The visible parts of a window with their texts, but without digits.</summary>
    static string LayoutOf(BaseWnd window) => string.Join('\n', VisibleWidgets(window.Node)
        .Select(static widget => $"{widget.Node.Path} {(widget is UILabel label ? Digits().Replace(label.Text, "") : "")}").Distinct().Order(StringComparer.Ordinal));

    [GeneratedRegex(@"\d")]
    private static partial Regex Digits();
}
