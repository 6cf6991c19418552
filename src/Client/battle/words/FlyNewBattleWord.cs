namespace Client;

/// <summary>Shows texts and numbers above fighters. A cell is reused once its text has disappeared.</summary>
public sealed class FlyNewBattleWord : BaseFlyer
{
    /// <summary>The distance by which a new number pushes up older ones. Slightly less than the height of a number.</summary>
    const float BLOOD_RAISE_HEIGHT = 58;
    const int MaxLines = 4;

    readonly ReleasableTemplate m_wordTemplate = new("NewFlyBlood");
    readonly List<FlyBattleWordCell> m_battleFlyList = [];
    readonly Queue<FlyBattleWordCell> m_battleFlyCaches = [];

    /// <summary>The oldest text comes first.</summary>
    public IReadOnlyList<FlyBattleWordCell> VisibleTexts => m_battleFlyList;

    /// <summary>The number of running animations that the texts would cover. The texts are hidden until all of these animations have ended.</summary>
    public int HidingAnimationCount
    {
        get;
        set
        {
            field = value;
            Global.uiMgr?.battleFlyLayer?.Get<UIPanel>()?.Alpha = value > 0 ? 0 : 1;
        }
    }

    public void showBattleFly(GOBaseCreature target, FlyBattleWordCellData.NewBattleFlyType type, long[] args)
    {
        if (target.p_Model is not { p_ModelNode: not null } model || !BattleManager.Instance.IsInbattle) return;
        var data = new FlyBattleWordCellData(type, args, target.p_Data.getValueInt64(AttrKeyDefine.ATTR_ID));
        data.setOwner(model);
        showBattleFly(data);
    }

    public void showBattleFly(FlyBattleWordCellData battleFlydata)
    {
        if (!m_wordTemplate.IsReady) return;
        // Ignores a text that is already shown above the same fighter. If a skill has several targets, its damage can spread to the same fighter
        // several times, and the same text would appear each time.
        if (battleFlydata.type == FlyBattleWordCellData.NewBattleFlyType.EFFECT && m_battleFlyList.Exists(cell => cell.p_data.HasSameText(battleFlydata)))
            return;
        RaiseExsitFly(battleFlydata);
        var cell = obtBloodNode();
        m_battleFlyList.Add(cell);
        cell.p_onShowEndCall = destorybloodObj;
        cell.setData(battleFlydata);
        // If the text had no content, it has already ended, and its cell is no longer in the list.
        if (m_battleFlyList.IndexOf(cell) is >= 0 and var index) KeepApart(index);
    }

    /// <summary>Moves a text away from the older texts of neighbouring fighters, one line at a time.</summary>
    void KeepApart(int index)
    {
        var cell = m_battleFlyList[index];
        var older = m_battleFlyList.GetRange(0, index);
        var isLow = cell.Room < MaxLines * FlyBattleWordCell.WordHeight;
        for (var line = 0; line < MaxLines && older.Find(cell.Covers) is { } other; line++)
            cell.AddLocalPosChange(new Vector3(0, other.Height - cell.Height + (isLow ? -FlyBattleWordCell.WordHeight : FlyBattleWordCell.WordHeight), 0));
    }

    FlyBattleWordCell obtBloodNode()
    {
        if (!m_battleFlyCaches.TryDequeue(out var cell)) return m_wordTemplate.Create(UIManager.Instance.battleFlyLayer).Add<FlyBattleWordCell>();
        cell.Node.Active = true;
        return cell;
    }

    /// <summary>Moves the fighter's older texts up. If they cannot rise far enough, the new text starts below them.</summary>
    void RaiseExsitFly(FlyBattleWordCellData newFly)
    {
        var older = m_battleFlyList.FindAll(cell => cell.p_data.key == newFly.key && cell.p_data.flyType == newFly.flyType);
        if (older.Count == 0) return;
        var step = Math.Clamp(older.Min(static cell => cell.Room), 0, BLOOD_RAISE_HEIGHT);
        foreach (var cell in older) cell.AddLocalPosChange(new Vector3(0, step, 0));
        newFly.localposchangepos = new Vector3(0, Math.Min(0, older.Min(static cell => cell.p_data.localposchangepos.Y) - BLOOD_RAISE_HEIGHT), 0);
    }

    public void destorybloodObj(FlyBattleWordCell cell)
    {
        if (!m_battleFlyList.Remove(cell)) return;
        cell.Node.Active = false;
        m_battleFlyCaches.Enqueue(cell);
    }

    public void UpdatePosWhenCamearChange()
    {
        foreach (var cell in m_battleFlyList) cell.UpdatePosWhenCameraPosChange();
        for (var index = 1; index < m_battleFlyList.Count; index++) KeepApart(index);
    }

    public override void start() => m_wordTemplate.Load();

    public override void update(int time, int interval)
    {
        foreach (var cell in m_battleFlyList) cell.Follow();
    }

    public override void destoryAll()
    {
        foreach (var cell in m_battleFlyCaches.Concat(m_battleFlyList)) cell.Node.Destroy();
        m_battleFlyCaches.Clear();
        m_battleFlyList.Clear();
    }

    public override void Release() => m_wordTemplate.Release();
}
