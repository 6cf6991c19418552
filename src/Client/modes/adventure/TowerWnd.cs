/*
 * Provides the common part of tower windows: a list of floors, and beside it the boss, the
 * enemies' level and the possible rewards of the selected floor. Subclasses supply the floors, the
 * cells, the first selection and the rules for fighting. initWnd loads and sorts the floors, fills
 * the list and selects one. This selection and later clicks on cells both pass through
 * OnChooseCell, which stores the ID, redraws the two affected cells and calls InitRightInfo. The
 * cells do not store whether they are selected, but ask the window through a callback.
 */
namespace Client;

/// <summary>A floor of a tower.</summary>
/// <param name="Boss">The ID of the boss's model, which also identifies the kind of monster.</param>
/// <param name="Stage">The ID of the stage with the enemies.</param>
public readonly record struct TowerFloor(int Id, int Index, int Boss, List<IntegerList> Finds, int Stage);

/// <summary>The base of tower windows. Shows the floors, and the boss and the rewards of the selected floor.</summary>
public abstract partial class TowerWnd : BaseWnd
{
    const float RewardScale = 0.8f;

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("top")] Node top;
    [Node("landtex")] protected Node landtex;
    [Node("lefttop/bgsp/floortitleLb")] UILabel floortitleLb;
    [Node("lefttop/floorview/content")] QorGridList m_grid;
    [Node("righttop/reward/droppre/previewstrLb")] UILabel previewstrLb;
    [Node("righttop/reward/droppre/dropview/content")] QorGridList m_dropgrid;
    [Node("infonode/bosstex")] Node bosstex;
    [Node("infonode/nameSp/bossLb")] UILabel bossLb;
    [Node("infonode/foesLb")] UILabel foesLb;
    [Node("infonode/challengeBtn")] UISprite challengeBtn;
    [Node("infonode/challengeBtn/btnLb")] protected UILabel challengeLb;

    RotateModel m_boss = null!;

    /// <summary>The ID of the chosen floor, or -1 if none has been chosen yet.</summary>
    protected int m_choosefloorId { get; private set; } = -1;

    /// <summary>
    /// Sorted by TowerFloor.Index. A position in this array is not a floor ID; IndexOf converts an
    /// ID into a position.
    /// </summary>
    protected TowerFloor[] Floors { get; private set; } = [];

    protected abstract IEnumerable<TowerFloor> FindFloors();
    protected abstract FloorCell MakeCell(Node node);

    /// <summary>The index in <see cref="Floors"/> of the floor that is selected first.</summary>
    protected abstract int FindInitialFloor();

    protected abstract bool CanFight(int floor);
    protected abstract void onClickChallenge();

    protected override void init()
    {
        AddTitleBar(top).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        // The handler is attached before m_grid.init(), so that no cell is created without its
        // callbacks.
        m_grid.OnCreateCell += node =>
        {
            var cell = MakeCell(node);
            (cell.p_choosecallFunc, cell.p_getIsChooseFunc) = (OnChooseCell, GetIsChooseChapter);
        };
        m_grid.init();
        bosstex.Active = true;
        m_boss = bosstex.Add(new RotateModel { p_needHeadFace = false });
        // Stays hidden until initWnd knows whether there is a floor to challenge.
        challengeBtn.Node.Active = false;
    }

    protected override void initFixLb()
    {
        floortitleLb.Text = Text("ADVENTURE_FLOOR_TITLE_STR");
        previewstrLb.Text = Text("ADVENTURE_REWARD_PRE_TITLE_STR");
        challengeLb.Text = Text("ADVENTURE_CHALLENGE_BTN_STR");
    }

    protected override void onInitLoadCompleted()
    {
        m_dropgrid.cellTemplateObj = CreateHiddenCell(itemCell);
        m_dropgrid.setDampenMove(15, 70, 50);
        m_dropgrid.InitWith<BaseItemCell>(static cell => (cell.is_needShowCount, cell.Node.LocalScale) = (false, new Vector3(RewardScale)));
    }

    /// <summary>
    /// A subclass that overrides this must call the base method, or the challenge button will not
    /// react.
    /// </summary>
    protected override void registEvent() => challengeBtn.Node.OnClick(onClickChallenge);

    protected override void initWnd()
    {
        initLeftLevels();
        challengeBtn.Node.Active = Floors.Length > 0;
    }

    void initLeftLevels()
    {
        // Floors must be assigned before FindInitialFloor runs, since implementations search this
        // array.
        Floors = [.. FindFloors().OrderBy(static floor => floor.Index)];
        // FindInitialFloor may return -1, for example when no floor is unlocked. The first floor
        // is selected then.
        var index = Math.Max(0, FindInitialFloor());
        // The cells' data are floor IDs, by which UpdateCell finds them again. The grid receives
        // the position plus one, so index 4 is passed as 5.
        m_grid.SetData([.. Floors.Select(static floor => (object)floor.Id)], index + 1, true, true);
        // Without floors, index is 0 and so is the length. Nothing is selected, and
        // m_choosefloorId remains -1.
        if (index < Floors.Length) OnChooseCell(Floors[index].Id);
    }

    /// <summary>
    /// Returns -1 if the floor is not in the list.
    /// </summary>
    protected int IndexOf(int floorId) => Array.FindIndex(Floors, floor => floor.Id == floorId);

    public bool GetIsChooseChapter(int floorId) => floorId == m_choosefloorId;

    public void OnChooseCell(int floorId)
    {
        // A second click on the selected floor does not load the boss and the rewards again.
        if (floorId == m_choosefloorId) return;
        var before = m_choosefloorId;
        // Must be set before the cells are updated, because they call GetIsChooseChapter, which
        // compares with this value. Otherwise the old cell would stay marked.
        m_choosefloorId = floorId;
        UpdateCell(before);
        UpdateCell(floorId);
        InitRightInfo();
    }

    /// <summary>
    /// Does nothing if the grid returns no FloorCell for the ID, as for the -1 that OnChooseCell
    /// passes on the first selection.
    /// </summary>
    protected void UpdateCell(int floorId) => (m_grid.GetCellById(floorId) as FloorCell)?.UpdateChooseState();

    protected virtual void InitRightInfo()
    {
        // Leaves the right side unchanged if no floor is selected or the ID is unknown. Otherwise
        // the pattern stores the position in index.
        if (IndexOf(m_choosefloorId) is not (>= 0 and var index)) return;
        var floor = Floors[index];
        m_boss.setDataWithRateType(floor.Boss, ModelDefine.ModelShowRateType.MONSTER, null);
        (bossLb.Text, foesLb.Text) = (Text($"MONSTER_{floor.Boss}_NAME"), StageLeader.LevelText(floor.Stage));
        // Shows by color whether the floor can be fought. Implementations of onClickChallenge
        // still have to handle a floor that cannot, as LimitAdventureWnd does by showing the
        // unlock condition.
        UIUtils.SetEnabledColor(challengeBtn, CanFight(floor.Id));
        m_dropgrid.SetData([.. ItemRow.Items(floor.Finds)]);
    }
}

