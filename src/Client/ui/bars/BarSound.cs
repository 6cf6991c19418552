namespace Client;

sealed class BarSound(Component owner)
{
    const string FillSound = "xp_gain.mp3";

    AudioSourceEvent? m_audiosource;

    public void Play()
    {
        if (!m_audiosource.Exists()) (m_audiosource = owner.Node.Add<AudioSourceEvent>()).init(true);
        SoundManager.Instance.playUIEffectSelfControlSound(m_audiosource, FillSound, true);
    }

    public void Stop() => m_audiosource?.Stop();
}
