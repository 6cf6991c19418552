using System.Text.RegularExpressions;

namespace Renderer;

/// <summary>
/// Defines how each sprite looks, depending on its name. Rules are tried in order, and the first rule that fits the name is used. The last rule fits
/// every name. Sprites with unknown names are drawn as a placeholder. With the option "icon=word", a word in the name decides the icon. If a rule
/// sets no tone, a word in the name also decides the tone.
/// </summary>
public sealed class Theme
{
    readonly List<ThemeRule> rules = [];
    readonly List<(string Word, string Icon, string? Tone)> words = [];
    readonly Dictionary<string, string> toneWords = [];
    internal const string PlaceholderShape = "stranger";

    public Tokens Tokens { get; }

    /// <summary>Changes whenever one of the theme's files changes.</summary>
    public string Version { get; private set; } = "";

    Theme(Tokens tokens) => Tokens = tokens;

    /// <summary>Reads "tokens.json" and all ".theme" files of a folder in alphabetical order, subfolders first.</summary>
    /// <param name="onFault">Called for each line with an error, which is then left out. If null, the first error is thrown.</param>
    public static Theme Load(string folder, Action<ThemeException>? onFault = null)
    {
        if (!Directory.Exists(folder)) throw new ThemeException(folder, 1, 1, "the folder of the theme is missing");
        var theme = new Theme(Tokens.Load(Path.Combine(folder, "tokens.json")));
        string[] files = [.. Files(folder, SearchOption.AllDirectories).Except(Files(folder, SearchOption.TopDirectoryOnly)), .. Files(folder, SearchOption.TopDirectoryOnly)];
        foreach (var file in files) new ThemeReader(theme, file, onFault).Read(File.ReadAllLines(file));
        theme.CheckFallback(files.LastOrDefault() ?? Path.Combine(folder, "*.theme"));
        FileInfo[] read = [.. files.Append(Path.Combine(folder, "tokens.json")).Select(static file => new FileInfo(file))];
        theme.Version = $"{read.Sum(static file => file.Length)}-{read.Max(static file => file.LastWriteTimeUtc.Ticks)}";
        return theme;
    }

    static IEnumerable<string> Files(string folder, SearchOption where) =>
        Directory.GetFiles(folder, "*.theme", where).Order(StringComparer.Ordinal);

    public static Theme Parse(Tokens tokens, string text, string file = "test.theme")
    {
        var theme = new Theme(tokens);
        var lines = text.Split('\n');
        new ThemeReader(theme, file).Read(lines);
        theme.CheckFallback(file, lines.Length);
        return theme;
    }

    internal void Add(ThemeRule rule) => rules.Add(rule);
    internal void AddWord(string word, string icon, string? tone) => words.Add((word, icon, tone));
    internal void AddToneWord(string word, string tone) => toneWords[word] = tone;

    void CheckFallback(string file, int line = 1)
    {
        // Checks that the last rule fits every name, by trying a name that no other rule fits.
        if (rules.LastOrDefault()?.Fit("\u0001") is null)
            throw new ThemeException(file, line, 1, "the theme ends without a rule for \"*\"; the last rule must match all names");
    }

    /// <summary>Whether the theme defines a look for this name. Otherwise, the sprite is drawn as a placeholder.</summary>
    public bool Knows(string name)
    {
        Find(name, out var known);
        return known;
    }

    public IEnumerable<string> Names(string prefix) =>
        rules.SelectMany(static rule => rule.Frames).Where(name => name.StartsWith(prefix, StringComparison.Ordinal));

    /// <param name="known">False if the theme defines no look for this name, so that the sprite is drawn as a placeholder.</param>
    public SpriteStyle Find(string name, out bool known) => Find(name, 0, 0, out known);

    public SpriteStyle FindPicture(string name, int width, int height)
    {
        var ending = name.LastIndexOf('.');
        return Find(ending > name.LastIndexOf('/') + 1 ? name[..ending] : name, width, height, out _);
    }

    SpriteStyle Find(string name, int width, int height, out bool known)
    {
        foreach (var rule in rules)
        {
            if (!rule.FitsSize(width, height) || rule.Fit(name) is not { } match) continue;
            known = rule != rules[^1];
            return CreateStyle(rule, match, name, ref known);
        }
        throw new InvalidOperationException($"no rule of the theme matches \"{name}\"");
    }

    SpriteStyle CreateStyle(ThemeRule rule, Match match, string name, ref bool known)
    {
        var options = rule.OptionsFor(name, match);
        var word = FindIconAndTone(name);
        var icon = match.Groups["icon"] is { Success: true } caught ? caught.Value : options.GetValueOrDefault("icon");
        if (icon == "word")
        {
            icon = word.Icon;
            known = icon is not null;
        }
        var tone = match.Groups["tone"] is { Success: true } named ? named.Value : options.GetValueOrDefault("tone") ?? rule.Tone ?? FindTone(name) ?? word.Tone ?? "petrol";
        var (width, height) = rule.Size ?? (48, 48);
        return new SpriteStyle
        {
            Shape = known ? rule.Shape : PlaceholderShape,
            Tone = Tokens.Tones[tone],
            Width = width,
            Height = height,
            Icon = icon,
            Text = known ? options.GetValueOrDefault("text", "") : name,
            Options = options,
        };
    }

    /// <summary>
    /// Returns the icon and tone for a name. They belong to the last known word in the name, since the last parts of names are the most specific. If
    /// several words end at the same position, the longest is used.
    /// </summary>
    (string? Icon, string? Tone) FindIconAndTone(string name)
    {
        var best = (End: 0, Length: 0);
        var found = default((string?, string?));
        foreach (var (word, icon, tone) in words)
        {
            var start = name.LastIndexOf(word, StringComparison.OrdinalIgnoreCase);
            if (start < 0 || (start + word.Length, word.Length).CompareTo(best) <= 0) continue;
            best = (start + word.Length, word.Length);
            found = (icon, tone);
        }
        return found;
    }

    /// <summary>
    /// Returns the tone for a word in the name. The word must be a whole part between underscores: "lv" counts in "di_lv", but not in "jialve".
    /// </summary>
    string? FindTone(string name)
    {
        foreach (var part in name.Split('_'))
        {
            if (toneWords.TryGetValue(part.TrimEnd('0', '1', '2', '3', '4', '5', '6', '7', '8', '9'), out var tone)) return tone;
        }
        return null;
    }
}
