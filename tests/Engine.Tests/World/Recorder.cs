namespace Engine.Tests;

sealed class Recorder : Component
{
    /// <summary>The list to which the recorders of the running test write.</summary>
    [ThreadStatic] public static List<string>? Shared;

    [Authored] public string Name { get; set; } = "";
    public Action<string>? Also { get; set; }

    void Record(string hook)
    {
        Shared?.Add(Name.Length == 0 ? hook : $"{Name} {hook}");
        Also?.Invoke(hook);
    }

    protected override void OnCreate() => Record("create");
    protected override void OnEnable() => Record("enable");
    protected override void OnStart() => Record("start");
    protected override void OnUpdate() => Record("update");
    protected override void OnAnimate() => Record("animate");
    protected override void OnLateUpdate() => Record("late");
    protected override void OnDisable() => Record("disable");
    protected override void OnDestroy() => Record("destroy");
}
