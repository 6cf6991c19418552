/*
 * Shows what clearing an obstacle requires and sends the request. OnArguments finds the obstacle's
 * row, which Price and the checks read, so it has to run before initWnd and before any click.
 * Remove needs a sufficient main base level, enough ELECTOR and a free cart, while RemoveAtOnce
 * tests only the Gold. ShowRequirements and Remove call the same check methods, so the marks and
 * the outcome of a click follow the same rules.
 */
namespace Client;

/// <summary>Lets the player clear an obstacle in the town. This costs Power and takes time, or costs Gold and happens immediately.</summary>
public sealed partial class BuildingRemoveWnd : BaseWnd
{
    const string Info = "actionnode/shownode/contentnode/leftinfo/", Bottom = "actionnode/shownode/Bottom/";

    [Argument] BuildingVo building;
    [Node(Info + "conditionnode/conditionLb")] UILabel m_conditionLb;
    [Node(Info + "conditionnode/tipSp")] Node m_conditiontipSp;
    [Node(Info + "electronode/electorLb")] PriceLabel m_electorLb;
    [Node(Info + "electronode/tipSp")] Node m_electrotipSp;
    [Node(Info + "removecarnode/removecarLb")] UILabel m_removecarLb;
    [Node(Info + "removecarnode/tipSp")] Node m_removecartipSp;
    [Node("actionnode/shownode/contentnode/rightinfo/buildingbgtex")] Node m_bgtex;
    [Node("actionnode/shownode/contentnode/rightinfo/buildingsp")] Node m_buildingtex;
    [Node(Bottom + "quickRemoveBtn")] Node m_quickRemoveBtn;
    [Node(Bottom + "quickRemoveBtn/costnode/costLb")] PriceLabel m_costLb;
    [Node(Bottom + "RemoveBtn")] Node m_removeBtn;
    [Node(Bottom + "RemoveBtn/timenode/timeLb")] UILabel m_timeLb;

    BuildingVo m_data => building.Current;
    obstacle_protoItem m_protodata = null!;

    /// <summary>
    /// Worked out from the row's full cost_time at each access. The button, the Gold check and the
    /// question to the player share it and so name the same price.
    /// </summary>
    int Price => BuildingManager.GetRemoveCostGoldByLeftTime(m_protodata.cost_time);

    public override void SetFrame(Template frame) => AddFrame(frame, "BUIDLING_REMOVE_TITLE_STR");

    /// <summary>
    /// The building's p_id is also the key of the obstacle row. A missing row stops here with its
    /// id in the message, instead of as a null reference in a later check.
    /// </summary>
    protected override void OnArguments() =>
        m_protodata = obstacle_proto.Instance.FindById(m_data.p_id) ?? throw new InvalidDataException($"obstacle_proto has no row {m_data.p_id}");

    protected override void registEvent()
    {
        m_removeBtn.OnClick(Remove);
        m_quickRemoveBtn.OnClick(RemoveAtOnce);
    }

    protected override void initWnd()
    {
        Paint(m_bgtex, m_data.p_protodata.bg_icon);
        // The key joins type and level, so type 12 at level 3 is looked up as "12_3". Without such
        // a row, Paint gets an empty name.
        Paint(m_buildingtex, building_level_proto.Instance.Find($"{m_data.p_type}_{m_data.p_level}")?.res_icon ?? "");
        m_timeLb.Text = ServerDataTimeManager.Instance.getHaveDayInfoTime(m_protodata.cost_time);
        RefreshOnChange(ShowRequirements);
    }

