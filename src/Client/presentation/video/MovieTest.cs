namespace Client;

/// <summary>Meant to play an opening video. This game has none, so the component reports the end of the video in its first frame.</summary>
public sealed class MovieTest : WoxComponent
{
    public const string FilmName = "open.mp4";

    public Action? OnSuc;

    protected override void onFirstFrame() => OnSuc?.Invoke();
}
