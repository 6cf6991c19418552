using System.Collections;

namespace Client;

/// <summary>
/// Plays videos on the full-screen player of a mobile device. Desktop computers have no such player, so each video ends after two frames without
/// being shown.
/// </summary>
public sealed class VideoUtils : Component
{
    const int FinishedCode = 1;

    public bool isPlay { get; private set; }
    public string url { get; private set; } = "";

    public void Play(string url, Action<int>? onSuccess)
    {
        LoggerHelper.Info("movie path:" + url);
        this.url = url;
        StartCoroutine(OnCheckMovieFin(onSuccess));
    }

    IEnumerator OnCheckMovieFin(Action<int>? onSuccess)
    {
        isPlay = true;
        yield return null;
        yield return null;
        isPlay = false;
        onSuccess?.Invoke(FinishedCode);
    }
}
