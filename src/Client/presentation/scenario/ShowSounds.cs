namespace Client;

/// <summary>Plays the sounds of an animated scene. Any number can play at the same time.</summary>
sealed class CutSceneSounds
{
    readonly List<AudioSourceEvent> m_effectSources = [];
    readonly Node node;

    public CutSceneSounds(Node node)
    {
        this.node = node;
        Add(isNew: false);
    }

    public void Play(string sound) =>
        SoundManager.Instance.playObjectSound(featchIdleEffectAudio(), PathManager.Instance.getSound(sound), false, SoundManager.SoundType.UIEffect, true, null);

    AudioSourceEvent featchIdleEffectAudio() => m_effectSources.Find(static each => !each.isPlaying) ?? Add(isNew: true);

    AudioSourceEvent Add(bool isNew)
    {
        var source = node.Add<AudioSourceEvent>();
        source.init(isNew);
        m_effectSources.Add(source);
        return source;
    }
}
