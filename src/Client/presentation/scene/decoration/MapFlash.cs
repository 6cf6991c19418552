namespace Client;

/// <summary>Lightning: brightens the map several times in a row, with thunder.</summary>
public sealed class MapFlash : WoxComponent
{
    const int Length = 40;

    /// <summary>
    /// The maximum brightness of the light during a flash. With brighter light, whole meadows would flash white, and repeated flashes can be harmful
    /// to people.
    /// </summary>
    const float MaxLight = 1.2f;

    /// <summary>
    /// The frames at which the light switches: on at the first one, off at the second one, and so on. They are counted from the thunder.
    /// </summary>
    static readonly int[] switchFrames = [0, 10, 20, 25, 30, Length + 1];

    [Authored] public float Gain = 1.15f;
    [Authored] public string audio = "";
    /// <summary>The pause between two flashes of lightning, in frames. After this pause, the thunder and the next flash start together.</summary>
    [Authored] public int interval = 100;

    Atmosphere? backs;
    Atmosphere? flashLights;
    int frame;

    RenderScene Scene => World.Service<RenderScene>();

    protected override void OnUpdate()
    {
        if (!GamePerformance.Instance.IsUseWeatherSystem && flashLights is null) return;
        if (++frame == interval && audio.Length > 0) GameInterface.p_soundmgr?.playUIEffectSound(audio, false, null);
        var change = Array.IndexOf(switchFrames, frame - interval);
        if (change >= 0) setIsFlash(change % 2 == 0);
        if (frame > interval + Length) frame = 0;
    }

    protected override void onDisabled() => setIsFlash(false);

    public void setIsFlash(bool isFlash)
    {
        if (isFlash == flashLights is not null) return;
        if (isFlash)
        {
            backs = Scene.DefaultAtmosphere;
            Scene.DefaultAtmosphere = flashLights = backs with { KeyColor = Color.White, KeyGain = Math.Max(backs.KeyGain, Math.Min(MaxLight, backs.KeyGain * Gain)) };
            return;
        }
        // Restores the light only if the flash has set it, since another scene may have applied its own lighting.
        if (ReferenceEquals(Scene.DefaultAtmosphere, flashLights)) Scene.DefaultAtmosphere = backs!;
        flashLights = null;
    }
}
