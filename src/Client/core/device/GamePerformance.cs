/*
 * Turns one quality level into graphics switches, limits and a resolution. InitLevel picks or
 * reads the saved level and hands it to setLevel, which derives the switches from m_Level, then
 * sets the frame time, the scene quality and the resolution. Other code can read the fields of the
 * shared Instance or set OnPerformanceChangeCall. Each setLevel overwrites the switches, so a
 * value assigned to one directly lasts only until the next call.
 */
namespace Client;

public enum SurfaceReflection
{
    Off,
    On,
}

/// <summary>
/// The graphics quality, from low to high, and the settings that depend on it: effects, resolution and the number of visible players.
/// </summary>
public sealed class GamePerformance
{
    public const string QUALITYSAVE = "graphicsquality";
    public const int LOW_LEVEL_PARTICLE_NUM = 4;
    public const int MAX_LEVEL = 3;
    public const int HIGH_LEVEL = 3;
    public const int MIDDLE_LEVEL = 2;
    public const int LOW_LEVEL = 1;

    const string ForceLowKey = "performancekey";
    const int LowMemoryMegabytes = 1000;
    const float HighDpi = 410;

    static GamePerformance? instance;

    /// <summary>
    /// The level last passed to the scene. It starts at 0, so the first level from 1 to 3 is
    /// applied.
    /// </summary>
    int m_LastLevel;

    public static GamePerformance Instance => instance ??= new GamePerformance();

    public int m_Level { get; private set; } = HIGH_LEVEL;
    public int m_initLevel { get; private set; } = HIGH_LEVEL;
    public (int Width, int Height) m_defaultResolution { get; private set; }

    public bool IsUseSceneEffect = true;
    public bool IsPatricelRestrict;
    public bool IsDynamicShadow = true;
    public bool IsSelfShadow = true;
    public bool IsUseBloom;
    public bool IsUseBloomHighResolution;
    public int BloomblurIterations = 3;
    public bool IsUseLUT;
    public bool IsUseWeatherSystem = true;
    public bool IsUseHDR;
    public bool IsUseBufferShadow = true;
    public int MaxPlayerNumInWorld = 20;
    public SurfaceReflection SurfaceModel;
    public int GameFrameTime = 33;
    public bool AntiAliasing;

    public Action? OnPerformanceChangeCall;

    /// <summary>
    /// Sets the graphics quality when the game starts. If the player has never chosen a level, selects one that suits the device's memory, and saves
    /// it as if the player had chosen it.
    /// </summary>
    public void InitLevel()
    {
        if (!Preferences.Has(QUALITYSAVE))
        {
            // Only Android devices with little memory start low; HIGH_LEVEL is not selected here.
            var isSmall = OperatingSystem.IsAndroid() && SystemInfo.MemorySize < LowMemoryMegabytes;
            Preferences.SetInt(QUALITYSAVE, isSmall ? LOW_LEVEL : MIDDLE_LEVEL);
        }
        var level = Preferences.GetInt(QUALITYSAVE);
        LoggerHelper.Info($"System Info: {SystemInfo.DeviceName}graphicstype {SystemInfo.GraphicsType} graphics: {SystemInfo.GraphicsName}" +
            $" gpu Memory:{SystemInfo.GraphicsMemory} memory:{SystemInfo.MemorySize} Dpi:{Screen.Dpi}level{level}");
        setLevel(level, true);
    }

    /// <summary>
    /// Does not save the level. With isinit, it first records the resolution, which must happen
    /// before CapResolution can shrink it.
    /// </summary>
    public void setLevel(int level, bool isinit)
    {
        m_Level = level;
        if (isinit)
        {
            m_defaultResolution = GetResolution();
            m_initLevel = level;
            // Lowers only the level in effect: with 3 saved, m_Level becomes 1 while m_initLevel
            // stays 3.
            if (Preferences.GetInt(ForceLowKey) == 1) m_Level = LOW_LEVEL;
        }
        ApplySwitches();
        // Whole milliseconds, rounded down: 30 frames per second give 33.
        GameFrameTime = 1000 / Clock.FramesPerSecond;
        LoggerHelper.Info($"GamePerformance Level :  {m_Level}");
        ApplyQuality();
        CapResolution();
        // Comes last, so that listeners already see the new switches and quality.
        if (!isinit) OnPerformanceChangeCall?.Invoke();
    }

    public void reset() => setLevel(m_initLevel, false);

    public int GetLevel() => m_Level;

    public (int Width, int Height) GetResolution() => (Screen.Width, Screen.Height);

    public void restrictParticles(Node effect)
    {
        if (!IsPatricelRestrict) return;
        // Limits only shrink: 50 becomes 4, but 2 stays 2.
        foreach (var particles in effect.GetAll<ParticleSystem>(includeInactive: true))
            particles.MaxParticles = Math.Min(particles.MaxParticles, LOW_LEVEL_PARTICLE_NUM);
    }

    /// <summary>
    /// The next use of Instance creates an object with default values, so InitLevel must run again
    /// to apply the saved level.
    /// </summary>
    internal static void Restore() => instance = null;

    bool IsLow => m_Level is 0 or LOW_LEVEL;

    void ApplySwitches()
    {
        var isRich = !IsLow;
        // Level 2 is rich but not full: it has bloom with 2 iterations, but no high-resolution
        // bloom and no LUT.
        var isFull = isRich && m_Level != MIDDLE_LEVEL;
        IsUseSceneEffect = true;
        IsPatricelRestrict = IsLow;
        AntiAliasing = IsDynamicShadow = IsSelfShadow = IsUseBloom = IsUseHDR = IsUseWeatherSystem = IsUseBufferShadow = isRich;
        IsUseBloomHighResolution = IsUseLUT = isFull;
        BloomblurIterations = IsLow ? 1 : isFull ? 3 : 2;
        MaxPlayerNumInWorld = IsLow ? 5 : 20;
        SurfaceModel = isRich ? SurfaceReflection.On : SurfaceReflection.Off;
    }

    void ApplyQuality()
    {
        if (m_Level == m_LastLevel) return;
        m_LastLevel = m_Level;
        World.Current.Service<RenderScene>().Quality = SceneQuality.Of(m_Level);
    }

    void CapResolution()
    {
        var (width, height) = GetResolution();
        // The greatest height for the level. The last case returns the current height, so nothing
        // is resized. At level 2, 1920 x 1080 becomes 1332 x 750, since the width of 1333 is made
        // even.
        var cap = m_Level switch
        {
            LOW_LEVEL => 720,
            MIDDLE_LEVEL => 750,
            HIGH_LEVEL when Screen.Dpi > HighDpi => 1080,
            _ => height,
        };
        // Rounds the width down to an even number, as screens expect.
        if (height > cap) Screen.SetResolution(width * cap / height & ~1, cap);
    }
}
