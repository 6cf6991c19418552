namespace Client;

/// <summary>The tavern's cards on their places, and the order in which they turn: each waits as long as the one before it deserves.</summary>
/// <param name="end">Called when the pause after the last card is over.</param>
public sealed class CardRow(Action end)
{
    readonly List<BarFiveDrawHeroCell> m_cells = [];
    float m_stepTime, m_InterTime;
    int m_showindex;

    public void Clear()
    {
        foreach (var cell in m_cells) cell.Node.Destroy();
        m_cells.Clear();
        (m_stepTime, m_InterTime, m_showindex) = (0, 0, 0);
    }

    /// <summary>Lays a card on each of the places "pos1", "pos2" and so on, as far as there are any.</summary>
    /// <param name="turns">Else they lie open from the start.</param>
    /// <param name="haveJoined">They belong to the player already, and are shown as they are.</param>
    public void Deal(Node places, Node card, Template half, IEnumerable<int> heroes, Func<int, bool> isNew, bool turns = true, bool haveJoined = false)
    {
        var seen = new HashSet<int>();
        foreach (var (i, hero) in heroes.Index())
        {
            if (places.Find($"pos{i + 1}") is not { } place) return;
            var cell = card.Clone(place).Add<BarFiveDrawHeroCell>();
            cell.SetHeroHalfCellNode(half);
            // The second of a pair is none.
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
        if (m_showindex < m_cells.Count) Turn(false);
        else end();
    }

    /// <summary>Turns all that are left, without suspense.</summary>
    public void TurnAll()
    {
        while (m_showindex < m_cells.Count) Turn(true);
    }

    void Turn(bool force)
    {
        var cell = m_cells[m_showindex++];
        cell.PlayTurnAction(force);
        m_InterTime = cell.PauseAfter;
    }
}
