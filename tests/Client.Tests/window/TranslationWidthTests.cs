using Client.Tests.Assets;
using Engine;

namespace Client.Tests.Windows;

/// <summary>Tests whether translated texts fit. They are often longer than the English texts for which the windows were made.</summary>
public sealed class TranslationWidthTests : ContentFixture
{
    /// <summary>In units of the interface.</summary>
    const float MaxOverlap = 4;

    readonly record struct LayoutError(string Window, string Path, string Description);

    /// <summary>The background sprite of each label in the English version, by window and label.</summary>
    readonly Dictionary<(string, string), string> backgrounds = [];

    /// <summary>Marks the first purchase as done. Otherwise, the window about the first purchase would open above the tested windows.</summary>
    public TranslationWidthTests() => ChargeManager.Instance.recv_charge_first_state_s2c(new((byte)ChargeDefine.FirstChargeState.HAVEFIRSTCHARGE));

    public static IEnumerable<TheoryDataRow<ELanguage>> Languages =>
        Enum.GetValues<ELanguage>().Where(static language => language != ELanguage.EN).Select(static language => new TheoryDataRow<ELanguage>(language));

    /// <summary>Writes the results to artifacts/fitting.</summary>
    [Theory(Explicit = true)]
    [MemberData(nameof(Languages))]
    public void No_text_covers_another_or_breaks_inside_a_word(ELanguage language)
    {
        using var letters = new TestFonts();
        World.Ui.Art = letters;
        var known = FindErrors(ELanguage.EN).Select(static fault => (fault.Window, fault.Path)).ToHashSet();
        var found = FindErrors(language).Where(fault => !known.Contains((fault.Window, fault.Path))).Select(static fault => $"{fault.Window}: {fault.Description}").Distinct().ToArray();
        Directory.CreateDirectory(SourceTree.Top + "/artifacts/fitting");
        File.WriteAllLines($"{SourceTree.Top}/artifacts/fitting/{language}.txt", found);
        Assert.Empty(found);
    }

    List<LayoutError> FindErrors(ELanguage language)
    {
        GameLanguageInternal.Instance.forceSetLan(language);
        // Creates the tables again, since they cache the rows of the previous language.
        GameProtoManager.Instance.doDestory();
        Global.gameProtoMgr = new GameProtoManager();
        var isReady = false;
        Global.gameProtoMgr.initAllTables(() => isReady = true, null);
        for (var frame = 0; frame < 300 && !isReady; frame++) World.Step();
        Assert.Equal((true, language), (isReady, GameLanguageManager.Instance.Lan));
        List<LayoutError> faults = [];
        foreach (var name in PopWindowManager.Instance.Names.Except(Interface.EntryWindows))
        {
            PopWindowManager.Instance.open(name, OpensAttribute.For(name));
            for (var frame = 0; frame < 60 && PopWindowManager.Instance.getWndByname(name) is null; frame++) World.Step();
            World.Run(20);
            if (PopWindowManager.Instance.getWndByname(name) is { } window) faults.AddRange(ErrorsIn(name, window.Node));
            PopWindowManager.Instance.hide(name, false);
            PopWindowManager.Instance.hide(WndNameDefine.SCENARIOTALK_WND_NAME, false);
            World.Run(30);
        }
        return faults;
    }

    IEnumerable<LayoutError> ErrorsIn(string name, Node window)
    {
        UILabel[] labels = [.. window.GetAll<UILabel>().Where(static label => label.Text.Length > 0 && label.Alpha > 0 && label.IsScrolledIntoView)];
        foreach (var label in labels.Where(static label => label.SplitsWords))
            yield return new(name, label.Node.Path, $"{label.Node.Name} splits a word: {PlainTextOf(label)}");
        foreach (var label in labels)
        {
            var (key, ink) = ((name, IdOf(label.Node)), label.Ink);
            var sprites = SpritesBelow(label).ToDictionary(static sprite => IdOf(sprite.Node), static sprite => sprite.Area.Transform(sprite.Node.Matrix));
            if (GameLanguageManager.Instance.Lan == ELanguage.EN)
            {
                if (sprites.Where(each => Contains(each.Value, ink)).OrderBy(static each => each.Value.Width * each.Value.Height).FirstOrDefault().Key is { } below)
                    backgrounds.TryAdd(key, below);
            }
            else if (backgrounds.TryGetValue(key, out var ground) && sprites.TryGetValue(ground, out var area) && !Contains(area.Inflate(MaxOverlap), ink))
                yield return new(name, label.Node.Path, $"{label.Node.Name} extends beyond {ground.Split('/')[^1].Split('#')[0]}: {PlainTextOf(label)}");
        }
        for (var i = 0; i < labels.Length; i++)
        {
            for (var k = i + 1; k < labels.Length; k++)
            {
                // Ignores equal texts, since lists stack copies of a cell on top of each other before they arrange them.
                var common = labels[i].Ink.Intersect(labels[k].Ink);
                if (common.Width > MaxOverlap && common.Height > MaxOverlap && labels[i].Text != labels[k].Text && !HasOwnBackground(labels[i], labels[k]) && !HasOwnBackground(labels[k], labels[i]))
                    yield return new(name, labels[i].Node.Path + labels[k].Node.Path, $"{labels[i].Node.Name} and {labels[k].Node.Name} overlap: {PlainTextOf(labels[i])} | {PlainTextOf(labels[k])}");
            }
        }
    }

    /// <summary>Returns a unique path. It includes the index of each node, since all cells of a list have the same name.</summary>
    static string IdOf(Node node) =>
        $"{(node.Parent is { } parent ? IdOf(parent) : "")}/{node.Name}#{node.Parent?.Children.TakeWhile(other => other != node).Count()}";

    static bool Contains(in UiRectangle area, in UiRectangle ink) =>
        ink.Left >= area.Left && ink.Right <= area.Right && ink.Bottom >= area.Bottom - ink.Height / 4 && ink.Top <= area.Top + ink.Height / 4;

    /// <summary>
    /// Returns the sprites that can be the label's background: those on the label's sibling nodes and ancestors. All other sprites are behind the
    /// label only by chance.
    /// </summary>
    static IEnumerable<UISprite> SpritesBelow(UILabel label)
    {
        var sprites = label.Node.Parent?.Children.Select(static node => node.Get<UISprite>()) ?? [];
        for (var node = label.Node.Parent; node is not null; node = node.Parent) sprites = sprites.Append(node.Get<UISprite>());
        return sprites.OfType<UISprite>().Where(static sprite => sprite.Alpha > 0 && sprite.Node.ActiveInHierarchy && !sprite.SpriteName.StartsWith("rays", StringComparison.Ordinal));
    }

    /// <summary>Whether the label has a background that hides the text below it. Such an overlap is intended.</summary>
    static bool HasOwnBackground(UILabel label, UILabel below) =>
        SpritesBelow(label).Any(sprite => sprite.Depth > below.Depth && Contains(sprite.Area.Transform(sprite.Node.Matrix), label.Ink));

    static string PlainTextOf(UILabel label) => UILabel.StripTags(label.Text).Replace('\n', ' ');
}
