using System.Text;
using Engine;

namespace Client.Tests;

/// <summary>An asset loader for tests. Provides the game's own templates and the assets that a test adds.</summary>
public sealed class MemoryAssets : IAssetLoaderManager
{
    readonly Dictionary<string, object> assets = [];

    /// <summary>All released paths and objects, in the order of their release.</summary>
    public List<object?> Released { get; } = [];

    public void Add(string path, object asset) => assets[path] = asset;

    public void AddScript(string name, string text)
    {
        var path = $"Prefabs/UI/Logic/LuaScripts/{name}.lua.txt";
        Add(path, new TextAsset(name, Encoding.UTF8.GetBytes(text)));
        Add("Assets/PavResources/" + path, new TextAsset(name, Encoding.UTF8.GetBytes(text)));
    }

    readonly Dictionary<object, int> referenceCounts = new(ReferenceEqualityComparer.Instance);
    readonly Queue<Action> deliveries = new();

    /// <summary>Whether requested assets are held back until the test calls <see cref="Deliver"/>.</summary>
    public bool IsHoldingBack { get; set; }

    /// <summary>The assets that were requested more often than released, each with the difference.</summary>
    public IEnumerable<string> Held =>
        referenceCounts.Where(held => held.Value != 0).Select(held => $"{(held.Key as Engine.Template)?.Path ?? held.Key} {held.Value}").Order();

    /// <summary>Completes waiting requests, the oldest first.</summary>
    public void Deliver(int requests = int.MaxValue)
    {
        // Counts the waiting requests before completing any. The callbacks can make new requests, which must wait for the next call of Deliver.
        for (var left = Math.Min(requests, deliveries.Count); left > 0; left--) deliveries.Dequeue()();
    }

    public object? getResourceDirectly(string path) => AddReference(Find(path));
    public bool hasResource(string path) => Find(path) is not null;
    public void getResourceInterface(string path, Action<object?> loaded) => RunOrQueue(() => loaded(AddReference(Find(path))));
    public void getResourcesInterface(string[] paths, Action<object?[]> loaded) => RunOrQueue(() => loaded(Array.ConvertAll(paths, path => AddReference(Find(path)))));

    public void release(string path)
    {
        Released.Add(path);
        RemoveReference(Find(path));
    }

    public void release(object? asset)
    {
        Released.Add(asset);
        RemoveReference(asset);
    }

    object? Find(string path) => assets.GetValueOrDefault(path) ?? Path.GetExtension(path) switch
    {
        ".prefab" => GameTemplates.Shared.Find(path),
        ".mp3" => SoundBook.Get(path),
        ".controller" => StateSets.Find(Path.GetFileNameWithoutExtension(path)),
        _ => null,
    };

    Node[] level = [];

    /// <summary>Opens a scene and removes the nodes of the previous one. Nodes that the test has created are not removed.</summary>
    public void showSceneAutoRelease(string resourceName, Action? loaded, Action<float>? progress = null, AssetManager.AssetType type = AssetManager.AssetType.SCENE) => RunOrQueue(() =>
    {
        foreach (var top in level) top.DestroyNow();
        var before = World.Current.RootNodes.ToArray();
        SceneFiles.Open(Path.ChangeExtension(resourceName, null));
        level = [.. World.Current.RootNodes.Except(before)];
        progress?.Invoke(1);
        loaded?.Invoke();
    });

    void RunOrQueue(Action delivery)
    {
        if (IsHoldingBack) deliveries.Enqueue(delivery);
        else delivery();
    }

    object? AddReference(object? asset)
    {
        // Does not count sounds. An audio source keeps its last sound until it gets the next one, which would look like a missing release.
        if (asset is not (null or SoundClip)) referenceCounts[asset] = referenceCounts.GetValueOrDefault(asset) + 1;
        return asset;
    }

    void RemoveReference(object? asset)
    {
        // Ignores assets that were never handed out, as the game's own loader does.
        if (asset is not null && referenceCounts.GetValueOrDefault(asset) > 0) referenceCounts[asset]--;
    }
}
