/*
 * Builds an arc for each part of the lock, starts the pointer together with the countdown, and
 * judges each tap by the pointer's angle. OpenBoxData holds the rules and the progress: ClickItem
 * passes it the angle, then lets the cells redraw themselves from the changed parts. The overrides
 * for time, result and report read the same data, so OnArguments has to run before them.
 */
using static Shared.BattleDefine;

namespace Client;

/// <summary>
/// The lock-picking game: a pointer rotates above the lock like the hand of a clock, and a tap opens the part of the lock below the pointer.
/// </summary>
public sealed partial class OpenBoxGameWnd : RoadGameWnd
{
    [Argument] string m_gameid;
    [Node("ParentGo")] Node m_ItemParentGo;
    [Node("Prefabs")] Node m_templatesGo;
    [Node("BgNode/ClickArea")] Node m_clickGo;
    [Node("BgNode/ClickArea/LockSp")] Node m_lockGo;
    [Node("PointNode")] UITweenRotation m_keyTween;

    readonly List<OpenBoxGameCell> m_allCells = [];
    internal OpenBoxData m_data = null!;

    protected override MINIGFAMETYPE Kind => MINIGFAMETYPE.OPENBOX;
    protected override float LeftTime => m_data.getLeftTime();
    protected override BATTLE_RESULT TimeoutResult => (BATTLE_RESULT)m_data.getAllGrade();
    /// <summary>
    /// The result is worked out again from the parts, so it is a win only if all of them are open.
    /// </summary>
    protected override void Report() => MiniGameManager.Instance.send_explore_mini_game_open_box_result_c2s((byte)m_data.getAllGrade());

    /// <summary>
    /// Keeps existing data, so that opening the window again does not lose a running game.
    /// </summary>
    protected override void OnArguments() => m_data ??= new OpenBoxData(m_gameid);

    protected override void init()
    {
        m_templatesGo.Active = m_keyTween.Enabled = false;
        m_lockGo.Active = true;
        InitChooseCells();
        base.init();
    }

    void InitChooseCells()
    {
        // Cells are added in the order of the parts, because initWnd pairs the two lists by
        // position.
        foreach (var _ in m_data.m_list) m_allCells.Add(m_templatesGo.Clone(m_ItemParentGo).Add<OpenBoxGameCell>());
    }

    protected override void registEvent()
    {
        base.registEvent();
        m_clickGo.OnClick(ClickItem);
    }

    protected override void initWnd()
    {
        // Does not restart a running game. The window can be opened again during the game.
        if (m_data.IsStarted) return;
        foreach (var (cell, part) in m_allCells.Zip(m_data.m_list))
        {
            cell.Node.Active = true;
            cell.SetData(part);
        }
        // The total time divided by the number of turns: 60 seconds and 6 turns give 10 seconds
        // per turn.
        m_keyTween.Duration = m_data.m_onceTime;
        m_data.GameStart();
        StartPlay();
        m_keyTween.PlayForward();
    }

    void ClickItem()
    {
        // Without this check, a tap after the win would count as a miss and close a part again.
        if (m_data.getAllGrade() == (int)BATTLE_RESULT.WIN) return;
        var angle = m_keyTween.Node.LocalAngles.Z;
        var isHit = m_data.Tap(angle);
        SoundManager.Instance.playUIEffectSound(isHit ? "UI_game_right.mp3" : "UI_game_wrong.mp3");
        // Runs after Tap, for all cells, because a miss can also close a part that was open
        // before.
        m_allCells.ForEach(static cell => cell.ShowTapResult());
        if (!isHit) UpdateTimes();
        if (m_data.getAllGrade() != (int)BATTLE_RESULT.WIN) return;
        m_lockGo.Active = false;
        GameOverFunc(BATTLE_RESULT.WIN);
    }

    protected override void OnGameOver(bool isWon) => m_keyTween.Enabled = false;
}
