namespace Client;

/// <summary>What lies under a figure goes along where a clip takes it.</summary>
[NotForScripts]
sealed class Underfoot : Component
{
    public BaseModel? Wearer { get; set; }

    protected override void OnLateUpdate()
    {
        if (Wearer?.Gone is { } gone) Node.LocalPosition = gone;
    }
}
