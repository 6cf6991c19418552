/*
 * InitActionTimesSp creates one pip for each living fighter of the attacking team, and the other
 * methods only change these pips. The battle holds the number of actions left, and each event
 * reads it again instead of counting here. Initialisation must therefore come first, while a
 * battle exists.
 */
namespace Client;

/// <summary>Shows one light for each action that the player's team has left in a round.</summary>
[Template("Battle/BattleBoard", "TopLeft/waveandround/roundnode/actiontimes")]
public sealed partial class BattleCommandActionTimesUI : WoxComponent
{
    const int Width = 26;

    /// <summary>
    /// The slot and its light are shown separately, so a used action leaves an empty slot behind.
    /// </summary>
    sealed record Pip(Node Slot, QorPlayAnimtion Light)
    {
        public bool IsLit { get => Light.Node.Active; set => Light.Node.Active = value; }
    }

    [Node("actiontimespos")] Node m_actiontimespos;
    [Node("actiontimespos/actiontimebgspsp")] Node m_actiontimesGo;

    readonly List<Pip> m_actiontimesGos = [];
    /// <summary>
    /// Read once at initialisation. Pips from this index on stay hidden, even if more fighters were
    /// alive.
    /// </summary>
    int m_canactiontimes;

    static BattleCore Battle => BattleManager.Instance.p_BattleCore!;
    static int Left => Battle.GetTeamLeftActionTimes(BattleDefine.BATTLE_TEAM_ATTACK_INDEX);

    public void InitActionTimesSp()
    {
        m_actiontimesGo.Active = false;
        m_canactiontimes = Battle.GetTeamCanActionTimes(BattleDefine.BATTLE_TEAM_ATTACK_INDEX);
        for (var i = Battle.getTeamAliveNum(BattleDefine.BATTLE_TEAM_ATTACK_INDEX); i > 0; i--)
        {
            var slot = m_actiontimesGo.Clone(m_actiontimespos);
            m_actiontimesGos.Add(new Pip(slot, slot.Child("actiontimesp").GetOrAdd<QorPlayAnimtion>()));
        }
        ShowAll();
    }

    public void onPrepareTeamActionNewRoundIn()
    {
        ShowAll();
        foreach (var pip in m_actiontimesGos.Where(static pip => pip.IsLit)) pip.Light.Play("actiontimesp");
    }

    public void onSelfOneCommandRunFin() => TurnOffUsedPips();
    public void onHadTriggerBreakThrough() => TurnOffUsedPips();

    public void onSelfRecoverActionTimes(int recovertimes)
    {
        for (var i = 0; i < Math.Min(Left, m_canactiontimes); i++)
        {
            Show(i, true);
            // Restarts the light's animation. The light may still be fading out, if its action was used a moment ago.
            m_actiontimesGos[i].Light.Play("actiontimesp");
        }
    }

    void ShowAll()
    {
        for (var i = 0; i < m_actiontimesGos.Count; i++) Show(i, i < Left);
    }

    void Show(int i, bool isLit)
    {
        var pip = m_actiontimesGos[i];
        pip.Slot.Active = i < m_canactiontimes;
        // Centres the row around zero: three pips stand at -26, 0 and 26. Hidden slots count too,
        // so the row doesn't shift when fewer are visible.
        pip.Slot.LocalPosition = new Vector3(Width * i - Width / 2 * (m_actiontimesGos.Count - 1), 0, 0);
        pip.IsLit = isLit;
    }

    void TurnOffUsedPips()
    {
        // The first pips stay lit. With three pips and one action left, the second and third fade
        // out. A light is switched off only after its animation, which would otherwise not be
        // seen.
        foreach (var pip in m_actiontimesGos.Skip(Left).Where(static pip => pip.IsLit)) pip.Light.Play("actiontimesp_san", () => pip.IsLit = false);
    }
}
