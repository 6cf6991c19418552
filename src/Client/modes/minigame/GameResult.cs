namespace Client;

/// <summary>The result of a minigame in an exploration level: a banner, and a comment by the host.</summary>
[Template("MiniGame/GameResult")]
public sealed partial class GameResult : BaseComponent
{
    /// <summary>The seconds for which the result stays on the screen, long enough to read two lines.</summary>
    const float ResultDuration = 1.6f;

    [Node] Node wonNode;
    [Node] Node lostNode;

    readonly StepList steps = new();

    /// <param name="end">Called after the player has had time to read the result, or immediately if there is no banner to show.</param>
    public void Show(MINIGFAMETYPE type, bool isWon, Action end)
    {
        var banner = isWon ? "Battle/BattleResult/BattleResultSuccess" : "Battle/BattleResult/BattleResultFail";
        LoadResource([PathManager.Instance.getUITemplatePath(banner)], (objects, _) =>
        {
            if (objects[0] is not Template template)
            {
                end();
                return;
            }
            ShowMessage(isWon ? wonNode : lostNode, Text($"MINIGAME_{type:D}_{(isWon ? "WON" : "LOST")}"));
            template.Create(Node).Child("ActionNode").GetOrAdd<QorPlayAnimtion>().Play(isWon ? "BattleResultSuccess" : "ActionNode", () => steps.After(ResultDuration, end));
        });
    }

    void ShowMessage(Node node, string text)
    {
        node.Active = true;
        node.Child("sayLb").Get<UILabel>()!.Text = text;
        // A tap skips the rest of the waiting time.
        node.Child("dimSp").OnClick(steps.RunNext);
    }

    protected override void OnUpdate() => steps.Advance(World.Clock.Delta);
}
