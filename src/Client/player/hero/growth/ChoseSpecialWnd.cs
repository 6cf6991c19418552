namespace Client;

/// <summary>Lets the player choose which of up to three specialities gains a level. The window cannot be closed without a choice.</summary>
public sealed partial class ChoseSpecialWnd : BaseWnd
{
    /// <summary>For each number of cards, from 0 to 3, the indices of the nodes that show them.</summary>
    static readonly int[][] slotIndices = [[], [0], [1, 2], [3, 4, 5]];

    [Argument] long m_heroid;
    [Argument] int[] m_skillids;
    [Node("StuffActionCell")] Node m_cell;
    [Node("Chosenode/{0..5}")] Node[] m_cellsGo;
    [Node] UILabel factsLb;

    /// <summary>Shows when the hero can next choose a speciality, and describes the reset item, which is the only way to undo a choice.</summary>
    protected override void initFixLb()
    {
        const int anew = ResourceTypeDefine.ITEM_PROTO_ID_UPDATESPECIAL;
        factsLb.Text = $"{Text("SKILL_SPECIALTIPS_STR")}\n{Text("Common_MAOHAO_Str", ItemUtil.getItemName(anew))} {Text(item_proto.Instance.FindById(anew)?.des)}";
    }

    protected override void initWnd()
    {
        m_cell.Active = false;
        foreach (var card in m_cellsGo.SelectMany(slot => slot.Children).ToArray()) card.Destroy();
        if (m_skillids.Length >= slotIndices.Length) return;
        foreach (var (i, slot) in slotIndices[m_skillids.Length].Index()) AddCard(m_cellsGo[slot], m_skillids[i]);
    }

    public void AddSpecialSuc()
    {
        HeroUpManager.Instance.choseSpecialSuc();
        Hide();
    }

    void AddCard(Node slot, int speciality)
    {
        var card = m_cell.Clone(slot);
        card.LocalPosition = default;
        card.Active = true;
        var level = SkillManager.Instance.GetSkillByHeroId(m_heroid, speciality)?.m_skilllevel ?? 0;
        var proto = HeroListManager.Instance.getHeroDataById(m_heroid)?.getValueInt32(ATTR_PROTOID) ?? 0;
        card.Add<SpecialityCard>().Show(proto, speciality, level, HeroUtil.getmaxskillbyHeroid(proto, speciality), () => HeroUpManager.Instance.send_skilllevelup(m_heroid, speciality));
    }
}

/// <summary>A speciality with its current effect and that of the next level.</summary>
[Template("HeroUpLevel/ChoseSpecialWnd", "StuffActionCell")]
public sealed partial class SpecialityCard : WoxComponent
{
    [Node("pos1_1/choosenode")] Node choosenode;
    [Node("pos1_1/choosenode/beadSp")] Node raise;
    [Node("pos1_1/choosenode/actionsp")] UISprite actionsp;
    [Node("pos1_1/choosenode/actionLb")] UILabel actionLb;
    [Node("pos1_1/choosenode/actiondesLb")] UILabel actiondesLb;
    [Node("pos1_1/choosenode/LevelLb")] UILabel levelLb;
    [Node("pos1_1/choosenode/nowLb")] UILabel nowLb;
    [Node("pos1_1/choosenode/nextLb")] UILabel nextLb;
    [Node("pos1_1/choosenode/actiontipsLb")] UILabel actiontipsLb;

    public void Show(int proto, int speciality, int level, int maxLevel, Action choose)
    {
        if (SpecialitySkills.At(speciality, level + 1) is { } skill)
        {
            actionsp.SpriteName = skill.m_skill_icon;
            actionLb.Text = skill.m_skillname;
            actiondesLb.Text = skill.m_skillEffectDesc;
        }
        levelLb.Text = Text("COMMON_LEVEL_DIAN_NUMMMAX_LB", level, maxLevel);
        nowLb.Text = level > 0 ? SpecialitySkills.EffectAt(speciality, level) : Text("SKILL_NOSTART_STR");
        nextLb.Text = Text("SKILL_NEXTLEVEL_STR");
        actiontipsLb.Text = Text("SKILL_LEVELUP_STR");
        // Only the button chooses the speciality, since the choice is permanent. A tap elsewhere on the card explains the speciality.
        raise.OnClick(choose);
        choosenode.OnClick(() => TipsManager.Instance.DirectOpenSpecialTips(SpecialitySkills.At(speciality, Math.Max(1, level))!, proto, choosenode.Position, level > 0, 0, 0));
    }
}
