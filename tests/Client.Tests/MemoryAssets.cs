using System.Text;
using Engine;

namespace Client.Tests;

/// <summary>The game's own templates, and what a test puts there itself.</summary>
public sealed class MemoryAssets : IAssetLoaderManager
{
    readonly Dictionary<string, object> assets = [];
    readonly List<Action> waiting = [];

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

    public bool hasResource(string path) => getResourceDirectly(path) is not null;

    public object? getResourceDirectly(string path) => assets.GetValueOrDefault(path) ?? Path.GetExtension(path) switch
    {
        ".prefab" => GameTemplates.Shared.Find(path),
        ".controller" => StateSets.Find(Path.GetFileNameWithoutExtension(path)),
        _ => null,
    };
    public void getResourceInterface(string path, Action<object?> loaded) => Answer(() => loaded(getResourceDirectly(path)));
    public void getResourcesInterface(string[] paths, Action<object?[]> loaded) => Answer(() => loaded(Array.ConvertAll(paths, getResourceDirectly)));

    Node[] level = [];

    /// <summary>The nodes of a level give way to those of the next one; what the test has made stays.</summary>
    public void showSceneAutoRelease(string resourceName, Action? loaded, Action<float>? progress = null, AssetManager.AssetType type = AssetManager.AssetType.SCENE) => Answer(() =>
    {
        foreach (var top in level) top.DestroyNow();
        var before = World.Current.TopNodes.ToArray();
        Levels.Open(Path.ChangeExtension(resourceName, null));
        level = [.. World.Current.TopNodes.Except(before)];
        progress?.Invoke(1);
        loaded?.Invoke();
    });

    public void purgeCached() { }

    /// <summary>Requests wait until <see cref="Deliver"/>.</summary>
    public bool HoldBack { get; set; }

    public void Deliver()
    {
        var answers = waiting.ToArray();
        waiting.Clear();
        foreach (var answer in answers) answer();
    }

    void Answer(Action answer)
    {
        if (HoldBack) waiting.Add(answer);
        else answer();
    }

    public void release(string path) => Released.Add(path);
    public void release(object? asset) => Released.Add(asset);
}
