namespace Client;

/// <summary>Keeps an object under a figure while an animation moves the figure.</summary>
[NotForScripts]
sealed class Underfoot : Component
{
    public BaseModel? Wearer { get; set; }

    protected override void OnLateUpdate()
    {
        if (Wearer?.ClipOffset is { } gone) Node.LocalPosition = gone;
    }
}
