namespace Client;

/// <summary>The heads with names and health above the figures of the scene.</summary>
public sealed class HeadManager : BaseManager<HeadManager>
{
    /// <summary>The camera has moved: they follow their figures.</summary>
    public void update() { }

    public void disposeAll() { }
}
