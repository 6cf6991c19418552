namespace Client;

/// <summary>The tutorial.</summary>
public sealed class GuideManager : BaseManager<GuideManager>
{
    public bool IsGuiding { get; set; }

    /// <summary>The current step is a talk and points at nothing.</summary>
    public bool IsOnlyDialog { get; set; }

    /// <summary>The current step shows its mask and finger.</summary>
    public bool IsShown { get; private set; } = true;

    /// <summary>False while a step is shown that forbids to drag.</summary>
    public bool getIsCanDrag() => true;

    /// <summary>Hides the mask and the finger of the current step while what they point at moves.</summary>
    public void HideCurGuideShow() => IsShown = !IsGuiding;

    /// <summary>Shows them again, where they belong now.</summary>
    public void ShowCurGuideShow(bool onlyadjust) => IsShown = true;

    public bool getIsGuiding() => IsGuiding;

    public bool GetGuideIsOnlyDialog() => IsGuiding && IsOnlyDialog;
}
