using System.Text.RegularExpressions;

namespace Client.Tests.Core;

/// <summary>Tests that the base folders of the client do not refer to any feature, since every feature uses these folders.</summary>
public partial class LayerTests
{
    static readonly string[] lowerLayers = ["core", "net", "data", "assets"];

    [GeneratedRegex(@"//.*|""(?:[^""\\\n]|\\.)*""")]
    private static partial Regex CommentOrString();

    [GeneratedRegex(@"^(?:(?:public|internal|static|sealed|abstract|partial|readonly|unsafe|ref) )*(?:class|struct|interface|enum|record(?: struct)?|delegate \S+) (\w+)", RegexOptions.Multiline)]
    private static partial Regex Declaration();

    /// <summary>
    /// Matches names. Leaves out names after a dot, since these are members. Names after "Global." are included, since these are managers.
    /// </summary>
    [GeneratedRegex(@"(?<![.\w])\w+|(?<=\bGlobal\.)\w+")]
    private static partial Regex Word();

    [GeneratedRegex(@"^(\w+) (\w+)\s*$", RegexOptions.Multiline)]
    private static partial Regex ManagerField();

    [Fact]
    public void Lower_layers_do_not_refer_to_features()
    {
        Assert.Empty(FeatureReferences(lowerLayers, lowerLayers));
    }

    /// <summary>
    /// Each case has a folder and the features to which it still refers. Never add a name to a list: let the feature register itself, or publish an
    /// event.
    /// </summary>
    [Theory]
    [InlineData("ui", """
        BattleManager BuyResonManager ExploreManager FunctionOpenManager GuideManager HeroListManager
        SettingManager UICenterManager WorldManager battleMgr
        """)]
    [InlineData("start", """
        LoginManager ServerGateMgr battleMgr buildingCityMgr guideMgr serverListMgr uiCenterMgr
        """)]
    [InlineData("presentation", """
        BattleManager GuideDefine GuideManager HeadManager OwnHero SettingManager SmallTipsManager UICenterManager
        WorldManager
        """)]
    public void Middle_layers_refer_to_no_more_features_than_listed(string folder, string known)
    {
        string[] names = [.. FeatureReferences([.. lowerLayers, "platform", "ui", "presentation", "start"], [folder]).Select(climb => climb.Word).Distinct().Order(StringComparer.Ordinal)];
        var listed = known.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        Assert.True(!names.Except(listed).Any(), $"{folder} must not refer to these features: {string.Join(' ', names.Except(listed))}");
        Assert.True(!listed.Except(names).Any(), $"{folder} no longer uses these features; take them off its list: {string.Join(' ', listed.Except(names))}");
    }

    /// <summary>
    /// Searches the files in some folders for references to features, and returns these references. A type belongs to a feature if none of the base
    /// folders declares it.
    /// </summary>
    static IEnumerable<(string File, string Word)> FeatureReferences(string[] bases, string[] looked)
    {
        var sources = SourceTree.GameCode().Select(file => file with { Text = CommentOrString().Replace(file.Text, "") }).ToLookup(source => source.Name.Split('/')[0]);
        // A partial class belongs to the base folder if one of its parts is there, even if the other parts are in a feature's folder.
        var known = bases.SelectMany(folder => sources[folder]).SelectMany(Types).ToHashSet();
        var features = sources.Where(folder => !bases.Contains(folder.Key)).SelectMany(folder => folder).SelectMany(Types).Except(known).ToHashSet();
        Assert.Contains("GuideManager", features);
        foreach (var field in ManagerField().Matches(File.ReadAllText(Path.Combine(SourceTree.Top, "src/Client/start/entry/managers.txt"))).Cast<Match>())
            if (features.Contains(field.Groups[2].Value)) features.Add(field.Groups[1].Value);

        return from folder in looked from source in sources[folder] from word in Words(source.Text).Distinct() where features.Contains(word) select (source.Name, word);

        static IEnumerable<string> Types((string Name, string Text) source) => Declaration().Matches(source.Text).Select(match => match.Groups[1].Value);
        static IEnumerable<string> Words(string text) => Word().Matches(text).Select(match => match.Value);
    }
}
