namespace Client;

/// <summary>The first component of the first scene: the loading screen's bar.</summary>
public sealed class GameLauncher : Component
{
    public static GameLauncher? Instance { get; private set; }

    /// <summary>The edition that the configuration names.</summary>
    public static string platformName { get; private set; } = "";

    float percent;

    protected override void OnCreate() => Instance = this;

    public void setLoadPercent(float percent) => this.percent = percent;

    public void addLoadPercent(float addPercent) => setLoadPercent(Math.Min(1f, percent + addPercent));

    public float getLoadPercent() => percent;

    /// <summary>The login takes over from the loading screen.</summary>
    public void destroyLoadWnd() => World.Find("DefalutLoad")?.Destroy();
}
