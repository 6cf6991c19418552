namespace Client;

/// <summary>Lightning: the map lights up a few times in a row, with thunder.</summary>
public sealed class MapFlash : WoxComponent
{
    const int Length = 40;

    /// <summary>Beyond it whole meadows turn white, which can harm people when it comes again and again.</summary>
    const float MaxLight = 1.2f;

    /// <summary>Frames after the thunder in which the light changes: on, off, on, off, on, and off at the end.</summary>
    static readonly int[] changes = [0, 10, 20, 25, 30, Length + 1];

    /// <summary>How much brighter the light is.</summary>
    [Authored] public float Gain = 1.15f;
    /// <summary>A sound of the interface.</summary>
    [Authored] public string audio = "";
    /// <summary>Frames from one lightning to the next.</summary>
    [Authored] public int interval = 100;

    Atmosphere? backs;
    Atmosphere? flashLights;
    int frame;

    RenderScene Around => World.Service<RenderScene>();

    protected override void OnUpdate()
    {
        if (!GamePerformance.Instance.IsUseWeatherSystem && flashLights is null) return;
        if (++frame == interval && audio.Length > 0) GameInterface.p_soundmgr?.playUIEffectSound(audio, false, null);
        var change = Array.IndexOf(changes, frame - interval);
        if (change >= 0) setIsFlash(change % 2 == 0);
        if (frame > interval + Length) frame = 0;
    }

    protected override void onDisabled()
    {
        base.onDisabled();
        setIsFlash(false);
    }

    public void setIsFlash(bool isFlash)
    {
        if (isFlash == flashLights is not null) return;
        if (isFlash)
        {
            backs = Around.Mood;
            Around.Mood = flashLights = backs with { KeyColor = Color.White, KeyGain = Math.Max(backs.KeyGain, Math.Min(MaxLight, backs.KeyGain * Gain)) };
            return;
        }
        // Another place may have brought its own light meanwhile.
        if (ReferenceEquals(Around.Mood, flashLights)) Around.Mood = backs!;
        flashLights = null;
    }
}
