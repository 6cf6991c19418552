namespace Engine;

/// <summary>
/// The interface of a world: where it stands on the screen, what it looks like, who is touched and what is drawn.
/// Comes up with the first widget; the window or a test replaces <see cref="Art"/> before.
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

    /// <summary>Grows when every size and picture must be asked for again.</summary>
    internal int ArtVersion { get; private set; }

    /// <summary>The interface as it stands now, ready to draw.</summary>
    public DrawList Draw() => Builder.Build();

    void IWorldService.Join(World world)
    {
        World = world;
        // Asked for first, so that its frame starts before the touches are handed out.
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
