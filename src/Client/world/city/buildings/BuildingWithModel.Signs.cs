/*
 * Manages the signs above a building: its head, the buttons for moving it and its durability. Each
 * of these is created on demand, kept in a field and removed once its condition no longer holds.
 * Changes to selection, loading or durability call the methods here, which check the state again.
 * When the building gets new data, the existing signs must receive it too.
 */
namespace Client;

public partial class BuildingWithModel
{
    BuildingEditorActionHead? m_actionhead;
    BuildingBeAttackHead? m_beattackhead;

    public override void createHead() => m_head ??= HeadManager.Instance.createBuildingHead(p_buildingModel!, m_data);
    /// <summary>
    /// The caller owns this sign, as it does the one for clearing away. Neither is kept in a field,
    /// so disPoseHead does not remove them.
    /// </summary>
    public override BuildingEditorBaseHead? createBuildingRemoveHead() => HeadManager.Instance.createBuildingRemoveHead(p_buildingModel!, m_data);
    public override BuildingEditorBaseHead? createBuildingCleanUpHead() => HeadManager.Instance.createBuildingCleanUpHead(p_buildingModel!, m_data);
    public override UIWidget? GetCreateSureArea() => m_actionhead?.GetCreateSureArea();

    public override void disPoseHead()
    {
        base.disPoseHead();
        disposActionHead();
        HeadManager.Remove(ref m_beattackhead);
    }

    public override void ResetBuildingData(BuildingVo buildingdata)
    {
        base.ResetBuildingData(buildingdata);
        m_buildBaseOrNullForObstacle?.SetData(buildingdata);
        m_actionhead?.ReSetData(buildingdata);
        m_beattackhead?.ReSetData(buildingdata);
        // The signs get their new data before the model is compared with it. If a new model starts
        // to load, ShowDamage below removes the damage for now, and _initShowState shows it again
        // afterwards.
        OnModelDoChange();
        ShowDamage();
    }

    public override void ResetNewBuildingData(BuildingVo data)
    {
        base.ResetNewBuildingData(data);
        TriggerAddEffectController();
    }

    public override void SetIsChoosed(bool choosed)
    {
        base.SetIsChoosed(choosed);
        UpdateBeAttackHeadShow();
    }

    public override void OnBuildingEnduranceChange()
    {
        m_beattackhead?.OnDurationChange();
        ShowDamage();
    }

    public override void UpdateBuilding() => OnBuildingEnduranceChange();

    protected override void TriggerCreateEnd()
    {
        base.TriggerCreateEnd();
        UpdateBeAttackHeadShow();
    }

    /// <summary>Shows the building's durability while the building is selected or under attack.</summary>
    public override void UpdateBeAttackHeadShow()
    {
        if (!IsFinishedLoad) return;
        // The sign stays if either reason holds: the building is selected and has a durability
        // above 0, or zombies are attacking it.
        if (!(m_ischoosed && m_data.getEffectValue((int)BuildingDefine.BuildingEffectType.DURABLE) > 0) && !ZombieManager.Instance.GetBuildingIsInBeAttacking(m_data.p_id))
        {
            HeadManager.Remove(ref m_beattackhead);
            return;
        }
        m_beattackhead ??= HeadManager.Instance.createBuildingBeAttackHead(p_buildingModel!, m_data);
        // The name is looked up through a function because the selection and the head can change
        // while this sign exists.
        m_beattackhead.p_getName = () => m_ischoosed ? m_head?.GetTopForm() : null;
        m_beattackhead.setVisible(m_isincamrea);
    }

    void TriggerCreateActionHead()
    {
        if (!GetIsInEditorChoosed() || !m_data.GetCanMove())
        {
            disposActionHead();
            return;
        }
        m_actionhead ??= HeadManager.Instance.createBuildingActionHead(p_buildingModel!, m_data);
        // A new sign does not know yet whether the building fits, so the current position is
        // checked at once.
        UpdateCurCanPlace();
    }

    void disposActionHead() => HeadManager.Remove(ref m_actionhead);
}
