namespace Client;

/// <summary>Plays the opening video. This game has no such video, so the component finishes in its first frame.</summary>
public sealed class MovieTest : WoxComponent
{
    public const string FilmName = "open.mp4";

    public Action? OnSuc;

    protected override void onFirstFrame() => OnSuc?.Invoke();
}
