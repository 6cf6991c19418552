namespace Client;

/// <summary>
/// A placeholder for a component in assets. Adds a component of the class that <see cref="Script"/> names to its node, and then removes itself.
/// </summary>
public sealed class ScriptLoad : Component
{
    [Authored] public string Script = "";

    public bool isLoad { get; private set; }

    protected override void OnCreate() => Attach();
    protected override void OnStart() => Attach();
    protected override void OnUpdate() => Attach();

    void Attach()
    {
        if (isLoad || Script.Length == 0) return;
        isLoad = true;
        var type = typeof(ScriptLoad).Assembly.GetType($"{nameof(Client)}.{Script}");
        if (type is { IsAbstract: false } && typeof(Component).IsAssignableFrom(type)) Node.Add(type);
        else Log.Error($"{Node.Path} requests the component {Script}, which does not exist");
        Destroy();
    }
}
