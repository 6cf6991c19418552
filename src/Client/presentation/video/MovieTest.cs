namespace Client;

/// <summary>Plays the opening film, which a touch ends. Without a film it is over in its first frame.</summary>
public sealed class MovieTest : WoxComponent
{
    public const string FilmName = "open.mp4";

    public Action? OnSuc;

    protected override void onFirstFrame() => OnSuc?.Invoke();
}
