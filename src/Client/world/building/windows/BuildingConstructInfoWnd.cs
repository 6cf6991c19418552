using static Shared.BuildingDefine;

namespace Client;

/// <summary>
/// Shows the types of buildings that the player can build, one at a time. The player chooses a type here, and afterwards places the building in the
/// town.
/// </summary>
public sealed partial class BuildingConstructInfoWnd() : BuildingCostWnd("BUILDING_CONSTRUCT_TITLE_STR")
{
    [Argument] BuildingConstructInfoWndData m_data;
    [Node("shownode/buildinginfo/leftinfo/leftrowSp")] Node m_leftrow;
    [Node("shownode/buildinginfo/leftinfo/rightrowSp")] Node m_rightrow;
    [Node("shownode/buildinginfo/leftinfo/modelnode")] Node m_modelnode;
    [Node("shownode/buildinginfo/leftinfo/restipnode")] Node m_restipnode;
    [Node("shownode/buildinginfo/rightinfo/constructBtn")] Node m_constructBtn;
    [Node("shownode/buildinginfo/rightinfo/immeconstructBtn")] Node m_immeconstructBtn;
    [Node("shownode/buildinginfo/rightinfo/middlenode")] Node m_middlenode;

    int m_curshowindex;
    System.Numerics.Vector3 buttonPosition;

    int Type => m_data.p_buildingtypes[m_curshowindex];

    protected override void OnArguments() => m_curshowindex = m_data.p_firstchooseIndex;

    protected override void init() => buttonPosition = m_constructBtn.LocalPosition;

    protected override void registEvent()
    {
        base.registEvent();
        m_leftrow.OnClick(() => TurnPage(-1));
        m_rightrow.OnClick(() => TurnPage(1));
        m_constructBtn.OnClick(() => Construct(0));
        m_immeconstructBtn.OnClick(() => Construct(1));
    }

    protected override void initWnd() => ShowType();

    void TurnPage(int step)
    {
        var next = Math.Clamp(m_curshowindex + step, 0, m_data.p_buildingtypes.Count - 1);
        if (next == m_curshowindex) return;
        m_curshowindex = next;
        ShowType();
    }

    void ShowType()
    {
        var (rules, type) = (BuildingManager.Instance, Type);
        var data = new BuildingVo(type, 0, (byte)BuildingDirection.RIGHT);
        ShowPicture(data.p_protodata, type, 0);
        ShowCount(type);
        ShowCategory(data);
        Write(Right, "usenode/useLb", PurposeOf(data));
        ShowCost(rules.GetBuildingConstructCostRes(type));
        ShowTime(m_constructBtn, m_immeconstructBtn, rules.GetBuildingConstructCostTime(type));
        m_immeconstructBtn.Active &= data.GetCanImmeLevelUp();
        m_constructBtn.LocalPosition = m_immeconstructBtn.Active ? buttonPosition : m_middlenode.LocalPosition;
        (m_leftrow.Active, m_rightrow.Active) = (m_curshowindex > 0, m_curshowindex + 1 < m_data.p_buildingtypes.Count);
    }

    /// <summary>
    /// Returns a text with the building's purpose. For resource buildings, adds the production per hour, so that the player can compare them.
    /// </summary>
    static string PurposeOf(BuildingVo data)
    {
        var (use, output) = (Text(data.p_protodata.usekey), GetEffectOutputFormResType(data.GetGainResId()));
        if (!BuildingManager.GetBuildingLevelUpChangeEffects(data.p_type, 0).TryGetValue(output, out var outputPerHour)) return use;
        return $"{use}\n{HtmlUtils.getUIColorText($"{Text(building_effect_proto.Instance.FindById(output)?.name ?? "")} +{NumberTexts.Of(outputPerHour)}", ColorDefine.NEW_YELLOW_HTML)}";
    }

    /// <summary>
    /// Shows how many buildings of the same category the player has and can have. For a resource building, instead shows which other building limits
    /// the number.
    /// </summary>
    void ShowCategory(BuildingVo data)
    {
        m_restipnode.Active = data.GetIsResBuilding();
        m_modelnode.Active = !m_restipnode.Active;
        var other = building_proto.Instance.FindById(GetEffectBuildingDependBuildingType(data.p_type));
        Write(m_restipnode, "tipsLb", Text("BUILDING_RES_TIP_STR", Text(other?.namekey ?? "")));
        var kind = data.GetBuildingShowType();
        ShowCategory(kind);
        Write(m_modelnode, "numLb", Text("BUILDING_EDITOR_LIMIT_STR", BuildingManager.Instance.GetBuildingShowTypeCurNum(kind), BuildingManager.Instance.GetBuildingShowTypeMaxNum(kind)));
    }

    void Construct(byte immediately)
    {
        if (!DoCheckCondtion()) return;
        var type = Type;
        if (immediately == 1) AskToSkipTime(BuildingManager.Instance.GetBuildingConstructCostTime(type), Place);
        else Place();

        void Place()
        {
            PopWindowManager.Instance.hideAll();
            BuildingCityManager.Instance.CreateNewBuilding(type, immediately);
        }
    }

    bool DoCheckCondtion()
    {
        if (ZombieTideManager.Instance.GetIsInZombieClean())
        {
            NotifyError("BUILDING_CAN_NOT_CREATE_IN_ZOMBIE");
            return false;
        }
        if (!BuildingManager.Instance.GetCanConstructWithResCondition(Type))
        {
            NotifyError("BUILDING_CONSTRUCT_RES_UNENOUGH_TIP");
            FlashMissingResources();
            return false;
        }
        if (!BuildingManager.Instance.GetBuildingArriveMaxByShowType(new BuildingVo(Type, 0, 1).GetBuildingShowType())) return true;
        NotifyError("BUILDING_MAIN_TYPE_ENOUGH_TIP");
        return false;
    }
}
