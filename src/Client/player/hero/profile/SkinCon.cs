namespace Client;

/// <summary>
/// Dyes a hero's clothes. The player picks a colour from the hero's palette for each part and saves all of them together. Unsaved colours are only
/// shown on the model.
/// </summary>
[Template("HeroInfo/SkinNode")]
public sealed partial class SkinCon : BaseWnd
{
    const int SKIN_ALLCOLOR_COUNT = 6, MAX_COLORCOUNT = 12;
    const int CellWidth = 76, CellHeight = 74, Columns = 6, PartWidth = 100;
    const int Weapon = 3, BreakThroughCondition = 1;

    /// <summary>The parts of the body in each group. The parts of a group are unlocked together.</summary>
    static readonly int[][] parts = [[1, 2, 3], [4], [5, 6]];

    [Argument] BaseData m_data;
    [Node("BodyNode/Node{1..3}")] Node[] m_bodyNodes;
    [Node("BodyNode/bodycolornode")] Node m_partsNode;
    [Node("BodyNode/bodycolornode/locktipLb")] UILabel m_locktipLb;
    [Node("BodyNode/bodycolornode/ColorCell")] Node m_partGo;
    [Node("ColorNode/ChooseNode/cellposnode")] Node m_cellsNode;
    [Node("ColorNode/ChooseNode/cellposnode/CellNode")] Node m_cellGo;
    [Node("ColorNode/ChooseNode/changenode")] Node m_changeNode;
    [Node("ColorNode/ChooseNode/changenode/changBtn")] Node m_changeBtn;
    [Node("ColorNode/ChooseNode/initnode")] Node m_initNode;
    [Node("ColorNode/ChooseNode/initnode/initBtn")] Node m_initBtn;
    [Node("SaveBtn")] Node m_saveBtn;
    [Node("revertBtn")] Node m_revertBtn;

    /// <summary>The palette index that was picked for each part but not saved yet.</summary>
    readonly Dictionary<int, int> m_colorchoose = [];
    readonly List<SkinBodyColorCell> m_bodycolorCells = [];
    RecordSubscriptions recordSubscriptions = null!;
    SkinBodyCell[] m_bodyCells = [];
    SkinCell[] m_skinCells = [];
    HeroInfoPanel? m_panel;
    servant_hero_protoItem? m_protoData;
    /// <summary>The part of the body for which the player is picking a colour. 0 if no part can be dyed.</summary>
    int m_choosebodypartindex;

    long HeroId => m_data.getValueInt64(ATTR_ID);

    Ternary<int>[] Palette => m_data.get(ATTR_SELF_TINTS_RANGE) as Ternary<int>[] ?? [];

    Ternary<int>[] SavedColours => m_data.get(ATTR_SELF_TINTS) as Ternary<int>[] ?? [];

    /// <summary>Sets the panel whose model shows the picked colours.</summary>
    public void setChooseColorAction(HeroInfoPanel panel)
    {
        m_panel = panel;
        panel.ModelShown += ShowPartColours;
    }

    protected override void onCreated() => recordSubscriptions = ListenToRecord((ATTR_SELF_TINTS_RANGE, (_, _, _, _) => OnTintsRangeChange()));

    protected override void OnArguments()
    {
        m_protoData = HeroUtil.Row(m_data);
        m_colorchoose.Clear();
        recordSubscriptions.SwitchTo(m_data);
    }

