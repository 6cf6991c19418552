namespace Client;

/// <summary>
/// Plays sounds on a node. Can fade from one clip to the next, reports when a clip ends or is replaced, and releases clips that are no longer needed.
/// </summary>
public sealed class AudioSourceEvent : WoxComponent
{
    /// <summary>The length of a crossfade: a tenth of the clip, but at most three seconds.</summary>
    const float FadeFraction = 0.1f, MaxFadeSeconds = 3;

    SoundSource? m_audioSource;
    CacheAudioClip? m_clip;
    SoundSource? m_crossaudioSource;
    CacheAudioClip? m_crossaudioClip;
    bool m_playstatue;
    bool m_isLoop;
    float m_volume;
    Action? m_endcall;
    bool m_isinit;
    float m_playingtime;
    float m_totaltime;
    bool m_isplayingcrossing;
    float m_playingcrosstime;
    float m_playcrosstotaltime;
    float m_crossvolume;
    bool m_isnewaddaudio;
    bool m_isdestroy;

    public bool isPlaying => m_audioSource is { IsPlaying: true };

    /// <summary>Whether the source can be used for another sound: nothing is playing, and no callback is waiting for the end of a clip.</summary>
    public bool isFree => !isPlaying && !(m_playstatue && getIsNeedFinCall());

    public float volume
    {
        get => m_volume;
        set
        {
            m_volume = value;
            m_audioSource?.Volume = value;
        }
    }

    public float pitch
    {
        get => m_audioSource?.Pitch ?? 1;
        set => m_audioSource?.Pitch = Math.Max(1, value);
    }

    /// <param name="newadd">Whether to add a new source instead of using the node's existing one.</param>
    public void init(bool newadd)
    {
        var known = newadd ? null : Node.Get<SoundSource>();
        m_isnewaddaudio = known is null;
        m_audioSource = known ?? Node.Add<SoundSource>();
        m_volume = m_audioSource.Volume;
        m_isinit = true;
    }

    public void SetPriority(int pritory) => m_audioSource?.Priority = pritory;

    /// <summary>Whether this music is already playing in a loop, possibly from a file with a different name.</summary>
    [NotForScripts]
    public bool IsPlayingSong(SoundClip clip) => m_isLoop && m_audioSource is { IsPlaying: true, Clip: { } playing } && playing.HasSameSamples(clip);

    [ForScripts] public bool getIsUsedClip(SoundClip clip) => m_audioSource?.Clip == clip || m_crossaudioSource?.Clip == clip;

    /// <param name="fixpitch">Whether to play the sound at normal speed. Otherwise, its speed depends on the speed of the game.</param>
    public void PlayAudioWithPitch(CacheAudioClip clip, float volume, bool isloop, bool fixpitch, Action? fincall, bool iscrossed)
    {
        if (m_isdestroy)
        {
            Global.soundMgr?.onRealseAudioClip(clip);
            fincall?.Invoke();
            return;
        }
        if (!m_isinit) init(false);
        pitch = fixpitch ? 1 : World.Clock.TimeScale;
        PlayAudio(clip, volume, isloop, fincall, iscrossed);
    }

    /// <param name="iscrossed">Whether to fade from the current clip to the new one. If so, fincall runs shortly before the new clip ends, so that
    /// there is time to fade to the next clip.</param>
    public void PlayAudio(CacheAudioClip clip, float volume, bool isloop, Action? fincall, bool iscrossed)
    {
        if (!m_isinit) init(false);
        if (clip.p_clip is not { } sound || m_audioSource is not { IsLive: true })
        {
            Global.soundMgr?.onRealseAudioClip(clip);
            fincall?.Invoke();
            return;
        }
        var replaced = TakeEndCall();
        if (iscrossed) BeginCrossfade();
        else ReleaseClip(ref m_clip);
        m_clip = clip;
        m_isLoop = isloop;
        m_volume = volume;
        m_audioSource.Clip = sound;
        m_audioSource.Loop = isloop;
        m_audioSource.Volume = volume;
        m_playingtime = 0;
        m_totaltime = iscrossed ? Math.Max((1 - FadeFraction) * sound.Length, sound.Length - MaxFadeSeconds) : sound.Length;
        m_playcrosstotaltime = sound.Length - m_totaltime;
        m_audioSource.Play();
        m_endcall = fincall;
        m_playstatue = true;
        replaced?.Invoke();
    }

