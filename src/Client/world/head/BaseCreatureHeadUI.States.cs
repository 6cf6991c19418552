/*
 * Manages the icon cells of the marker. initUI calls updateBuff, which rebuilds the buff row from
 * the fighter's buffs, and either _initAbnormal for a hero or _initTexing for a monster. Later
 * buff events change single cells, and adding or removing one ends in updateBuffPos, which lays
 * out the row again. Removed buff cells are hidden and kept for reuse. The buff count, hasTraits
 * and the active state of m_abnormalform also decide how much height the marker takes up.
 */
using BattleCheckInfoWndType = Client.BattleCheckInfoWnd.BattleCheckInfoWndType;

namespace Client;

// Shows the small icons above a creature's head: buffs, a monster's traits, a hero's wounds, and the number of rounds until a monster can use its
// skill.
public sealed partial class BaseCreatureHeadUI
{
    const int CellWidth = 30, RowHeight = 32, CellsPerRow = 4, MaxAilments = 3;

    [Node("pos/cooltime")] Node m_skillCdform;
    [Node("pos/cooltime/timebgsp")] Node m_skillCdBtn;
    [Node("pos/cooltime/cooltimeLb")] UILabel m_skillCdLb;
    [Node("pos/buff")] Node m_buffpos;
    [Node("pos/buff/BuffCell")] Node m_buffprefabGo;
    [Node("pos/texing")] Node m_texingform;
    [Node("pos/texing/TeXingCell")] Node m_texingprefabGo;
    [Node("pos/abnormal")] Node m_abnormalform;
    [Node("pos/abnormal/AbnormalCell")] Node m_abnormalprefabGo;
    [Node("pos/abnormal/moreLb")] Node m_abnormalmoreLb;

    readonly List<BattleBuffCell> m_addBuffs = [];
    readonly Stack<BattleBuffCell> m_recycleBuffCells = [];
    bool hasTraits;

    public void onBeAddBuff(BattleBuff? buff)
    {
        // Keeps at most one cell for a key, so adding a buff whose key is already shown changes
        // nothing.
        if (buff is not { IsNeedShowIcon: true } || CellOf(buff.p_key) is not null) return;
        if (!m_recycleBuffCells.TryPop(out var cell)) cell = MakeCell<BattleBuffCell>(m_buffprefabGo, m_buffpos, default);
        cell.Node.Active = true;
        // A reused cell has already shown another buff, so its callback and data are set again
        // here. Its position comes from updateBuffPos.
        cell.p_onClickFunc = chosen => Open(BattleCheckInfoWndType.BUFF, chosen);
        cell.setData(buff);
        m_addBuffs.Add(cell);
        updateBuffPos();
    }

    public void onBuffRemoved(BattleBuff buff)
    {
        if (CellOf(buff.p_key) is not { } cell) return;
        m_addBuffs.Remove(cell);
        Recycle(cell);
        updateBuffPos();
    }

    public void onBuffRoundUpdate(BattleBuff buff) => CellOf(buff)?.updateLeftRound();
    public void OnBuffDurationChange(BattleBuff buff) => CellOf(buff)?.UpdateCapacity();
    public void onBuffLevelUpdate(BattleBuff buff) => CellOf(buff)?.UpdateBuffLevel();

    /// <summary>Updates the number of rounds until a monster can use its skill. Heroes have no such number.</summary>
    public void UpdateSkillCd(bool first)
    {
        if (IsHero || Fighter is not { } monster) return;
        m_countdown.Show(monster, first);
    }

    public void SetSkillUsed()
    {
        if (!IsHero) m_countdown.Glow();
    }

    public void SetIsCastingSkill(bool casting) => m_attrtypeAnim.Play(casting ? "attrtype" : "attrtype_idle", updateMode: AnimatorMode.Unscaled);

    void updateBuff()
    {
        // Recycles before clearing, so that the loop below can take the same cells from the stack
        // instead of cloning new ones.
        m_addBuffs.ForEach(Recycle);
        m_addBuffs.Clear();
        foreach (var buff in Fighter?.p_buffMgr.getAllBuffs() ?? []) onBeAddBuff(buff);
    }

    void updateBuffPos()
    {
        var (x, row) = (0, 0);
        foreach (var cell in m_addBuffs)
        {
            // A row is 4 * 30 = 120 wide. After three cells of width 30, x is 90, so a cell of
            // width 60 would reach 150 and goes to x 0, y 32 instead. The check x > 0 keeps a cell
            // that is wider than a whole row from leaving an empty row before it.
            if (x > 0 && x + cell.Width > CellsPerRow * CellWidth) (x, row) = (0, row + 1);
            cell.Node.LocalPosition = new Vector3(x, row * RowHeight, 0);
            x += cell.Width;
        }
    }

    void Recycle(BattleBuffCell cell)
    {
        cell.Node.Active = false;
        m_recycleBuffCells.Push(cell);
    }

    BattleBuffCell? CellOf(string key) => m_addBuffs.Find(cell => cell.getData().p_key == key);
    /// <summary>
    /// Compares the buff itself, not its key, so the update methods ignore a buff that has no cell.
    /// </summary>
    BattleBuffCell? CellOf(BattleBuff buff) => m_addBuffs.Find(cell => cell.getData() == buff);

    void _initAbnormal()
    {
        var ailments = m_herodata.get(AttrKeyDefine.ATTR_SELF_ABNORMALS) as Pair<byte>[] ?? [];
        m_abnormalform.Active = ailments.Length > 0;
        m_abnormalmoreLb.Active = ailments.Length > MaxAilments;
        // OfType drops ailments without a skill before Index numbers the rest, so no gap appears:
        // if the second of three has none, the icons are at x 0 and 30.
        var skills = ailments.Take(MaxAilments).Select(ailment => TreatManager.Instance.getUnusualSkill(ailment.first, ailment.second)).OfType<BaseSkillData>();
        foreach (var (i, skill) in skills.Index())
        {
            var cell = MakeCell<BaseAbnormalCell>(m_abnormalprefabGo, m_abnormalform, new Vector3(i * CellWidth, 0, 0));
            cell.p_chooseFunc = chosen => Open(BattleCheckInfoWndType.ABNORMAL, chosen.m_skillId);
            cell.setData(skill);
        }
    }

    void _initTexing()
    {
        foreach (var (i, skill) in (Fighter?.p_battleDeActiveSkillManager.GetAllTeXingSkillDatas() ?? []).Index())
        {
            // The negative offset makes the row grow to the left: 0, -30, -60.
            var cell = MakeCell<BattleTexingCell>(m_texingprefabGo, m_texingform, new Vector3(-i * CellWidth, 0, 0));
            cell.p_onChooseFunc = id => Open(BattleCheckInfoWndType.TEXING, id);
            cell.setData(skill.m_skillId);
            // Set only if there is at least one trait, so that other markers reserve no height for
            // this row.
            hasTraits = true;
        }
    }
}
