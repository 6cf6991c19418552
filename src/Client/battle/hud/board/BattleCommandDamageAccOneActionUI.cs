namespace Client;

/// <summary>The total damage or healing of one skill of the player's side.</summary>
[Template("Battle/BattleDamageSum")]
public sealed partial class BattleCommandDamageAccOneActionUI : WoxComponent
{
    const int DigitWidth = 26;

    [Node("damagestrLb")] UILabel m_damagestrLb;
    [Node("damageLb")] Node m_damageform;

    QorPlayAnimtion m_playAnim = null!;
    CommonPicNumLb m_damageLb = null!;
    /// <summary>The sum of all changes in health: negative for damage, positive for healing.</summary>
    long m_accDamage;
    bool m_isfirst = true;

    public void InitDamageUI()
    {
        m_playAnim = Node.GetOrAdd<QorPlayAnimtion>();
        m_damageLb = m_damageform.GetOrAdd<CommonPicNumLb>();
        Node.Active = false;
        m_accDamage = 0;
    }

    public void AddDamage(long adddamage)
    {
        m_accDamage += adddamage;
        if (m_isfirst)
        {
            Node.Active = true;
            var isDamage = m_accDamage < 0;
            m_damagestrLb.Text = Text(isDamage ? "BATTLE_ACC_DAMAGE_STR_STR" : "BATTLE_ACC_CURE_STR_STR");
            m_damageLb.setShowType(isDamage ? "sh_" : "lv_", DigitWidth, Pivot.Right);
        }
        m_playAnim.PlayAndReset(m_isfirst ? "damage" : "damage_chixu");
        m_isfirst = false;
        m_damageLb.setData(m_accDamage);
    }

    /// <summary>
    /// Hides and resets the total after a skill. Also called before the next fighter acts, since a projectile may hit after its skill has ended.
    /// </summary>
    public void OnOneActionEnd()
    {
        // If the skill has changed no fighter's health, the total is not visible and needs no exit animation.
        if (!m_isfirst) m_playAnim.PlayAndReset("damage_chu", () => Node.Active = !m_isfirst);
        (m_accDamage, m_isfirst) = (0, true);
    }
}
