using System.Text;

namespace Client;

/// <summary>Converts the contents of bundles to the game's objects. The file extension determines the type.</summary>
static class AssetReader
{
    const string PictureShader = "Wox/Unlit/Transparent Colored";

    public static object? Read(AssetBundle bundle, string name, string path)
    {
        if (bundle.Read(name) is not { } bytes) return null;
        return ResourceManager.GetResType(path[(path.LastIndexOf('.') + 1)..]) switch
        {
            ResourceManager.ResType.Bytes => new TextAsset(Path.GetFileNameWithoutExtension(path), bytes),
            ResourceManager.ResType.Material => MaterialOf(path, bytes),
            ResourceManager.ResType.Shader => Encoding.UTF8.GetString(bytes),
            ResourceManager.ResType.Mp3 => SoundBook.Get(path),
            ResourceManager.ResType.Image => PictureOf(path, bytes),
            ResourceManager.ResType.Controller => path.StartsWith("Prefabs/UI/", StringComparison.Ordinal) ? StateSets.Interface : StateSets.Find(Path.GetFileNameWithoutExtension(path)),
            _ => GameTemplates.Shared.Find(path),
        };
    }

    static Material MaterialOf(string path, byte[] bytes)
    {
        var material = new Material(PictureShader);
        material.SetTexture("_MainTex", PictureOf(path, bytes));
        return material;
    }

    /// <summary>
    /// Creates an image without pixels. The bundle contains only its size, such as "512x512". The renderer uses the path to decide what to paint.
    /// </summary>
    static Picture PictureOf(string path, byte[] bytes)
    {
        var size = Encoding.UTF8.GetString(bytes).Split('x');
        return new Picture(path, Number(size[0]), Number(size[^1]));

        static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
    }
}
