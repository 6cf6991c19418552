namespace Client;

/// <summary>What lies under a figure goes along where a clip takes it.</summary>
[NotForScripts]
sealed class Underfoot : Component
{
    public BaseModel? Wearer { get; set; }

    protected override void OnLateUpdate()
    {
        if (Wearer is { IsDestroyed: false, p_mainanimator: { } animator } && animator.Exists()) Node.LocalPosition = animator.Gone with { Y = 0 };
    }
}
