namespace Shared;

/// <summary>The names of the files that the packer writes and the game reads.</summary>
[NotForScripts]
public static class ContentFiles
{
    /// <summary>The list of all bundles and their assets.</summary>
    public const string Registry = "bundle.json";

    /// <summary>The bundle with the node files that the program needs before it has any content.</summary>
    public const string StartBundle = "start.bundle";

    /// <summary>The formats of images in the paths of assets.</summary>
    public static bool IsImage(string extension) => extension is "psd" or "png" or "exr" or "tga";

    /// <param name="language">The code of a language for the table's translations. Empty for the table itself.</param>
    public static string TablePath(string table, string language) => $"GameData/{table}{(language.Length > 0 ? "_language_" : "")}{language}.bytes";
}
