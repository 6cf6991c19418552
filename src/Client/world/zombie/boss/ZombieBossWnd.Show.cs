/*
 * Drives the boss model and the state texts of the window. MakeModel has to run first, because it
 * creates the model and the pool of damage texts, and ShowModel then loads the boss. InitBossState
 * picks what to display from the health and the remaining time, and starts PlayDead when it first
 * finds the boss dead in an open window.
 */
namespace Client;

// The boss's model, its death, and the damage texts that fly up.
public sealed partial class ZombieBossWnd
{
    const string Dead = "dead", Dissolve = "bossdead";
    const int DissolveEffect = 2;
    static readonly int[] dissolving = [0, 50];

    [Node("infonode/bosstex")] Node bosstex;
    [Node("infonode/timenode")] Node timenode;
    [Node("infonode/timenode/timeLb")] UILabel timeLb;
    [Node("infonode/stateLb")] UILabel stateLb;
    [Node("infonode/successnode")] Node successnode;
    [Node("infonode/successnode/sucLb")] UILabel sucLb;
    [Node("infonode/flynode")] Node flynode;
    [Node("infonode/flynode/flycell")] Node flycell;

    RotateModel m_model = null!;
    CellPool<ZombieBossHurtFlyCell> m_flyingHurtCells = null!;
    /// <summary>Whether the boss's death has been shown, or happened before the window opened.</summary>
    bool m_hadplaydead;

    void MakeModel()
    {
        bosstex.Active = true;
        m_model = bosstex.GetOrAdd<RotateModel>();
        (m_model.p_needHeadFace, m_model.p_isneedUpdateMaterial) = (false, true);
        m_flyingHurtCells = new(flycell, flynode);
    }

    void ShowModel()
    {
        // Cleared for each boss shown, so that a reused window can play the next boss's death too.
        m_hadplaydead = false;
        if (m_data.p_bossdata.GetIsBossBeKill()) ClearModel();
        else m_model.setDataWithRateType(Bosses.MonsterOf(m_protodata)?.modelid ?? 0, ModelDefine.ModelShowRateType.MONSTER, null);
    }

    void ClearModel() => m_model.setDataWithRateType(0, ModelDefine.ModelShowRateType.NORMAL, null);

    /// <param name="isinit">True when the window opens. The death of a boss is not shown then.</param>
    void InitBossState(bool isinit)
    {
        var boss = m_data.p_bossdata;
        var (isKilled, left) = (boss.GetIsBossBeKill(), boss.GetLeftTime());
        timenode.Active = !isKilled && left > 0;
        stateLb.Node.Active = !timenode.Active;
        successnode.Active = isKilled;
        timeLb.Text = ServerDataTimeManager.Instance.getHaveDayInfoTime(left);
        stateLb.Text = Text(isKilled ? "ZOMBIETIDE_BOSS_KILL_STR" : "ZOMBIETIDE_BOSS_OVERTIME_STR");
        // This method runs repeatedly while the window is open, and the flag keeps the death from
        // playing again.
        if (!isKilled || m_hadplaydead) return;
        m_hadplaydead = true;
        if (!isinit) PlayDead();
    }

    /// <summary>
    /// Works as a chain of callbacks: the death action, then the dissolve effect, then the removal
    /// of the model. The window may be gone when a callback runs, so each step checks IsLive first.
    /// </summary>
    void PlayDead() => m_model.playAction(Dead, false, _ =>
    {
        if (IsLive) m_model.SetMaterialEffect(DissolveEffect, 1, End, Dissolve, null, dissolving);

        void End()
        {
            if (IsLive) ClearModel();
        }
    });

    void FlyHurt(string rolename, long damage) => m_flyingHurtCells.Take().SetData(rolename, damage, m_flyingHurtCells.Return);
}
