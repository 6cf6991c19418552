using System.Numerics;

namespace Client;

/// <summary>A hand slides over joined beads, for somebody who has tapped such beads one by one. Whoever has dragged once never sees it.</summary>
[Template("Battle/BattleBoard", "RightBottom/unitpos/draghint")]
public sealed partial class BattleCommandDragHint : WoxComponent
{
    const int Taps = 3, MostShown = 3;
    public const string ShownKey = "draghintshown";
    /// <summary>From the tip of the finger to the middle of its picture.</summary>
    static readonly Vector3 Hand = new(-12, 64, 0);

    /// <summary>Where the finger could slide now.</summary>
    public Func<(Vector3 From, Vector3 To)?> p_getRun = static () => null;

    [Node] Node shownode;
    [Node("shownode/handSp")] Node m_handSp;
    [Node("shownode/bubbleSp")] Node m_bubbleSp;
    [Node("shownode/bubbleSp/wordsLb")] UILabel m_wordsLb;

    int taps;
    /// <summary>From the last of the taps until a touch has answered the hand.</summary>
    bool isWanted;

    public void OnTapped() => isWanted |= ++taps == Taps && Preferences.GetInt(ShownKey) < MostShown;

    public void OnDragged()
    {
        isWanted = false;
        Remember(MostShown);
    }

    /// <summary>The player goes on. What he has not seen yet still comes.</summary>
    public void Hide()
    {
        if (!shownode.Active) return;
        isWanted = shownode.Active = false;
        Remember(Preferences.GetInt(ShownKey) + 1);
    }

    /// <summary>Others act first.</summary>
    protected override void OnUpdate()
    {
        if (!isWanted) return;
        var run = p_getRun();
        if (run is var (from, to) && !shownode.Active) Show(from, to);
        shownode.Active = run is not null;
    }

    void Show(Vector3 from, Vector3 to)
    {
        m_wordsLb.Text = Text("BATTLE_UNIT_DRAG_HINT_STR");
        m_bubbleSp.LocalPosition = m_bubbleSp.LocalPosition with { X = (from.X + to.X) / 2 };
        m_handSp.GetOrAdd<GuideFingerTween>().PlayForwad((int)GuideDefine.GuideWordFingerType.FINGERSLIP, from + Hand, to + Hand);
    }

    static void Remember(int shown)
    {
        if (Preferences.GetInt(ShownKey) == shown) return;
        Preferences.SetInt(ShownKey, shown);
        Preferences.Save();
    }
}
