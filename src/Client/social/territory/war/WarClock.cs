namespace Client;

/// <summary>The time that a stage of a plunder war has left. When it is over, the player sees what comes next.</summary>
public sealed class WarClock : BaseComponent
{
    readonly Pulse second = new();
    UILabel label = null!;
    GTWarStageData? stage;
    string words = "";

    /// <param name="key">A text with a place for the time.</param>
    public void Show(UILabel on, string key, GTWarStageData data)
    {
        (label, words, stage) = (on, key, data);
        ShowTime();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (stage is null || !second.Beats(World.Clock.Delta)) return;
        ShowTime();
        if (stage.GetLeftTime() > 0) return;
        stage = null;
        Node.Get<BaseWnd>()!.CloseWnd(false);
        GuildTerritoryManager.Instance.GoToRobTerritory();
    }

    void ShowTime() => label.Text = Text(words, ServerDataTimeManager.Instance.getHaveDayInfoTime(stage!.GetLeftTime()));
}
