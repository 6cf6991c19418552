namespace Client;

/// <summary>What widgets need of the sound manager.</summary>
public interface IBaseSoundManager
{
    void playUIEffectSound(string soundFile, bool isloop = false, Action? endcall = null);
}

public static partial class GameInterface
{
    public static IBaseSoundManager? p_soundmgr;
}

public sealed partial class SoundManager : IBaseSoundManager
{
    readonly List<SoundSource> m_uieffectSources = [];

    /// <summary>The frame that last began a sound of the interface.</summary>
    public long LastPlayed { get; private set; }

    public SoundManager() => GameInterface.p_soundmgr = this;

    /// <summary>Plays a sound of the interface on a source of its own.</summary>
    public void playUIEffectSound(string soundFile, bool isloop = false, Action? endcall = null)
    {
        LastPlayed = World.Current.Clock.Frame;
        if (FreeSource() is not { } source) return;
        source.Clip = SoundBook.Get(PathManager.Instance.getUIEffectSound(soundFile));
        source.Loop = isloop;
        source.Play();
        if (endcall is not null) GameStart.Instance.DelayCall((float)source.Clip.Length, endcall);
    }

    SoundSource? FreeSource()
    {
        m_uieffectSources.RemoveAll(static source => source.IsDestroyed);
        if (m_uieffectSources.Find(static source => !source.IsPlaying) is { } free) return free;
        if (World.Current.Find(Sources + "EffectSoundSource") is not { } place) return null;
        var source = place.Add<SoundSource>();
        m_uieffectSources.Add(source);
        return source;
    }
}
