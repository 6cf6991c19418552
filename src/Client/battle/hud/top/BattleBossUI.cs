using Page = Client.BattleCheckInfoWnd.BattleCheckInfoWndType;

namespace Client;

/// <summary>The boss's panel: portrait, name, health, buffs, and the rounds until the next skill.</summary>
[Template("Battle/BattleBossHead")]
public sealed partial class BattleBossUI : WoxComponent
{
    const int MaxBuffs = 4, BuffWidth = 35, TraitWidth = 42, NameGap = 10;

    [Node("infonode/head/headsp")] UISprite m_headSp;
    [Node("infonode/head/levelLb")] UILabel m_levelLb;
    [Node("infonode/head/nameLb")] UILabel m_nameLb;
    [Node("infonode/hpbgsp")] Node m_hpform;
    [Node("infonode/hpbgsp/hpsp")] UIProgressBar m_hpbar;
    [Node("infonode/hpbgsp/TemBloodSp")] UIProgressBar m_tembloodBar;
    [Node("infonode/hpbgsp/BloodeffectSp")] UIProgressBar m_bloolEffectBar;
    [Node("infonode/cooltime")] Node m_skillCdform;
    [Node("infonode/cooltime/timebgsp")] Node m_skillCdBtn;
    [Node("infonode/cooltime/cooltimeLb")] UILabel m_skillCdLb;
    [Node("infonode/buff")] Node m_buffform;
    [Node("infonode/buff/BuffCell")] Node m_bufftemplateGo;
    [Node("infonode/texing")] Node m_texingform;
    [Node("infonode/texing/TeXingCell")] Node m_texingtemplateGo;
    [Node("infonode/checkcollider")] Node m_checkGo;

    readonly List<BattleTexingCell> m_texingCell = [];
    /// <summary>
    /// The icons of the boss's buffs, by their position in the row. If a buff has ended, its entry is null until a new buff takes the position.
    /// </summary>
    readonly List<BattleBuffCell?> m_addBuffs = [];
    readonly Stack<int> freeSlots = [];

    CellPool<BattleBuffCell>? pool;
    HpChangeTweenTypeTwo m_hptween = null!;
    SkillCountdown countdown = null!;
    BattleBaseController? m_bosscontroller;

    public void SetData(BattleBaseController boss)
    {
        m_bosscontroller?.p_data.removeUpdateListener(ATTR_HP, onHpChange);
        m_bosscontroller = boss;
        boss.p_data.addUpdateListener(ATTR_HP, onHpChange);
        if (pool is null) Build();
        InitUI(boss);
    }

    void Build()
    {
        m_hptween = m_hpform.GetOrAdd<HpChangeTweenTypeTwo>();
        m_hptween.SetHpChangeUI(m_hpbar, m_tembloodBar, null, m_bloolEffectBar);
        countdown = new(m_skillCdform.GetOrAdd<QorPlayAnimtion>(), m_skillCdLb);
        pool = new(m_bufftemplateGo, m_buffform, cell => cell.p_onClickFunc = buff => Open(Page.BUFF, buff));
        m_bufftemplateGo.Active = m_texingtemplateGo.Active = false;
        m_checkGo.OnClick(() => Open(Page.NULL, null));
        m_skillCdBtn.OnClick(() => Open(Page.CD_SKILL, null));
    }

    void Open(Page page, object? first) => BattleManager.Instance.DoOpenBattleBuffInfoWnd(m_bosscontroller, page, first);

    void InitUI(BattleBaseController boss)
    {
        RoleUtil.setBossIconByModelResId(m_headSp, boss.p_data.getValueInt32(ATTR_CLOTH_DISPLAYID));
        m_levelLb.Text = Text("COMMON_BIG_LEVEL_STR", boss.p_data.getValueInt32(ATTR_LEVEL));
        m_nameLb.Node.LocalPosition = m_nameLb.Node.LocalPosition with { X = m_levelLb.Node.LocalPosition.X + m_levelLb.Width + NameGap };
        m_nameLb.Text = boss.p_data.getValueString(ATTR_NAME) ?? "";
        countdown.Show(boss, isfirst: true);
        initHp();
        initTexing(boss);
        updateBuff(boss);
    }

