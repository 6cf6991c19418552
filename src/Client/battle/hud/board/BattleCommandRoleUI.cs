/*
 * Keeps the whole queue in m_commands and shows its first four entries as cells, where the cell at
 * index i stands for the command at index i. Adding or removing a command changes the list first,
 * then FillUp adds missing cells and UpdateCurrent highlights the lowest one. Init must run first,
 * because it creates the pool that the other methods take cells from and return them to.
 */
namespace Client;

/// <summary>The queued commands of both sides, with the next one at the bottom.</summary>
[Template("Battle/BattleQueue")]
public sealed partial class BattleCommandRoleUI : WoxComponent
{
    const int MAX_SHOW_COMMAND_NUM = 4, MAX_SHOW_COMMAND_HEIGHT = 68;
    const float SlideTime = 0.4f;

    [Node("currentnode")] Node m_commandcurnode;
    [Node("currentnode/bgtousp/actionLb")] UILabel m_conmandstrLb;
    [Node("pos")] Node m_commandrolepos;
    [Node("pos/BattleCommandRoleCell")] Node m_commandroleGo;

    readonly List<BattleCommandRoleCell> m_commandrolecells = [];
    readonly List<BattleTeamInfoActionCommand> m_commands = [];
    CellPool<BattleCommandRoleCell> pool = null!;

    public void Init()
    {
        pool ??= new(m_commandroleGo, m_commandrolepos);
        m_commandroleGo.Active = false;
        m_conmandstrLb.Text = Text("BATTLE_COMMAND_ACTION_STR");
        OnBattleWaveEnd();
    }

    public void AddBattleCommand(BattleTeamInfoActionCommand teamcommand)
    {
        m_commands.Add(teamcommand);
        FillUp();
        UpdateCurrent();
    }

    public void OnBattleCommandRunEnd()
    {
        if (m_commands.Count > 0) OnBattleCommandRemoveOnSomeDead([m_commands[0]]);
    }

    public void OnBattleCommandRemoveOnSomeDead(List<BattleTeamInfoActionCommand> removecommands)
    {
        foreach (var command in removecommands)
        {
            m_commands.Remove(command);
            // A command waiting beyond the fourth place has no cell, so removing it from the list
            // is enough.
            if (m_commandrolecells.Find(cell => cell.GetData() == command) is not { } cell) continue;
            m_commandrolecells.Remove(cell);
            pool.Return(cell);
        }
        // Runs before the slide, so that new cells start at their final place while the others
        // move down. If the first of five commands ends, three cells slide to 0, 68 and 136, and
        // the fifth command gets a cell at 204.
        FillUp();
        foreach (var (i, cell) in m_commandrolecells.Index())
            UIUtils.addpositionTween(cell.Node, 0, 0, TweenMethod.Linear, SlideTime, cell.Node.LocalPosition, PositionOf(i), ignoreTimeScale: false);
        UpdateCurrent();
    }

    public void OnBattleWaveEnd()
    {
        m_commands.Clear();
        pool.ReturnAll(m_commandrolecells);
        UpdateCurrent();
    }

    void FillUp()
    {
        // Starts after the existing cells, since these already show the first commands.
        for (var i = m_commandrolecells.Count; i < MAX_SHOW_COMMAND_NUM && i < m_commands.Count; i++)
        {
            var cell = pool.Take();
            // A reused cell may still be sliding, and the old tween would override the position
            // set next.
            cell.Node.Get<UITweenPosition>()?.Stop();
            cell.Node.LocalPosition = PositionOf(i);
            cell.SetData(m_commands[i]);
            m_commandrolecells.Add(cell);
        }
    }

    static Vector3 PositionOf(int index) => new(0, MAX_SHOW_COMMAND_HEIGHT * index, 0);

    void UpdateCurrent()
    {
        m_commandcurnode.Active = m_commandrolecells.Count > 0;
        foreach (var (i, cell) in m_commandrolecells.Index()) cell.SetIsCurrent(i == 0);
    }
}
