using System.Text;
using Engine;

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

    readonly Dictionary<object, int> handedOut = new(ReferenceEqualityComparer.Instance);
    readonly Queue<Action> deliveries = new();

    /// <summary>Assets only arrive with <see cref="Deliver"/>.</summary>
    public bool HoldBack { get; set; }

    /// <summary>What was handed out more often than it came back.</summary>
    public IEnumerable<string> Held => handedOut.Where(held => held.Value != 0).Select(held => $"{(held.Key as Engine.Template)?.Path ?? held.Key} {held.Value}").Order();

    /// <summary>Brings what was asked for, the oldest request first.</summary>
    public void Deliver(int requests = int.MaxValue)
    {
        // What these bring about waits for the next time.
        for (var left = Math.Min(requests, deliveries.Count); left > 0; left--) deliveries.Dequeue()();
    }

    public object? getResourceDirectly(string path) => HandOut(Find(path));
    public bool hasResource(string path) => Find(path) is not null;
    public void getResourceInterface(string path, Action<object?> loaded) => Bring(() => loaded(HandOut(Find(path))));
    public void getResourcesInterface(string[] paths, Action<object?[]> loaded) => Bring(() => loaded(Array.ConvertAll(paths, path => HandOut(Find(path)))));

    public void release(string path)
    {
        Released.Add(path);
        TakeBack(Find(path));
    }

    public void release(object? asset)
    {
        Released.Add(asset);
        TakeBack(asset);
    }

    object? Find(string path) => assets.GetValueOrDefault(path) ?? Path.GetExtension(path) switch
    {
        ".prefab" => GameTemplates.Shared.Find(path),
        ".mp3" => SoundBook.Get(path),
        ".controller" => StateSets.Find(Path.GetFileNameWithoutExtension(path)),
        _ => null,
    };

    Node[] level = [];

    /// <summary>The nodes of a level give way to those of the next one; what the test has made stays.</summary>
    public void showSceneAutoRelease(string resourceName, Action? loaded, Action<float>? progress = null, AssetManager.AssetType type = AssetManager.AssetType.SCENE) => Bring(() =>
    {
        foreach (var top in level) top.DestroyNow();
        var before = World.Current.RootNodes.ToArray();
        SceneFiles.Open(Path.ChangeExtension(resourceName, null));
        level = [.. World.Current.RootNodes.Except(before)];
        progress?.Invoke(1);
        loaded?.Invoke();
    });

    void Bring(Action delivery)
    {
        if (HoldBack) deliveries.Enqueue(delivery);
        else delivery();
    }

    object? HandOut(object? asset)
    {
        // A source keeps its last sound until it gets the next one.
        if (asset is not (null or SoundClip)) handedOut[asset] = handedOut.GetValueOrDefault(asset) + 1;
        return asset;
    }

    void TakeBack(object? asset)
    {
        // What is not handed out is ignored, as the game's own loader does.
        if (asset is not null && handedOut.GetValueOrDefault(asset) > 0) handedOut[asset]--;
    }
}
