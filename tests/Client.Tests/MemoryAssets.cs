using System.Text;

namespace Client.Tests;

/// <summary>The game's own templates, and what a test puts there itself.</summary>
public sealed class MemoryAssets : IAssetLoaderManager
{
    readonly Dictionary<string, object> assets = [];

    /// <summary>Paths and objects in the order of their release.</summary>
    public List<object?> Released { get; } = [];

    public void Add(string path, object asset) => assets[path] = asset;

    /// <summary>A script under the two paths by which the game asks for it.</summary>
    public void AddScript(string name, string text)
    {
        var path = $"Prefabs/UI/Logic/LuaScripts/{name}.lua.txt";
        Add(path, new TextAsset(name, Encoding.UTF8.GetBytes(text)));
        Add("Assets/PavResources/" + path, new TextAsset(name, Encoding.UTF8.GetBytes(text)));
    }

    public object? getResourceDirectly(string path) =>
        assets.GetValueOrDefault(path) ?? (path.EndsWith(".prefab") ? GameTemplates.Shared.Find(path) : null);
    public bool HasResource(string path) => getResourceDirectly(path) is not null;
    public void getResourceInterface(string path, Action<object?> loaded) => loaded(getResourceDirectly(path));
    public void getResourcesInterface(string[] paths, Action<object?[]> loaded) => loaded(Array.ConvertAll(paths, getResourceDirectly));
    public void release(string path) => Released.Add(path);
    public void release(object? asset) => Released.Add(asset);
}
