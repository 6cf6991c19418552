namespace Client;

/// <summary>The tutorial.</summary>
public sealed class GuideManager : BaseManager<GuideManager>
{
    public bool IsGuiding { get; set; }

    /// <summary>The current step is a talk and points at nothing.</summary>
    public bool IsOnlyDialog { get; set; }

    public bool getIsGuiding() => IsGuiding;

    public bool GetGuideIsOnlyDialog() => IsGuiding && IsOnlyDialog;
}
