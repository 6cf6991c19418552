using System.Text.RegularExpressions;

namespace Engine;

/// <summary>The kind of an interface node, such as a label. A kind adds components to the node, and applies the style with the kind's name.</summary>
sealed class NodeKind(string name, string names, params Type[] components)
{
    public static readonly NodeKind Plain = new("node", "");
    public static readonly NodeKind Label = new("label", @"([Ll]b|^Label)\d*$", typeof(UILabel));
    public static readonly NodeKind Button = new("button", @"([Bb]tn|Button)\d*$|^[Bb]tn(?!.*([Nn]ode|pos)$)[A-Z]", typeof(UISprite), typeof(UIButton), typeof(HitBox));
    public static readonly NodeKind Sprite = new("sprite", @"([Ss]p|^Sprite)\d*$", typeof(UISprite));

    /// <summary>All kinds, in the order in which their name patterns are tried. The last two have no pattern.</summary>
    static readonly NodeKind[] all =
    [
        Label,
        Button,
        Sprite,
        new("texture", @"([Tt]ex|[Tt]exture)\d*$", typeof(UITexture)),
        new("bar", @"[Bb]ar\d*$", typeof(UISprite), typeof(UIProgressBar)),
        new("slider", @"[Ss]lider$", typeof(UISprite), typeof(UISlider), typeof(HitBox)),
        new("input", @"Input$", typeof(UISprite), typeof(UIInput), typeof(HitBox)),
        new("panel", @"Wnd$", typeof(UIPanel)),
        new("widget", "", typeof(UIWidget)),
        Plain,
    ];

    readonly Regex? namePattern = names.Length == 0 ? null : new Regex(names, RegexOptions.CultureInvariant);

    public string Name { get; } = name;
    public Type[] Components { get; } = components;

    public static IEnumerable<string> Names => all.Select(k => k.Name);

    public static NodeKind? Find(string name) => Array.Find(all, k => k.Name == name);

    /// <summary>Returns the kind for a node's name, by the game's naming conventions.</summary>
    public static NodeKind FromNodeName(string name) => Array.Find(all, k => k.namePattern?.IsMatch(name) == true) ?? Plain;
}
