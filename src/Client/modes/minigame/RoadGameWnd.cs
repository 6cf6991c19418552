using static Client.BattleDefine;

namespace Client;

/// <summary>A game on the road. Its first end counts; once the player has seen it, the servers hear the result.</summary>
public abstract partial class RoadGameWnd : BaseWnd
{
    const float Breath = 1;
    /// <summary>Seconds within which a second touch means it.</summary>
    const double Resolve = 4;

    [Node] UILabel TimeLb;
    [Node] Node ResultPanel;
    [Node("ExitNode/quitBtn")] Node quitBtn;

    // A call that only waits would be lost while another window covers this one.
    readonly StepList steps = new();
    readonly IntervalTimer second = new();
    double warnedAt = double.NegativeInfinity;

    protected bool m_gameStart { get; private set; }

    protected abstract MINIGFAMETYPE Kind { get; }

    /// <summary>In whole seconds of the clock, never below zero.</summary>
    protected abstract float LeftTime { get; }

    protected abstract BATTLE_RESULT TimeoutResult { get; }

    /// <summary>Tells the servers how it stands now.</summary>
    protected abstract void Report();

    protected override void init()
    {
        m_hadbackfunc = true;
        base.init();
    }

    protected override void registEvent()
    {
        base.registEvent();
        quitBtn.OnClick(onClickBackFunc);
    }

    /// <summary>
    /// Whoever gives up has lost, and gets what there is for trying. A finger that slips must not cost the prize, and a question would stand
    /// before a game that goes on: so the first touch only warns.
    /// </summary>
    protected override void onClickBackFunc()
    {
        if (!m_gameStart) return;
        if (World.Clock.Time - warnedAt <= Resolve)
        {
            GameOverFunc(BATTLE_RESULT.LOSE);
            return;
        }
        warnedAt = World.Clock.Time;
        FlyWordManager.Instance.showSystemTipsWithLanguageKey("MINIGAME_GIVE_UP_STR");
    }

    protected void After(float seconds, Action step) => steps.After(seconds, step);

    protected void StartPlay()
    {
        m_gameStart = true;
        UpdateTimes();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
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
        steps.After(Breath, () => ResultPanel.GetOrAdd<GameResult>().Show(Kind, isWon, OnResultShowEnd));
    }

    /// <summary>What stops with the game.</summary>
    protected virtual void OnGameOver(bool isWon) { }

    void OnResultShowEnd()
    {
        Report();
        CloseWnd(false);
    }
}
