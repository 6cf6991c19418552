namespace Client;

/// <summary>
/// Loads an asset into a field of a window before the window binds its buttons: <c>[Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;</c>
/// Other components load their assets with <see cref="BaseComponent.LoadAssets"/>. The class must be partial. If the asset does not exist, a nullable
/// field is set to null. For any other field, this is an error.
/// </summary>
/// <param name="path">The template's path below the interface's folder, or a full path with its extension.</param>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AssetAttribute(string path) : Attribute
{
    public string Path { get; } = path;
}

/// <summary>The fields of one component that have an <see cref="AssetAttribute"/>, with their paths and setters.</summary>
public sealed class AssetFields
{
    readonly List<Action<object?>> setters = [];

    public List<string> Paths { get; } = [];

    public void Required<T>(string path, Action<T> set) where T : class =>
        Add(path, (full, loaded) => set(loaded as T ?? throw new FileNotFoundException($"There is no {typeof(T).Name} {full}")));

    public void Optional<T>(string path, Action<T?> set) where T : class => Add(path, (_, loaded) => set(loaded as T));

    void Add(string path, Action<string, object?> set)
    {
        var full = Path.HasExtension(path) ? path : PathManager.Instance.getUITemplatePath(path);
        Paths.Add(full);
        setters.Add(loaded => set(full, loaded));
    }

    internal void Fill(ReadOnlySpan<object?> loaded)
    {
        for (var i = 0; i < setters.Count; i++) setters[i](loaded[i]);
    }
}
