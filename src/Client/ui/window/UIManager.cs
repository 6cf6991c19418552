namespace Client;

/// <summary>Knows the root of the interface.</summary>
public sealed class UIManager : BaseManager<UIManager>
{
    /// <summary>How far in front of its camera the interface lies.</summary>
    public float UICameraResultDis;

    public Node? Root { get; private set; }

    public void start() => Root = World.Current.Find("UIRoot");
}
