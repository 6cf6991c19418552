using Page = Client.BattleCheckInfoWnd.BattleCheckInfoWndType;

namespace Client;

/// <param name="p_isplayer">True for a hero's ailment, false for a monster's trait.</param>
public sealed record BattleCheckSkillCellData(BaseSkillData p_skilldata, bool p_isplayer);

/// <summary>Base class for the lines in the window about a fighter. A click on a line shows its description.</summary>
public abstract partial class BattleCheckCell : QorBaseCell
{
    [Node("bgsp")] Node m_bgSp;
    [Node("bgsp/selectsp")] Node m_selectSp;

    public Action<BattleCheckCell>? p_chooseFunc;

    public abstract Page Kind { get; }

    public abstract (string Name, string Text) Words { get; }

    public void SetIsChoosed(bool choosed) => m_selectSp.Active = choosed;

    protected override void onCreated()
    {
        SetIsChoosed(false);
        m_bgSp.OnClick(() => p_chooseFunc?.Invoke(this));
    }
}

/// <summary>Shows a monster's next skill, and the number of rounds until the monster uses it.</summary>
[Template("Battle/BattleCheckInfoWnd", "rightmiddle/infonode/contentview/content/cdinfo")]
public sealed partial class BattleCheckCdCell : BattleCheckCell
{
    [Node("bgsp/tagsp/cdLb")] UILabel m_cdLb;
    [Node("bgsp/skillnameLb")] UILabel m_skillnameLb;

    ActiveSkillData m_skill = null!;

    public override Page Kind => Page.CD_SKILL;

    public override (string Name, string Text) Words => (m_skill.m_skillname, m_skill.m_skillEffectDesc);

    public void Show(ActiveSkillData skill, int rounds)
    {
        m_skill = skill;
        (m_cdLb.Text, m_skillnameLb.Text) = ($"{rounds}", skill.m_skillname);
        SetIsChoosed(false);
    }
}

/// <summary>Shows a hero's ailment or a monster's trait.</summary>
[Template("Battle/BattleCheckInfoWnd", "rightmiddle/infonode/contentview/content/skillinfo/cellpos/SkillCheckCell")]
public sealed partial class BattleCheckSkillCell : BattleCheckCell
{
    [Node("bgsp/specialbgsp")] Node m_specialbgSp;
    [Node("bgsp/specialbgsp/specialsp")] UISprite m_specialSp;
    [Node("bgsp/abnormalsp")] UISprite m_abnormalSp;
    [Node("bgsp/abnormalsp/levelLb")] UILabel m_levelLb;
    [Node("bgsp/skillnameLb")] UILabel m_skillnameLb;

    BattleCheckSkillCellData m_data = null!;

    public override Page Kind => m_data.p_isplayer ? Page.ABNORMAL : Page.TEXING;

    public override (string Name, string Text) Words => (m_data.p_skilldata.m_skillname, m_data.p_skilldata.m_skillEffectDesc);

    public override object? GetData() => m_data;

    public override object? GetDataId() => m_data.p_skilldata.m_skillId;

    public override void SetData(object data)
    {
        m_data = (BattleCheckSkillCellData)data;
        var skill = m_data.p_skilldata;
        (m_specialbgSp.Active, m_abnormalSp.Node.Active) = (!m_data.p_isplayer, m_data.p_isplayer);
        m_specialSp.SpriteName = m_abnormalSp.SpriteName = skill.m_skill_icon;
        (m_levelLb.Text, m_skillnameLb.Text) = ($"{skill.m_skilllevel}", skill.m_skillname);
    }
}

[Template("Battle/BattleCheckInfoWnd", "rightmiddle/infonode/contentview/content/buffinfo/cellpos/BuffCheckCell")]
public sealed partial class BattleCheckBuffCell : BattleCheckCell
{
    [Node("bgsp/BuffCell")] Node m_buffcell;
    [Node("bgsp/buffnameLb")] UILabel m_buffnameLb;

    BattleBuff m_data = null!;

    public override Page Kind => Page.BUFF;

    public override (string Name, string Text) Words => (m_buffnameLb.Text, m_data.GetBuffDes());

    /// <summary>Returns the buff and not its key, since a buff of the fighter and a buff of the team can have the same key.</summary>
    public override object? GetDataId() => m_data;

    public override void SetData(object data)
    {
        m_data = (BattleBuff)data;
        var icon = m_buffcell.GetOrAdd<BattleBuffCell>();
        icon.setData(m_data);
        icon.p_onClickFunc = _ => p_chooseFunc?.Invoke(this);
        m_buffnameLb.Text = Text(m_data.p_buffproto?.name);
    }
}
