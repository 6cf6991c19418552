namespace Client;

/// <summary>The first component of the first scene: the loading screen's bar.</summary>
public sealed class GameLauncher : Component
{
    public static GameLauncher? Instance { get; private set; }

    float percent;

    protected override void OnCreate() => Instance = this;

    public void setLoadPercent(float percent) => this.percent = percent;

    public void addLoadPercent(float addPercent) => setLoadPercent(Math.Min(1f, percent + addPercent));

    public float getLoadPercent() => percent;
}
