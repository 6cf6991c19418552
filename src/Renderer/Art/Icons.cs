using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Material.Icons;
using SkiaSharp;

namespace Renderer;

/// <summary>The filled icons of the icon package, as paths in a square of 24 units.</summary>
static partial class Icons
{
    public const float ViewBoxSize = 24;

    static readonly ConcurrentDictionary<string, SKPath> paths = new();
    static readonly HashSet<string> names = [.. Enum.GetNames<MaterialIconKind>().Where(static name => !name.EndsWith("Outline", StringComparison.Ordinal))];

    public static bool Exists(string name) => names.Contains(name);

    public static SKPath Path(string name) => paths.GetOrAdd(name, static n =>
        ClosePath(SKPath.ParseSvgPathData(MaterialIconDataProvider.GetData(Enum.Parse<MaterialIconKind>(n)))));

    /// <summary>Closes the path. Some icons leave their last corner open, and a line around them would have a gap there.</summary>
    static SKPath ClosePath(SKPath path) => SKPath.ParseSvgPathData(OpenEndPattern().Replace(path.ToSvgPathData(), "Z"));

    [GeneratedRegex("(?<=[^Z])(?=M|$)")]
    private static partial Regex OpenEndPattern();

    /// <summary>Returns an icon of the given size, with its centre at the given point. The caller must dispose it.</summary>
    public static SKPath Place(string name, float size, SKPoint center)
    {
        var scale = size / ViewBoxSize;
        var path = new SKPath();
        Path(name).Transform(new SKMatrix(scale, 0, center.X - size / 2, 0, scale, center.Y - size / 2, 0, 0, 1), path);
        return path;
    }
}
