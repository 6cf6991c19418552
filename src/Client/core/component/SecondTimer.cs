namespace Client;

/// <summary>Runs an action once per second. See <see cref="WoxComponent.EverySecond"/>.</summary>
sealed class SecondTimer : Component
{
    readonly IntervalTimer interval = new();

    public Action? Elapsed { get; set; }

    protected override void OnUpdate()
    {
        if (interval.Tick(World.Clock.Delta)) Elapsed?.Invoke();
    }
}
