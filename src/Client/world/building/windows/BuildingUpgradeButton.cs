namespace Client;

/// <summary>
/// A button that leads to a building's next level. Depending on the building's state, it starts an upgrade, speeds it up, finishes it, or repairs the
/// building.
/// </summary>
[Template("Building/UpgradeButton")]
public sealed partial class BuildingUpgradeButton : WoxComponent
{
    [Node] Node levelUpBtn;
    [Node] Node maxnode;

    BuildingVo? building;
    Action? changed;
    BuildingVo? m_data => building?.Current;

    /// <param name="changed">Called when the building's level, effects or timer have changed.</param>
    public void Follow(BuildingVo data, Action changed)
    {
        (building, this.changed) = (data, changed);
        Show();
    }

    protected override void onCreated()
    {
        levelUpBtn.OnClick(Click);
        Subscribe(Event.BUILDING_UPDATE, OnChange);
        Subscribe(Event.BUILDING_EFFECT_UPDATE, OnChange);
        Subscribe(Event.BUILDING_TIME_UPDATE, OnChange);
    }

    public void Show()
    {
        if (m_data is not { } data) return;
        maxnode.Active = data.GetIsArriveMaxLevel();
        levelUpBtn.Active = !maxnode.Active;
        var busy = data.GetIsCanSentAcceptance() ? "BUILDING_FINISH_BTN_STR" : "BUILDING_SPEEDUP_BTN_STR";
        levelUpBtn.Child("btnLb").Get<UILabel>()!.Text = Text(data.GetIsCountTime() ? busy : "BUILDING_UPGRADE_BTN_STR");
    }

    void Click()
    {
        if (m_data is not { } data) return;
        if (data.GetIsCountTime()) BuildingManager.Instance.OpenSpeedUpWnd(data);
        else PopWindowManager.Instance.open(data.GetIsFault() ? WndNameDefine.BUILDING_RES_REPAIR_WND : WndNameDefine.BUILDING_LEVELUP_INFO_WND, [data]);
    }

    void OnChange(int id)
    {
        if (id != m_data?.p_id) return;
        Show();
        changed?.Invoke();
    }
}