/// <summary>A floor in the list. Its lamp is lit if the floor is unlocked.</summary>
[Template("Adventure/AdventureCell")]
public abstract partial class FloorCell : NewQorBaseCell<int>
{
    const string OpenSign = "sign_petrol", ClosedSign = "sign_off";

    /// <summary>
    /// TowerWnd sets both callbacks when the grid creates the cell. Without them, a click does
    /// nothing and the cell never appears selected.
    /// </summary>
    public Action<int>? p_choosecallFunc;
    public Func<int, bool>? p_getIsChooseFunc;

    [Node("node/bgsp")] UISprite bgsp;
    [Node("node/bgsp/levelLb")] UILabel levelLb;
    [Node("node/bgsp/locksp")] Node locksp;
    [Node("node/bgsp/selectsp")] Node selectsp;
    [Node("node/bgsp/prizeSp")] Node prizeSp;

    int m_levelId => m_data;

    protected abstract string? NameOf(int level);
    protected abstract bool IsOpen(int level);

    /// <summary>Whether the floor is won but its first-clear reward has not been claimed.</summary>
    protected virtual bool HasPrize(int level) => false;

    protected override void initCell()
    {
        levelLb.Text = Text(NameOf(m_levelId));
        locksp.Active = !IsOpen(m_levelId);
        // Derived from the lock's visibility rather than from a second call of IsOpen, so that the
        // lamp and the lock always agree.
        bgsp.SpriteName = locksp.Active ? ClosedSign : OpenSign;
        UpdateChooseState();
    }

    /// <summary>
    /// Refreshes the prize mark as well as the selection, so a subclass can call UpdateCell after a
    /// prize has changed.
    /// </summary>
    public void UpdateChooseState() => (selectsp.Active, prizeSp.Active) = (p_getIsChooseFunc?.Invoke(m_levelId) == true, HasPrize(m_levelId));

    public override void OnCellClick() => p_choosecallFunc?.Invoke(m_levelId);

    protected override void registEvent()
    {
        bgsp.Node.GetOrAdd<QorDragScrollView>();
        bgsp.Node.OnClick(OnCellClick);
    }
}
