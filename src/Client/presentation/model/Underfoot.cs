namespace Client;

/// <summary>Keeps an object under a figure while an animation moves the figure.</summary>
[NotForScripts]
sealed class FigureFollower : Component
{
    public BaseModel? Model { get; set; }

    protected override void OnLateUpdate()
    {
        if (Model?.ClipOffset is { } offset) Node.LocalPosition = offset;
    }
}
