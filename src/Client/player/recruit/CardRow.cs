namespace Client;

/// <summary>The cards of new heroes. They are turned over one after the other. The pause after each card depends on the hero's stars.</summary>
/// <param name="end">Called after the pause for the last card.</param>
public sealed class CardRow(Action end)
{
    readonly List<BarFiveDrawHeroCell> m_cells = [];
    float m_stepTime, m_InterTime;
    int m_showindex;

    public void Clear()
    {
        foreach (var cell in m_cells) cell.Node.Destroy();
        m_cells.Clear();
        m_stepTime = m_InterTime = 0;
        m_showindex = 0;
    }

    /// <summary>Puts a card for each hero on the nodes "pos1", "pos2" and so on. Heroes without a node get no card.</summary>
    /// <param name="turns">Whether the cards start face down.</param>
    /// <param name="haveJoined">Whether the heroes already belong to the player, so that the cards show their actual data.</param>
    public void Deal(Node layout, Node card, Template half, IEnumerable<int> heroes, Func<int, bool> isNew, bool turns = true, bool haveJoined = false)
    {
        var seen = new HashSet<int>();
        foreach (var (i, hero) in heroes.Index())
        {
            if (layout.Find($"pos{i + 1}") is not { } slot) return;
            var cell = card.Clone(slot).Add<BarFiveDrawHeroCell>();
            cell.SetHeroHalfCellNode(half);
            // Marks only the first of several identical heroes as new.
            cell.P_getIsNew = seen.Add(hero) ? isNew : static _ => false;
            cell.Node.Active = true;
            cell.setShowEffect(turns);
            cell.HasJoined = haveJoined;
            cell.SetData(hero);
            m_cells.Add(cell);
        }
    }

    public void Advance(float seconds, bool isTurning)
    {
        m_stepTime += seconds;
        if (!isTurning || m_stepTime < m_InterTime) return;
        m_stepTime = 0;
        if (m_showindex < m_cells.Count) TurnNext(false);
        else end();
    }

    public void TurnAll()
    {
        while (m_showindex < m_cells.Count) TurnNext(true);
    }

    void TurnNext(bool force)
    {
        var cell = m_cells[m_showindex++];
        cell.PlayTurnAction(force);
        m_InterTime = cell.PauseAfter;
    }
}