    void ShowRequirements()
    {
        var (busy, carts) = Carts();
        // The text shows at least level 1, but the check uses the raw value: a required level of 0
        // reads as 1 and is met by any main base level from 0 up.
        Show(m_conditionLb, m_conditiontipSp, Text("COMMON_BIG_LEVEL_STR", Math.Max(1, m_protodata.mainbase_level)), GetIsCanRemoveContionMainBase());
        m_electorLb.Show(ResourceTypeDefine.ELECTOR, m_protodata.cost_elector);
        // PriceLabel displays the amount itself, so only the mark is set here and the Show helper
        // is not used.
        m_electrotipSp.Active = !GetIsCanRemoveContionRes();
        Show(m_removecarLb, m_removecartipSp, Text("COMMON_FENHAO_STR", busy, carts), GetIsCanRemoveContionCar());
        m_costLb.Show(ResourceTypeDefine.GOLD, Price);
    }

    protected override void onDestroyed() => Global.buildingCityMgr?.SetOnNoChooseBuilding();

    bool GetIsCanRemoveContionMainBase() => BuildingManager.Instance.GetMainBaseLevel() >= m_protodata.mainbase_level;
    bool GetIsCanRemoveContionRes() => ItemUtil.getItemNum(ResourceTypeDefine.ELECTOR) >= m_protodata.cost_elector;
    /// <summary>
    /// The var pattern always matches and only names the two numbers. With 2 of 2 carts busy, or
    /// with no carts, the result is false.
    /// </summary>
    bool GetIsCanRemoveContionCar() => Carts() is var (busy, carts) && busy < carts;
    bool GetIsGoldEnough() => ItemUtil.getItemNum(ResourceTypeDefine.GOLD) >= Price;

    /// <summary>
    /// The number of carts is the total of the REMOVE_CAR_NUM effect, so it changes with the
    /// effects of the buildings.
    /// </summary>
    static (int Busy, int All) Carts() =>
        (BuildingManager.Instance.GetIsRemovingNum(), BuildingManager.Instance.GetBuildingTotalEffectValue((int)BuildingDefine.BuildingEffectType.REMOVE_CAR_NUM));

    /// <summary>
    /// Evaluates the three needs together so that each missing one can flash. Their order decides
    /// the message: without enough ELECTOR and without a free cart, the tip is about resources, but
    /// both labels flash.
    /// </summary>
    void Remove()
    {
        (bool IsMet, Node Label, string Tip)[] needs =
        [
            (GetIsCanRemoveContionMainBase(), m_conditionLb.Node, "BUILDING_MAINBASE_UNENOUGH_TIP"),
            (GetIsCanRemoveContionRes(), m_electorLb.Node, "BUILDING_RES_UNENOUGH_TIP"),
            (GetIsCanRemoveContionCar(), m_removecarLb.Node, "BUILDING_CAR_UNENOUGH_TIP"),
        ];
        var missing = Array.FindAll(needs, need => !need.IsMet);
        if (missing.Length == 0)
        {
            // The last argument tells the two ways apart: 0 here, 1 for the immediate removal paid
            // with Gold.
            BuildingManager.Instance.send_building_remove_c2s(m_data.p_id, 0);
            return;
        }
        NotifyError(missing[0].Tip);
        // The needs hold nodes because m_electorLb is a PriceLabel and the others are UILabels.
        // The label to flash is fetched from the node, which must therefore have a UILabel.
        foreach (var need in missing) UIUtils.setUILableUnConditionFlash(need.Label.Get<UILabel>()!);
    }

    void RemoveAtOnce()
    {
        // The request is sent only from the callback given to AskBeforePaying. Too little Gold
        // leads to the notice instead, without a question.
        if (GetIsGoldEnough())
            DialogManager.Instance.AskBeforePaying(Price, () => BuildingManager.Instance.send_building_remove_c2s(m_data.p_id, 1), Text("BUIDLING_REMOVE_IMME_TIP_STR", Price));
        else UIUtils.ShowResNotEnoughNotice(ResourceTypeDefine.GOLD);
    }

    static void Show(UILabel label, Node mark, string text, bool isMet)
    {
        (label.Text, label.Color) = (text, isMet ? ColorDefine.NORMALWHITE : ColorDefine.UnFinishConditionColor);
        mark.Active = !isMet;
    }

    static void Paint(Node texture, string name) => texture.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getBuildingMat(name), null);
}