    void initHp()
    {
        var data = m_bosscontroller!.p_data;
        var max = Math.Max(1, data.getValueInt64(ATTR_HPMAX));
        (m_hpbar.Value, m_tembloodBar.Value) = (Math.Min(1, (float)data.getCurFixHp() / max), Math.Min(1, (float)data.getCurHp() / max));
    }

    /// <param name="args">If the first argument is false, another change of the health follows immediately, so the panel must not be hidden yet.</param>
    void onHpChange(int key, object? oldValue, object? newValue, object?[] args)
    {
        var data = m_bosscontroller!.p_data;
        m_hptween.PlayForwad(data.getCurHp(), data.getCurFixHp(), data.getValueInt64(ATTR_HPMAX), true, args is [false, ..] ? null : HideIfDead);
    }

    /// <summary>Hides the panel of a dead boss once the health bar is empty.</summary>
    void HideIfDead()
    {
        initHp();
        if (m_bosscontroller!.isDeadHp) Node.Active = false;
    }

    public void OnBossSkillCdChange(bool isfirst)
    {
        if (m_bosscontroller is { } boss) countdown.Show(boss, isfirst);
    }

    void initTexing(BattleBaseController boss)
    {
        m_texingCell.ForEach(static cell => cell.Node.Destroy());
        m_texingCell.Clear();
        foreach (var skill in boss.p_battleDeActiveSkillManager.GetAllTeXingSkillDatas())
        {
            var cell = m_texingtemplateGo.Clone(m_texingform).GetOrAdd<BattleTexingCell>();
            cell.Node.LocalPosition = new Vector3(-TraitWidth * m_texingCell.Count, 0, 0);
            cell.p_onChooseFunc = id => Open(Page.TEXING, id);
            cell.setData(skill.m_skillId);
            cell.Node.Active = true;
            m_texingCell.Add(cell);
        }
    }

    void updateBuff(BattleBaseController boss)
    {
        foreach (var cell in m_addBuffs.OfType<BattleBuffCell>()) pool!.Return(cell);
        m_addBuffs.Clear();
        freeSlots.Clear();
        foreach (var buff in boss.p_buffMgr.getAllBuffs()) onBeAddBuff(buff);
    }

    /// <summary>
    /// Shows the icon of a new buff. If the panel does not exist yet, does nothing: the panel shows all existing buffs when it opens.
    /// </summary>
    public void onBeAddBuff(BattleBuff? buff)
    {
        if (pool is null || buff is not { IsNeedShowIcon: true } || CellOf(buff.p_key) is not null) return;
        if (m_addBuffs.Count - freeSlots.Count >= MaxBuffs) return;
        var cell = pool.Take();
        cell.setData(buff);
        if (freeSlots.TryPop(out var slot)) m_addBuffs[slot] = cell;
        else m_addBuffs.Add(cell);
        updateBuffPos();
    }

    public void onBuffRemoved(BattleBuff buff)
    {
        if (CellOf(buff.p_key) is not { } cell) return;
        var slot = m_addBuffs.IndexOf(cell);
        m_addBuffs[slot] = null;
        freeSlots.Push(slot);
        pool!.Return(cell);
        updateBuffPos();
    }

    public void onBuffRoundUpdate(BattleBuff buff) => CellOf(buff.p_key)?.updateLeftRound();
    public void OnBuffDurationChange(BattleBuff buff) => CellOf(buff.p_key)?.UpdateCapacity();
    public void onBuffLevelUpdate(BattleBuff buff) => CellOf(buff.p_key)?.UpdateBuffLevel();

    // These two methods do nothing by themselves. Scripts can replace them.
    public void OnSetMonsterPreSkill() { }
    public void onHeroRoundIn(long heroId) { }

    void updateBuffPos()
    {
        foreach (var (i, cell) in m_addBuffs.OfType<BattleBuffCell>().Index()) cell.Node.LocalPosition = new Vector3(i * BuffWidth, 0, 0);
    }

    BattleBuffCell? CellOf(string key) => m_addBuffs.Find(cell => cell?.getData().p_key == key);

    protected override void onDestroyed() => m_bosscontroller?.p_data.removeUpdateListener(ATTR_HP, onHpChange);
}
