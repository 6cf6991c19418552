namespace Client;

/// <summary>Shows the remaining time of a stage in a plunder war. At the end of the stage, closes the window and runs an action.</summary>
public sealed class WarCountdown : BaseComponent
{
    readonly IntervalTimer second = new();
    UILabel label = null!;
    GTWarStageData? stage;
    string textKey = "";
    Action next = static () => { };

    /// <param name="key">The key of a text with a placeholder for the remaining time.</param>
    /// <param name="then">The action to run when the stage has ended and the window has closed.</param>
    public void Show(UILabel on, string key, GTWarStageData data, Action then)
    {
        label = on;
        textKey = key;
        stage = data;
        next = then;
        ShowTime();
    }

    protected override void OnUpdate()
    {
        if (stage is null || !second.Tick(World.Clock.Delta)) return;
        ShowTime();
        // Waits while a different window is in front, so that the end of the stage does not interrupt the player.
        if (stage.GetLeftTime() > 0 || Node.Get<BaseWnd>() is not { } window || PopWindowManager.Instance.getCurrentWnd() != window.MyWndname) return;
        stage = null;
        window.CloseWnd(false);
        next();
    }

    void ShowTime() => label.Text = Text(textKey, ServerDataTimeManager.Instance.getHaveDayInfoTime(stage!.GetLeftTime()));
}
