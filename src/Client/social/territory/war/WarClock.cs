namespace Client;

/// <summary>The time that a stage of a plunder war has left. When it is over, the player sees what comes of it.</summary>
public sealed class WarClock : BaseComponent
{
    readonly IntervalTimer second = new();
    UILabel label = null!;
    GTWarStageData? stage;
    string words = "";
    Action next = static () => { };

    /// <param name="key">A text with a place for the time.</param>
    /// <param name="then">Follows when the time is over, in place of the window.</param>
    public void Show(UILabel on, string key, GTWarStageData data, Action then)
    {
        (label, words, stage, next) = (on, key, data, then);
        ShowTime();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (stage is null || !second.Tick(World.Clock.Delta)) return;
        ShowTime();
        // Whoever does something else above this window is not disturbed.
        if (stage.GetLeftTime() > 0 || Node.Get<BaseWnd>() is not { } window || PopWindowManager.Instance.getCurrentWnd() != window.MyWndname) return;
        stage = null;
        window.CloseWnd(false);
        next();
    }

    void ShowTime() => label.Text = Text(words, ServerDataTimeManager.Instance.getHaveDayInfoTime(stage!.GetLeftTime()));
}
