using static Shared.BattleDefine;

namespace Client;

/// <summary>
/// Base class for the small games in exploration levels. As soon as a game is won or lost, its result is final. The player sees it before it is sent
/// to the server.
/// </summary>
public abstract partial class RoadGameWnd : BaseWnd
{
    const float ResultDelay = 1;
    /// <summary>The seconds within which a second tap confirms that the player gives up.</summary>
    const double ConfirmTime = 4;

    [Node] UILabel TimeLb;
    [Node] Node ResultPanel;
    [Node("ExitNode/quitBtn")] Node quitBtn;

    // Runs delayed steps of the game. DelayCall cannot be used for this, because its calls are lost while another window covers this one.
    readonly StepList steps = new();
    readonly IntervalTimer second = new();
    double warnedAt = double.NegativeInfinity;

    protected bool m_gameStart { get; private set; }

    protected abstract MINIGFAMETYPE Kind { get; }

    /// <summary>The time left in the game, in whole seconds. Never negative.</summary>
    protected abstract float LeftTime { get; }

    protected abstract BATTLE_RESULT TimeoutResult { get; }

    protected abstract void Report();

    protected override void init() => m_hadbackfunc = true;

    protected override void registEvent() => quitBtn.OnClick(onClickBackFunc);

    /// <summary>
    /// The player has to press "back" twice to give up the game, which counts as a defeat. The first press only shows a short warning, since a dialog
    /// would cover the game while it continues.
    /// </summary>
    protected override void onClickBackFunc()
    {
        if (!m_gameStart) return;
        if (World.Clock.Time - warnedAt <= ConfirmTime)
        {
            GameOverFunc(BATTLE_RESULT.LOSE);
            return;
        }
        warnedAt = World.Clock.Time;
        // A double tap must not give up the game.
        DoubleTapGuard.IgnoreSecondTap();
        Notify("MINIGAME_GIVE_UP_STR");
    }

    protected void After(float seconds, Action step) => steps.After(seconds, step);

    protected void StartPlay()
    {
        m_gameStart = true;
        UpdateTimes();
    }

    protected override void OnUpdate()
    {
        steps.Advance(World.Clock.Delta);
        if (m_gameStart && second.Tick(World.Clock.Delta)) UpdateTimes();
    }

    protected void UpdateTimes()
    {
        if (!m_gameStart) return;
        var left = LeftTime;
        if (left <= 0) GameOverFunc(TimeoutResult);
        TimeLb.Text = TimeUtils.formatTime((int)left);
    }

    protected void GameOverFunc(BATTLE_RESULT result)
    {
        if (!m_gameStart) return;
        m_gameStart = false;
        var isWon = result == BATTLE_RESULT.WIN;
        OnGameOver(isWon);
        SoundManager.Instance.playUIEffectSound(isWon ? "UI_game_win.mp3" : "UI_game_lose.mp3");
        steps.After(ResultDelay, () => ResultPanel.GetOrAdd<GameResult>().Show(Kind, isWon, OnResultShowEnd));
    }

    /// <summary>Called when the game is won or lost, before the result is shown.</summary>
    protected virtual void OnGameOver(bool isWon) { }

    void OnResultShowEnd()
    {
        Report();
        CloseWnd(false);
    }
}
