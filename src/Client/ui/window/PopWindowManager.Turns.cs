namespace Client;

// Windows that show one thing after the other. Each further request waits until the window has closed.
public sealed partial class PopWindowManager
{
    sealed record Turn(WndStruct Request)
    {
        public readonly List<CloseCallBack> Closed = [];
    }

    readonly List<Turn> m_turns = [];

    bool WaitsForTurn(WndStruct request)
    {
        if (!WndNameDefine.WNDS_IN_TURN.Contains(request.name)) return false;
        m_turns.Add(new Turn(request));
        return true;
    }

    void DropTurns(string wndName) => m_turns.RemoveAll(turn => turn.Request.name == wndName);

    void OpenNextTurn(string wndName)
    {
        if (m_turns.Find(turn => turn.Request.name == wndName) is not { } next || isOpen(wndName)) return;
        m_turns.Remove(next);
        if (open(wndName, next.Request.parames)) StateOf(wndName).CloseCallBacks.AddRange(next.Closed);
    }

    /// <summary>Returns the close callbacks of the latest request.</summary>
    List<CloseCallBack> CallBacksOfLatest(string wndName) => m_turns.FindLast(turn => turn.Request.name == wndName)?.Closed ?? StateOf(wndName).CloseCallBacks;
}
