namespace Engine;

/// <summary>
/// The interface of a world: its view, art, touches and draw list. Created with the first widget. The window or a test sets <see cref="Art"/> before.
/// </summary>
public sealed class Ui : IWorldService
{
    IUiArt art = new NullUiArt();

    public World World { get; private set; } = null!;
    public UiView View { get; } = new();
    public InputState Input { get; private set; } = null!;
    public UiTouch Touch { get; private set; } = null!;
    internal UiOrder Order { get; private set; } = null!;
    internal UiBuilder Builder { get; private set; } = null!;

    public IUiArt Art
    {
        get => art;
        set
        {
            art = value;
            ArtVersion++;
        }
    }

    /// <summary>Increases when all sizes and images must be requested again.</summary>
    internal int ArtVersion { get; private set; }

    public DrawList Draw() => Builder.Build();

    void IWorldService.Join(World world)
    {
        World = world;
        // Requests the input first, so that it is updated before touches are passed on.
        Input = world.Service<InputState>();
        Order = new UiOrder(world);
        Builder = new UiBuilder(this);
        Touch = new UiTouch(this);
        world.Input += Touch.Run;
        View.Changed += () => ArtVersion++;
    }
}

public static class UiAccess
{
    extension(World world)
    {
        public Ui Ui => world.Service<Ui>();
    }
}
