using static Shared.BattleDefine;

namespace Client;

/// <summary>The state of the lock-picking game: the lock's parts and the remaining time.</summary>
public sealed class OpenBoxData
{
    PlayCountdown? left;

    public openboxgame_protoItem m_proto { get; }
    public List<OpenBoxItemData> m_list { get; }
    public float m_allgameTime { get; }
    /// <summary>The time, in seconds, that the hand needs for one full turn.</summary>
    public float m_onceTime { get; }
    public bool IsStarted => left is not null;
    /// <summary>The total time that misses have cost the player, in seconds.</summary>
    public int m_sumTime { get; private set; }

    public OpenBoxData(string board)
    {
        m_proto = openboxgame_proto.Instance.Find(board)!;
        m_allgameTime = MiniGameDefance.Row(MINIGFAMETYPE.OPENBOX).alltime;
        m_onceTime = m_allgameTime / m_proto.count;
        m_list = m_proto.lockrange.ConvertAll(static range => new OpenBoxItemData(range.list[0], range.list[1]));
    }

    public void GameStart() => (left, m_sumTime) = (new PlayCountdown((int)m_allgameTime), 0);

    public float getLeftTime() => Math.Max(0, left.GetValueOrDefault().Value - m_sumTime);

    public void oncedownTime() => m_sumTime += MiniGameDefance.Value(MiniGameDefance.OPEMBOX_ONCETIME);

    /// <summary>The open parts of the lock, in the order in which they were opened.</summary>
    readonly List<OpenBoxItemData> openedParts = [];

    /// <returns>True if the tap opens the part of the lock below the rotating pointer. Otherwise, the tap is a miss. A miss costs time and closes the
    /// part that was opened last, so that tapping at random does not help.</returns>
    public bool Tap(float angle)
    {
        OpenBoxItemData[] hit = [.. m_list.Where(part => part.ClickFunc(angle))];
        openedParts.AddRange(hit);
        if (hit.Length > 0) return true;
        oncedownTime();
        if (openedParts.Count == 0) return false;
        openedParts[^1].Close();
        openedParts.RemoveAt(openedParts.Count - 1);
        return false;
    }

    public int getAllGrade() => (int)(m_list.TrueForAll(static part => part.p_iscomplete) ? BATTLE_RESULT.WIN : BATTLE_RESULT.LOSE);
}

/// <summary>A part of the lock. Angles are in degrees, counterclockwise.</summary>
public sealed class OpenBoxItemData(float start, float width)
{
    public float p_startRotate { get; } = start;
    public float p_endRotate { get; } = start + width;
    public bool p_iscomplete { get; private set; }

    /// <summary>Opens the part if the pointer is on it. Returns whether it has opened now.</summary>
    public bool ClickFunc(float angle)
    {
        if (p_iscomplete || angle < p_startRotate || angle > p_endRotate) return false;
        return p_iscomplete = true;
    }

    public void Close() => p_iscomplete = false;

    public float FillAmount() => (p_endRotate - p_startRotate) / 360;
}
