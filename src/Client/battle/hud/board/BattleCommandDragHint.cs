namespace Client;

/// <summary>
/// Shows a sliding hand as a hint that the player can drag over beads. There are two hints. The hint for neighbouring beads of one hero appears if
/// the player taps such beads one by one. The hint for all beads appears if a breakthrough (an attack by the whole team) is possible. After the
/// player has made a suggested drag, the hint for this drag is not shown again.
/// </summary>
[Template("Battle/BattleBoard", "RightBottom/unitpos/draghint")]
public sealed partial class BattleCommandDragHint : WoxComponent
{
    const int MinTaps = 3, MaxShown = 3;
    public const string ShownKey = "draghintshown", ShownForAllKey = "allhintshown";
    /// <summary>The offset from the fingertip to the middle of the hand's image.</summary>
    static readonly Vector3 Hand = new(-12, 64, 0);

    /// <summary>
    /// Returns the start and the end of a drag that is possible now, or null if no drag is possible. If the argument is true, the drag runs across
    /// all beads. If the argument is false, the drag runs across the first group of neighbouring beads that belong to one hero.
    /// </summary>
    public Func<bool, (Vector3 From, Vector3 To)?> p_getRun = static _ => null;

    [Node] Node shownode;
    [Node("shownode/handSp")] Node m_handSp;
    [Node("shownode/bubbleSp")] Node m_bubbleSp;
    [Node("shownode/bubbleSp/wordsLb")] UILabel m_wordsLb;

    int taps;
    /// <summary>
    /// Whether to show the hint that the player can use neighbouring beads of one hero together by dragging over them. True after several taps on
    /// single beads, until the player has responded to the hint.
    /// </summary>
    bool isHintNeeded;
    /// <summary>
    /// Whether to show the hint for dragging over all beads. True at the start of a battle, unless the player has already made such a drag or has
    /// seen the hint often enough.
    /// </summary>
    bool isHintNeededForAll;
    bool isShownForAll;

    public void OnTapped() => isHintNeeded |= ++taps == MinTaps && Preferences.GetInt(ShownKey) < MaxShown;

    public void OnDragged(bool isForAll)
    {
        EndHint(isForAll);
        SaveShownCount(isForAll, MaxShown);
    }

    /// <summary>
    /// Hides the hint when the player presses a bead, and adds one to the number of times that the hint has been shown. Does nothing if the hint is
    /// not visible.
    /// </summary>
    public void Hide()
    {
        if (!shownode.Active) return;
        shownode.Active = false;
        EndHint(isShownForAll);
        SaveShownCount(isShownForAll, Preferences.GetInt(KeyOf(isShownForAll)) + 1);
    }

    /// <summary>Whether the player may not know yet how to start a breakthrough.</summary>
    internal static bool IsBreakThroughNew => Preferences.GetInt(ShownForAllKey) < MaxShown;

    protected override void onCreated() => isHintNeededForAll = IsBreakThroughNew;

    /// <summary>Shows a hint as soon as the suggested drag is possible, and hides the hint while the drag is impossible.</summary>
    protected override void OnUpdate()
    {
        if (!isHintNeeded && !isHintNeededForAll) return;
        var all = isHintNeededForAll ? p_getRun(true) : null;
        var run = all ?? (isHintNeeded ? p_getRun(false) : null);
        if (run is var (from, to) && !shownode.Active) Show(from, to, all is not null);
        shownode.Active = run is not null;
    }

    void Show(Vector3 from, Vector3 to, bool isForAll)
    {
        isShownForAll = isForAll;
        m_wordsLb.Text = Text(isForAll ? "BATTLE_ALL_DRAG_HINT_STR" : "BATTLE_UNIT_DRAG_HINT_STR");
        m_bubbleSp.LocalPosition = m_bubbleSp.LocalPosition with { X = (from.X + to.X) / 2 };
        m_handSp.GetOrAdd<GuideFingerTween>().PlayForwad((int)GuideDefine.GuideWordFingerType.FINGERSLIP, from + Hand, to + Hand);
    }

    void EndHint(bool isForAll)
    {
        if (isForAll) isHintNeededForAll = false;
        else isHintNeeded = false;
    }

    static string KeyOf(bool isForAll) => isForAll ? ShownForAllKey : ShownKey;

    static void SaveShownCount(bool isForAll, int shown)
    {
        if (Preferences.GetInt(KeyOf(isForAll)) == shown) return;
        Preferences.Store(KeyOf(isForAll), shown);
    }
}