    public void RePlay() => m_audioSource?.Play();

    public void Stop()
    {
        m_audioSource?.Stop();
        m_audioSource?.Clip = null;
        onCrossEnd();
        onPlayEnd();
    }

    public void Pause()
    {
        m_audioSource?.Pause();
        onCrossEnd();
        onPlayEnd();
    }

    public void UnPause() => m_audioSource?.UnPause();

    /// <summary>Drops the callback and the clips of a session that has ended. The callback is not called, and the clips are not released.</summary>
    internal void DropSession()
    {
        m_endcall = null;
        m_clip = m_crossaudioClip = null;
    }

    protected override void OnUpdate()
    {
        if (m_isplayingcrossing) Cross();
        if (!m_playstatue || !getIsNeedFinCall()) return;
        m_playingtime += World.Clock.UnscaledDelta;
        if (m_playingtime >= m_totaltime) onPlayEnd();
    }

    protected override void onDestroyed()
    {
        m_isdestroy = true;
        // The callback and the clips belong to the session. If the session has ended, the callback must not be called, and the clips must not be
        // released.
        if (!Global.isSessionOpen) return;
        var waiting = TakeEndCall();
        ReleaseClip(ref m_clip);
        ReleaseClip(ref m_crossaudioClip);
        if (m_crossaudioSource.Exists()) m_crossaudioSource.Destroy();
        if (m_isnewaddaudio && m_audioSource.Exists()) m_audioSource.Destroy();
        waiting?.Invoke();
    }

    bool getIsNeedFinCall() => m_isinit && !m_isLoop && m_endcall is not null;

    /// <summary>Fades the current clip out, and prepares a second audio source for the next clip.</summary>
    void BeginCrossfade()
    {
        ReleaseClip(ref m_crossaudioClip);
        var next = m_crossaudioSource.Exists() ? m_crossaudioSource : Node.Add<SoundSource>();
        next.Priority = m_audioSource!.Priority;
        next.Pitch = m_audioSource.Pitch;
        m_crossaudioSource = m_audioSource;
        m_crossaudioClip = m_clip;
        m_crossvolume = m_volume;
        m_audioSource = next;
        m_clip = null;
        m_isplayingcrossing = true;
        m_playingcrosstime = 0;
    }

    void Cross()
    {
        m_playingcrosstime += World.Clock.Delta;
        if (m_playingcrosstime > m_playcrosstotaltime)
        {
            onCrossEnd();
            return;
        }
        // Uses square roots for the volumes, so that the total loudness stays the same while one clip fades out and the other fades in.
        var share = m_playingcrosstime / m_playcrosstotaltime;
        m_audioSource?.Volume = MathF.Sqrt(share) * m_volume;
        m_crossaudioSource?.Volume = MathF.Sqrt(1 - share) * m_crossvolume;
    }

    void onCrossEnd()
    {
        m_audioSource?.Volume = m_volume;
        m_isplayingcrossing = false;
        ReleaseClip(ref m_crossaudioClip);
        if (m_crossaudioSource.Exists()) m_crossaudioSource.Destroy();
        m_crossaudioSource = null;
    }

    void onPlayEnd() => TakeEndCall()?.Invoke();

    Action? TakeEndCall()
    {
        m_playstatue = false;
        var waiting = m_endcall;
        m_endcall = null;
        return waiting;
    }

    static void ReleaseClip(ref CacheAudioClip? clip)
    {
        if (clip is not null) Global.soundMgr?.onRealseAudioClip(clip);
        clip = null;
    }
}