    protected override void init()
    {
        m_bodyCells = [.. m_bodyNodes.Select(node => node.Add<SkinBodyCell>())];
        m_skinCells = [.. Enumerable.Range(0, MAX_COLORCOUNT).Select(MakeSwatch)];
        m_costitemSp.SpriteName = ItemUtil.getIconPath(DyeItemId);
        m_costgoldSp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.GOLD, 0, true);
    }

    protected override void registEvent()
    {
        foreach (var (i, group) in m_bodyNodes.Index()) group.OnClick(() => OnChooseBody(i + 1));
        m_saveBtn.OnClick(onClickSubmit);
        m_revertBtn.OnClick(onClickRevert);
        m_initBtn.OnClick(onClickInit);
        m_changeBtn.OnClick(onClickChange);
        Subscribe(Event.HERO_TINT, OnTintChange);
        // A reset also discards the colours that the player has picked but not saved.
        Subscribe(Event.HERO_RESET_SUT, OnTintsRangeChange);
    }

    protected override void initWnd()
    {
        for (var i = 0; i < m_bodyCells.Length; i++) m_bodyCells[i].Show(i + 1, GetBoayIsLock(i + 1));
        InitSkinUI();
        RefreshOnChange(InitCost);
        var isOpen = GetBoayIsLock(1);
        m_locktipLb.Node.Active = !isOpen;
        m_initNode.Active = isOpen;
        m_changeNode.Active = isOpen;
        foreach (var cell in m_skinCells) cell.SetIsLocked(!isOpen);
        m_choosebodypartindex = 0;
        if (isOpen) UpdateChooseBodyIndex(1);
    }

    protected override void onDisabled() => m_panel?.getRoleModel().SetFocusWeaponOn(false);

    SkinCell MakeSwatch(int index)
    {
        var node = m_cellGo.Clone(m_cellsNode);
        node.Active = true;
        node.LocalPosition = new(index % Columns * CellWidth, index / Columns * -CellHeight, 0);
        var cell = node.Add<SkinCell>();
        cell.Bind(() => OnChooseSkinCell(index));
        return cell;
    }

    List<int>? ConditionOf(int group) => m_protoData?.Color.ElementAtOrDefault(group - 1)?.list;

    /// <summary>Returns true if the group is unlocked, despite the method's name.</summary>
    bool GetBoayIsLock(int group) => ConditionOf(group) is [var type, var value, ..] && HeroInfoManager.Instance.testOpenState(m_data, type, value);

    void OnChooseBody(int group)
    {
        if (GetBoayIsLock(group)) UpdateChooseBodyIndex(group);
        else if (ConditionOf(group) is [var type, var value, ..])
            Notify(type == BreakThroughCondition ? "SKIN_CONDITION_1" : "SKIN_CONDITION_2", value);
    }

    void UpdateChooseBodyIndex(int group)
    {
        for (var i = 0; i < m_bodyCells.Length; i++) m_bodyCells[i].SetSelected(i + 1 == group);
        m_panel?.getRoleModel().SetFocusWeaponOn(group == Weapon);
        var shown = parts[group - 1];
        while (m_bodycolorCells.Count < shown.Length) m_bodycolorCells.Add(m_partGo.Clone(m_partsNode).Add<SkinBodyColorCell>());
        for (var i = 0; i < m_bodycolorCells.Count; i++)
        {
            var cell = m_bodycolorCells[i];
            cell.Node.Active = i < shown.Length;
            if (i >= shown.Length) continue;
            cell.Node.LocalPosition = new(UIUtils.GetCellPosByMiddle(PartWidth, i + 1, shown.Length), 0, 0);
            cell.Show(shown[i], UpdateChooseBodyPartIndex);
        }
        ShowPartColours();
        UpdateChooseBodyPartIndex(shown[0]);
    }

    void UpdateChooseBodyPartIndex(int part)
    {
        m_choosebodypartindex = part;
        foreach (var cell in m_bodycolorCells) cell.SetSelected(cell.Part == part);
        UpdateSkinCellChanged();
    }

    void UpdateSkinCellChanged()
    {
        for (var i = 0; i < m_skinCells.Length; i++) m_skinCells[i].SetIsChoosed(m_colorchoose.TryGetValue(m_choosebodypartindex, out var pick) && pick == i);
    }

    /// <summary>Picks a colour for the selected part, or removes the pick if the player taps the same colour again.</summary>
    void OnChooseSkinCell(int index)
    {
        if (WarnIfNothingUnlocked()) return;
        if (m_colorchoose.TryGetValue(m_choosebodypartindex, out var pick) && pick == index) m_colorchoose.Remove(m_choosebodypartindex);
        else m_colorchoose[m_choosebodypartindex] = index;
        OnColorChange();
    }

    bool WarnIfNothingUnlocked()
    {
        if (m_choosebodypartindex == 0) Notify("SKIN_UNOPEN_TIP_STR");
        return m_choosebodypartindex == 0;
    }

    void OnColorChange()
    {
        UpdateSkinCellChanged();
        var undyed = new Ternary<int> { first = -1 };
        m_panel?.UpdateColor([.. Enumerable.Range(1, SKIN_ALLCOLOR_COUNT).Select(part => ChosenColourOf(part) ?? SavedColours.ElementAtOrDefault(part - 1) ?? undyed)]);
        ShowPartColours();
    }

    Ternary<int>? ChosenColourOf(int part) => m_colorchoose.TryGetValue(part, out var pick) ? Palette.ElementAtOrDefault(pick) : null;

    void ShowPartColours()
    {
        foreach (var cell in m_bodycolorCells) cell.SetColour(GetBodyColor(cell.Part));
    }

    Color GetBodyColor(int part) =>
        ChosenColourOf(part) is { } pick ? ColorUtils.hsvInt2rgbC(pick) : m_panel?.getRoleModel().GetAvatarCurColor(part) ?? Color.White;

    void InitSkinUI()
    {
        var palette = Palette;
        for (var i = 0; i < m_skinCells.Length; i++) m_skinCells[i].SetColour(palette.ElementAtOrDefault(i));
        UpdateSkinCellChanged();
    }
}
