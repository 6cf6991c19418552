using static Shared.BuildingDefine;

namespace Client;

/// <summary>The buttons around the selected building in the town.</summary>
public sealed partial class BuildingUI : WoxComponent
{
    const string AppearAnimation = "Building";

    /// <summary>
    /// The areas that the building's sign and each of its buttons cover. Each area has a centre, relative to the position of the sign or button, and
    /// a size.
    /// </summary>
    static readonly Vector2 signCenter = new(0, 80), signSize = new(350, 130), buttonCenter = new(0, -12), buttonSize = new(112, 124);

    [Node] Node actionnode;
    [Node("actionnode/center")] Node m_centerpos;

    readonly List<Node> m_showactionBtns = [];
    Building? m_choosingBuilding;
    /// <summary>Returns the data of the selected building. Not stored, since the building's data object can be replaced.</summary>
    BuildingVo? m_choosingBuildingData => m_choosingBuilding?.GetBuildingData();

    static bool IsAtHome => BuildingCityManager.Instance.P_IsInSelfBuildingScene;

    public void Init()
    {
        BindButtons();
        Subscribe(Event.BUILDING_TIME_UPDATE, OnRepairChange);
        Subscribe(Event.BUILDING_ENDURANCE, OnRepairChange);
    }

    public void SetOnChooseBuilding(Building building)
    {
        m_choosingBuilding = building;
        UpdataPos();
        updateShowType();
    }

    public void SetNoChooseBuilding() => m_choosingBuilding = null;

    /// <summary>Moves the buttons to the building after the camera has moved.</summary>
    public void UpdataPos()
    {
        if (m_choosingBuilding is not null) actionnode.Position = GameUtils.ChangePosFormWorldToUI(m_choosingBuilding.GetCurPosition());
    }

    /// <summary>
    /// Finds a position on the screen where the building's marker and buttons overlap none of the given areas. Returns the free position that is
    /// nearest to the given one, or the given one if no position is free.
    /// </summary>
    /// <param name="position">The building's position on the screen, now or after a movement of the camera.</param>
    public Vector2 FindFreePosition(Vector2 position, IReadOnlyList<UiRectangle> others)
    {
        if (m_choosingBuilding is null) return position;
        var sign = (GameUtils.ChangePosFormWorldToUI(m_choosingBuilding.GetTopPosition()) - GameUtils.ChangePosFormWorldToUI(m_choosingBuilding.GetCurPosition())).AsVector2() + signCenter;
        UiRectangle[] buttons = [.. Enumerable.Range(1, m_showactionBtns.Count)
            .Select(n => UiRectangle.Around(position + (m_centerpos.Find($"pos{m_showactionBtns.Count}_{n}")?.LocalPosition ?? default).AsVector2() + buttonCenter, buttonSize))];
        var room = UiRectangle.Around(Vector2.Zero, new(World.Ui.View.Width, World.Ui.View.Height));
        // Tries lower and lower positions for the marker. In a close-up, there is not enough space above a tall building.
        for (var height = 1f; height > 0; height -= 0.1f)
            if (FreeSpace.FindOffset([UiRectangle.Around(position + sign * height, signSize), .. buttons], others, room) is { } way) return position + way;
        return position;
    }

    void OnRepairChange(int id)
    {
        if (!Node.ActiveInHierarchy || m_choosingBuildingData is not { } data || data.p_id != id) return;
        if (data.GetIsNeedRepair() != Button("repairBtn").Active) updateShowType();
    }

    void updateShowType()
    {
        foreach (var button in m_showactionBtns) button.Active = false;
        m_showactionBtns.Clear();
        if (m_choosingBuildingData is not { } data) return;
        m_showactionBtns.AddRange((IsAtHome ? OwnButtons(data) : VisitedButtons(data)).Select(Button));
        UpdateIcons(data);
        PlayShowActions();
    }

    static IEnumerable<string> OwnButtons(BuildingVo data)
    {
        yield return "infoBtn";
        if (data.GetIsNeedRepair()) yield return "repairBtn";
        foreach (var name in ButtonsOf(data.p_type)) yield return name;
        if (data.GetIsFruitTree()) yield return "fruitBtn";
        else if (data.p_protodata.own_type == (int)BuildingMainOwnType.GAME_MACHINE) yield return "playgameBtn";
    }

    static IEnumerable<string> VisitedButtons(BuildingVo data)
    {
        var name = (BuildingType)data.p_type switch
        {
            BuildingType.WISHPOOL => "wishBtn",
            BuildingType.SNACKBAR => "foodshopBtn",
            BuildingType.FARM => "farmBtn",
            _ => null,
        };
        // Leaves out the button for the building's main function if the building is a ruin.
        if (name is not null && data.GetIsHaveFunc()) yield return name;
        if (data.GetIsFruitTree()) yield return "fruitBtn";
    }

    static string[] ButtonsOf(int type) => (BuildingType)type switch
    {
        BuildingType.MAIN_BASE => ["dormitoryBtn"],
        BuildingType.TRAINING => ["trainBtn", "breakthroughBtn", "UpdateSpecialBtn"],
        BuildingType.FACTORY => ["makeBtn"],
        BuildingType.TREATMENT => ["treatSelfBtn", "treatmentBtn"],
        BuildingType.MIRROR => ["mirrorBtn"],
        BuildingType.BARGE => ["gatherBtn"],
        >= BuildingType.ELECTRICITY_PRODUCT and <= BuildingType.GAMMA_PRODUCT => ["gainBtn"],
        BuildingType.FARM => ["farmBtn"],
        BuildingType.SNACKBAR => ["foodBtn", "foodshopBtn"],
        BuildingType.WISHPOOL => ["wishBtn"],
        _ => [],
    };

    /// <summary>Shows the buttons. Their positions depend on how many there are.</summary>
    void PlayShowActions()
    {
        GuideManager.Instance.HideCurGuideShow();
        for (var i = 0; i < m_showactionBtns.Count; i++)
        {
            var button = m_showactionBtns[i];
            button.Position = m_centerpos.Find($"pos{m_showactionBtns.Count}_{i + 1}")?.Position ?? Vector3.Zero;
            button.Active = true;
            button.Get<QorPlayAnimtion>()?.Play(AppearAnimation, canReset: true);
        }
        GuideManager.Instance.ShowCurGuideShow(true);
    }

    Node Button(string name) => actionnode.Find(name)!;
}
