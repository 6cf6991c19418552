using System.Numerics;

namespace Client;

/// <summary>
/// A hand slides over joined beads, for somebody who has tapped such beads one by one, and over all of them when the team can strike together.
/// Whoever has done it once never sees it again.
/// </summary>
[Template("Battle/BattleBoard", "RightBottom/unitpos/draghint")]
public sealed partial class BattleCommandDragHint : WoxComponent
{
    /// <summary>Where a finger could slide.</summary>
    public readonly record struct Way(Vector3 From, Vector3 To, bool IsForAll);

    const int Taps = 3, MostShown = 3;
    public const string ShownKey = "draghintshown", ShownForAllKey = "allhintshown";
    /// <summary>From the tip of the finger to the middle of its picture.</summary>
    static readonly Vector3 Hand = new(-12, 64, 0);

    /// <summary>None while the player cannot choose.</summary>
    public Func<Way?> p_getRun = static () => null;

    [Node] Node shownode;
    [Node("shownode/handSp")] Node m_handSp;
    [Node("shownode/bubbleSp")] Node m_bubbleSp;
    [Node("shownode/bubbleSp/wordsLb")] UILabel m_wordsLb;

    int taps;
    /// <summary>From the last of the taps until a touch has answered the hand.</summary>
    bool isWanted;
    Way shown;

    public void OnTapped() => isWanted |= ++taps == Taps && Preferences.GetInt(ShownKey) < MostShown;

    public void OnDragged(bool isForAll)
    {
        if (!isForAll) isWanted = false;
        Remember(isForAll, MostShown);
    }

    /// <summary>The player goes on. What he has not seen yet still comes.</summary>
    public void Hide()
    {
        if (!shownode.Active) return;
        if (!shown.IsForAll) isWanted = false;
        shownode.Active = false;
        Remember(shown.IsForAll, Preferences.GetInt(KeyOf(shown.IsForAll)) + 1);
    }

    /// <summary>Others act first.</summary>
    protected override void OnUpdate()
    {
        var way = p_getRun() is { } run && (run.IsForAll ? Preferences.GetInt(ShownForAllKey) < MostShown : isWanted) ? run : (Way?)null;
        if (way is { } found && !shownode.Active) Show(found);
        shownode.Active = way is not null;
    }

    void Show(Way way)
    {
        shown = way;
        m_wordsLb.Text = Text(way.IsForAll ? "BATTLE_ALL_DRAG_HINT_STR" : "BATTLE_UNIT_DRAG_HINT_STR");
        m_bubbleSp.LocalPosition = m_bubbleSp.LocalPosition with { X = (way.From.X + way.To.X) / 2 };
        m_handSp.GetOrAdd<GuideFingerTween>().PlayForwad((int)GuideDefine.GuideWordFingerType.FINGERSLIP, way.From + Hand, way.To + Hand);
    }

    static string KeyOf(bool isForAll) => isForAll ? ShownForAllKey : ShownKey;

    static void Remember(bool isForAll, int shown)
    {
        if (Preferences.GetInt(KeyOf(isForAll)) == shown) return;
        Preferences.SetInt(KeyOf(isForAll), shown);
        Preferences.Save();
    }
}
