namespace Client;

/// <summary>The opening video. The game has none, so it ends in its first frame.</summary>
public sealed class MovieTest : WoxComponent
{
    public const string FilmName = "open.mp4";

    public Action? OnSuc;

    protected override void onFirstFrame() => OnSuc?.Invoke();
}
