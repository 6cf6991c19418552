using System.Numerics;

namespace Client;

/// <summary>
/// A hand slides over joined beads, for somebody who has tapped such beads one by one, and over all of them when the team can strike together.
/// Whoever has done it once never sees it again.
/// </summary>
[Template("Battle/BattleBoard", "RightBottom/unitpos/draghint")]
public sealed partial class BattleCommandDragHint : WoxComponent
{
    const int Taps = 3, MaxShown = 3;
    public const string ShownKey = "draghintshown", ShownForAllKey = "allhintshown";
    /// <summary>From the tip of the finger to the middle of its picture.</summary>
    static readonly Vector3 Hand = new(-12, 64, 0);

    /// <summary>Where a finger could slide now, over all beads or over the first joined ones.</summary>
    public Func<bool, (Vector3 From, Vector3 To)?> p_getRun = static _ => null;

    [Node] Node shownode;
    [Node("shownode/handSp")] Node m_handSp;
    [Node("shownode/bubbleSp")] Node m_bubbleSp;
    [Node("shownode/bubbleSp/wordsLb")] UILabel m_wordsLb;

    int taps;
    /// <summary>From the last of the taps until a touch has answered the hand.</summary>
    bool isWanted;
    /// <summary>From the beginning, for whoever has not let all strike together yet.</summary>
    bool isWantedForAll;
    bool isShownForAll;

    public void OnTapped() => isWanted |= ++taps == Taps && Preferences.GetInt(ShownKey) < MaxShown;

    public void OnDragged(bool isForAll)
    {
        Answer(isForAll);
        Remember(isForAll, MaxShown);
    }

    /// <summary>The player goes on. What he has not seen yet still comes.</summary>
    public void Hide()
    {
        if (!shownode.Active) return;
        shownode.Active = false;
        Answer(isShownForAll);
        Remember(isShownForAll, Preferences.GetInt(KeyOf(isShownForAll)) + 1);
    }

    protected override void onCreated()
    {
        base.onCreated();
        isWantedForAll = Preferences.GetInt(ShownForAllKey) < MaxShown;
    }

    /// <summary>Others act first.</summary>
    protected override void OnUpdate()
    {
        if (!isWanted && !isWantedForAll) return;
        var all = isWantedForAll ? p_getRun(true) : null;
        var way = all ?? (isWanted ? p_getRun(false) : null);
        if (way is var (from, to) && !shownode.Active) Show(from, to, all is not null);
        shownode.Active = way is not null;
    }

    void Show(Vector3 from, Vector3 to, bool isForAll)
    {
        isShownForAll = isForAll;
        m_wordsLb.Text = Text(isForAll ? "BATTLE_ALL_DRAG_HINT_STR" : "BATTLE_UNIT_DRAG_HINT_STR");
        m_bubbleSp.LocalPosition = m_bubbleSp.LocalPosition with { X = (from.X + to.X) / 2 };
        m_handSp.GetOrAdd<GuideFingerTween>().PlayForwad((int)GuideDefine.GuideWordFingerType.FINGERSLIP, from + Hand, to + Hand);
    }

    void Answer(bool isForAll)
    {
        if (isForAll) isWantedForAll = false;
        else isWanted = false;
    }

    static string KeyOf(bool isForAll) => isForAll ? ShownForAllKey : ShownKey;

    static void Remember(bool isForAll, int shown)
    {
        if (Preferences.GetInt(KeyOf(isForAll)) == shown) return;
        Preferences.SetInt(KeyOf(isForAll), shown);
        Preferences.Save();
    }
}
