namespace Client;

/// <summary>A source of sound and what plays on it.</summary>
public sealed class AudioSourceEvent : WoxComponent
{
    SoundSource? m_audioSource;

    public bool isPlaying => m_audioSource is { IsPlaying: true };

    public float volume
    {
        get => m_audioSource?.Volume ?? 0;
        set => m_audioSource?.Volume = value;
    }

    public float pitch
    {
        get => m_audioSource?.Pitch ?? 1;
        set => m_audioSource?.Pitch = Math.Max(1, value);
    }

    /// <param name="newadd">Takes a source of its own, beside those that the node has.</param>
    public void init(bool newadd) => m_audioSource = newadd ? Node.Add<SoundSource>() : Node.GetOrAdd<SoundSource>();

    public void SetPriority(int pritory) => m_audioSource?.Priority = pritory;

    public void RePlay() => m_audioSource?.Play();
    public void Stop() => m_audioSource?.Stop();
    public void Pause() => m_audioSource?.Pause();
    public void UnPause() => m_audioSource?.UnPause();
}
