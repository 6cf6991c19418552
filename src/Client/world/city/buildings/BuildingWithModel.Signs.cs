namespace Client;

// What hangs over it.
public partial class BuildingWithModel
{
    BuildingEditorActionHead? m_actionhead;

    public override void createHead() => m_head ??= HeadManager.Instance.createBuildingHead(p_buildingModel!, m_data);
    public override BuildingEditorBaseHead? createBuildingRemoveHead() => HeadManager.Instance.createBuildingRemoveHead(p_buildingModel!, m_data);
    public override BuildingEditorBaseHead? createBuildingCleanUpHead() => HeadManager.Instance.createBuildingCleanUpHead(p_buildingModel!, m_data);
    public override UIWidget? GetCreateSureArea() => m_actionhead?.GetCreateSureArea();

    public override void disPoseHead()
    {
        base.disPoseHead();
        disposActionHead();
    }

    public override void ResetBuildingData(BuildingVo buildingdata)
    {
        base.ResetBuildingData(buildingdata);
        m_actionhead?.ReSetData(buildingdata);
        OnModelDoChange();
    }

    public override void ResetNewBuildingData(BuildingVo data)
    {
        base.ResetNewBuildingData(data);
        TriggerAddEffectController();
    }

    void TriggerCreateActionHead()
    {
        if (!GetIsInEditorChoosed() || !m_data.GetCanMove())
        {
            disposActionHead();
            return;
        }
        m_actionhead ??= HeadManager.Instance.createBuildingActionHead(p_buildingModel!, m_data);
        UpdateCurCanPlace();
    }

    void disposActionHead()
    {
        if (m_actionhead is not null) HeadManager.Instance.dispose(m_actionhead);
        m_actionhead = null;
    }
}
