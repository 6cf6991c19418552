namespace Engine.Tests;

sealed class Recorder : Component
{
    /// <summary>The list to which the recorders of the running test write.</summary>
    [ThreadStatic] public static List<string>? Shared;

    [Authored] public string Name { get; set; } = "";
    public Action<string>? Also { get; set; }

    void Note(string hook)
    {
        Shared?.Add(Name.Length == 0 ? hook : $"{Name} {hook}");
        Also?.Invoke(hook);
    }

    protected override void OnCreate() => Note("create");
    protected override void OnEnable() => Note("enable");
    protected override void OnStart() => Note("start");
    protected override void OnUpdate() => Note("update");
    protected override void OnAnimate() => Note("animate");
    protected override void OnLateUpdate() => Note("late");
    protected override void OnDisable() => Note("disable");
    protected override void OnDestroy() => Note("destroy");
}
