using Client;
using Client.Tests.Windows;
using Engine;
using Xunit.v3;

namespace StandIn.Tests;

/// <summary>
/// Checks the texts of all windows in every language, for a player with progress in all features, millions of everything and an extremely wide name.
/// </summary>
public sealed class ReadingTests() : WindowWalk(SetLanguage, GiveLargeValues)
{
    const string WideName = "Wilhelmwimmamm";
    const int LargeAmount = 8_765_432;
    /// <summary>In units of the interface.</summary>
    const float MaxOverlap = 4;
    /// <summary>In units of the interface. On a 13-inch notebook, text of this size is about as large as 9-point type.</summary>
    const float MinFontSize = 13.5f;

    public static IEnumerable<TheoryDataRow<ELanguage>> Languages =>
        Enum.GetValues<ELanguage>().Select(static language => new TheoryDataRow<ELanguage>(language));

    static void GiveLargeValues(Role role)
    {
        EveryButtonTests.PrepareExperiencedPlayer(role);
        role.SetText(RoleKey.Name, WideName);
        for (var resource = ResourceTypeDefine.GOLD; resource <= RoleKey.LastResource; resource++)
            if (ResourceTypeDefine.getTabType(resource) != 0) role.Give(resource, LargeAmount);
    }

    /// <summary>Must run before the login, since managers keep the texts that they have read.</summary>
    static void SetLanguage()
    {
        var language = (ELanguage)((IXunitTest)TestContext.Current.Test!).TestMethodArguments[0]!;
        GameLanguageInternal.Instance.forceSetLan(language);
        GameLanguageManager.Instance.setLan(language);
        GameProtoManager.Instance.doDestory();
        Global.gameProtoMgr = new GameProtoManager();
        var isReady = false;
        Global.gameProtoMgr.initAllTables(() => isReady = true, null);
        for (var frame = 0; frame < 300 && !isReady; frame++) World.Current.Step();
        Assert.Equal((true, language), (isReady, GameLanguageManager.Instance.Lan));
        Interface.Build();
    }

    [Theory(Explicit = true)]
    [MemberData(nameof(Languages))]
    public void Every_window_is_readable(ELanguage language)
    {
        using var letters = new TestFonts();
        World.Ui.Art = letters;
        List<string> found = [];
        var windows = 0;
        foreach (var name in AllWindows())
        {
            if (Open(name) is not { } window) continue;
            windows++;
            string[] faults = [.. ErrorsIn(window.Node)];
            if (faults.Length == 0) continue;
            // Checks again after four seconds, since many parts may still be moving to their position.
            Run(4 * Clock.FramesPerSecond);
            if (!window.IsDestroyed) found.AddRange(faults.Intersect(ErrorsIn(window.Node)).Select(fault => $"{name}: {fault}"));
        }
        Assert.True(found.Count == 0, $"{language}:\n{string.Join('\n', found)}");
        Assert.True(windows >= MinWindows, $"only {windows} windows were opened");
    }

    IEnumerable<string> ErrorsIn(Node window)
    {
        UILabel[] labels = [.. VisibleWidgets(window).OfType<UILabel>().Where(static label => label.Text.Length > 0 && label.IsScrolledIntoView && !IsInvisible(label.Node))];
        return labels.SelectMany(ErrorsIn).Concat(OverlapErrors(labels)).Concat(CoveredTextErrors(window, labels));
    }

    IEnumerable<string> ErrorsIn(UILabel label)
    {
        if (label.FinalFontSize * MathF.Abs(label.Node.Matrix.M22) < MinFontSize) yield return $"too small: {Describe(label)}";
        if (label.SplitsWords) yield return $"breaks inside a word: {Describe(label)}";
        if (label.Overflow == Overflow.Shrink && (label.TextSize.X > label.Width + MaxOverlap || label.TextSize.Y > label.Height + label.FinalFontSize / 4))
            yield return $"too large for its area: {Describe(label)}";
        if (label.Overflow == Overflow.Clamp && CountLines(label) > CountVisibleLines(label))
            yield return $"is cut off: {Describe(label)}";
        var (ink, screen) = (label.Ink, World.Ui.View.ControlArea.Inflate(MaxOverlap));
        // Ignores texts in lists, since lists can be scrolled.
        if (!label.Node.Lists.Any() && (ink.Left < screen.Left || ink.Right > screen.Right || ink.Top > screen.Top || ink.Bottom < screen.Bottom))
            yield return $"partly outside the screen: {Describe(label)}";
    }

    static int CountLines(UILabel label) => label.Wrap(UILabel.StripTags(label.Text), label.Width).Split('\n').Length;

    static int CountVisibleLines(UILabel label) => 1 + (int)Math.Round((label.TextSize.Y - label.FontSize) / (label.FontSize * UILabel.LineHeight));

    static IEnumerable<string> OverlapErrors(UILabel[] labels) =>
        from pair in labels.Index()
        from other in labels.Skip(pair.Index + 1)
        where pair.Item.Text != other.Text && Overlaps(pair.Item.Ink, other.Ink)
        select $"overlapping texts: {Describe(pair.Item)} | {Describe(other)}";

    /// <summary>
    /// Returns an error for each text that is partly covered by a button. Texts completely inside a button are allowed, since list rows can be
    /// buttons.
    /// </summary>
    static IEnumerable<string> CoveredTextErrors(Node window, UILabel[] labels) =>
        from button in VisibleWidgets(window).OfType<UISprite>()
        where button.Node.Get<UIButton>() is not null && !IsInvisible(button.Node)
        let area = button.Area.Transform(button.Node.Matrix)
        where button.Node.Lists.All(list => list.ClipArea.Transform(list.Node.Matrix).Contains(area.Center))
        from label in labels
        where !label.Node.Path.StartsWith(button.Node.Path, StringComparison.Ordinal) && Overlaps(label.Ink, area) && label.Ink.Intersect(area).Width < label.Ink.Width - 1
        select $"{Describe(label)} overlaps the button {button.Node.Name}";

    /// <summary>Whether a node is invisible, or in an invisible parent. Animations leave invisible nodes behind.</summary>
    static bool IsInvisible(Node? node) => node is not null && (node.Get<UIRect>() is { Alpha: 0 } || IsInvisible(node.Parent));

    static bool Overlaps(in UiRectangle one, in UiRectangle other)
    {
        var common = one.Intersect(other);
        return common.Width > MaxOverlap && common.Height > MaxOverlap;
    }

    static string Describe(UILabel label) => $"{label.Node.Name} \"{UILabel.StripTags(label.Text).Replace('\n', ' ')}\"";
}
