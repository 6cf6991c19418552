namespace Client;

public sealed partial class BuildingManager
{
    /// <summary>
    /// Opens the window in which the player can speed up work on a building. If the work is already finished, accepts the finished building instead.
    /// </summary>
    public void OpenSpeedUpWnd(BuildingVo building)
    {
        if (building.GetIsRepairing()) OpenLevelUpWnd(building);
        else if (building.GetIsRemoving()) AskToSpeedUpRemoval(building);
        else if (building.GetIsUpGrading() && !AcceptOrRefuse(building)) OpenLevelUpWnd(building);
    }

    /// <summary>Asks whether to pay Gold to finish the work on a building immediately.</summary>
    public void DoSpeedUpBuilding(BuildingVo building)
    {
        if (building.GetIsRepairing())
            AskToPay(building, GetSpeedUpRepairCostTip, () => send_building_speedup_repair_c2s(building.p_id), price: GetCostGoldByLeftTime(LeftTimeOf(building)));
        else if (building.GetIsRemoving()) AskToSpeedUpRemoval(building);
        else if (building.GetIsUpGrading() && !AcceptOrRefuse(building))
        {
            OpenSpeedUpWnd(building);
            AskToPay(building, GetSpeedUpCostTip, () =>
            {
                if (building.Current.GetIsCanSentAcceptance()) send_building_acceptance_c2s(building.p_id);
                else send_building_speedup_c2s(building.p_id);
            }, price: GetCostGoldByLeftTime(LeftTimeOf(building)));
        }
    }

    // Each of these three methods returns a question with the current price. The price falls while the dialog is open. Once it is 0, the methods
    // return null.
    public string? GetSpeedUpCostTip(object? parames) => CostTip("BUIDLING_SPEEDUP_TIP_STR", GetCostGoldByLeftTime(LeftTimeOf(parames)));
    public string? GetSpeedUpRepairCostTip(object? parames) => CostTip("BUIDLING_SPEEDUP_REPAIR_TIP_STR", GetCostGoldByLeftTime(LeftTimeOf(parames)));
    public string? GetRemoveSpeedUpCostTip(object? parames) => CostTip("BUIDLING_REMOVE_SPEEDUP_TIP_STR", GetRemoveCostGoldByLeftTime(LeftTimeOf(parames)));

    /// <summary>Closes the window for speeding up work, and then runs an action. Does nothing if the window is not open.</summary>
    public void CloseBuildUpLevel(Action action) =>
        (PopWindowManager.Instance.getWndByname(WndNameDefine.BUILDLEVELUP_WND) as BuildLevelUpWnd)?.CloseFunc(action);

    static int LeftTimeOf(object? building) => ((BuildingVo)building!).Current.GetLeftTime();
    static string? CostTip(string key, int gold) => gold == 0 ? null : Text(key, gold);

    static void OpenLevelUpWnd(BuildingVo building) => PopWindowManager.Instance.open(WndNameDefine.BUILDLEVELUP_WND, [BuildUpType.Build, building]);

    /// <summary>
    /// If the work on a building is already finished, confirms its completion. If the work cannot be sped up, shows a notice. Returns true in both
    /// cases, and false if the player can pay to finish the work.
    /// </summary>
    bool AcceptOrRefuse(BuildingVo building)
    {
        if (building.GetIsCanSentAcceptance()) send_building_acceptance_c2s(building.p_id);
        else if (!building.GetIsCanSpeedUp()) Notify("BUIDLING_SPEEDUP_CANNOT_TIP_STR");
        else return false;
        return true;
    }

    void AskToSpeedUpRemoval(BuildingVo building) => AskToPay(building, GetRemoveSpeedUpCostTip, () =>
    {
        send_building_speedup_remove_c2s(building.p_id);
        BuildingCityManager.Instance.SetOnNoChooseBuilding();
    }, BuildingCityManager.Instance.SetOnNoChooseBuilding);

    /// <summary>Asks whether to pay, or acts immediately if the price has dropped to 0.</summary>
    /// <param name="price">If set, the question is asked with <see cref="DialogManager.AskBeforePaying(int, DialogArgs)"/>, which ignores the second
    /// tap of a double tap. If null, an ordinary dialog is shown.</param>
    static void AskToPay(BuildingVo building, Func<object?, string?> question, Action yes, Action? no = null, int? price = null)
    {
        if (question(building) is not { } text)
        {
            yes();
            return;
        }
        var dialog = new DialogArgs
        {
            info = text,
            btnLeftFunc = _ => yes(),
            btnRightFunc = _ => no?.Invoke(),
            closeFunc = _ => no?.Invoke(),
            showInfoType = DialogInfoType.UPDATEINFO,
            getInfoFunc = about => question(about) ?? Withdraw(),
            getInfoFuncParam = building,
        };
        if (price is { } known) DialogManager.Instance.AskBeforePaying(known, dialog);
        else DialogManager.Instance.ShowCommonDialog(dialog);

        // Closes the dialog, because the work was finished while it was open.
        string? Withdraw()
        {
            PopWindowManager.Instance.hide(WndNameDefine.COMMON_DIALOG, false);
            no?.Invoke();
            return null;
        }
    }
}
