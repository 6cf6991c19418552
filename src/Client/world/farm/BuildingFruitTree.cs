/*
 * Keeps a tree's visible fruit and its countdown marker in step with the ripeness that
 * BuildingCityManager reports. Changes arrive as events about updated trees or through
 * OnRipeRefresh, and both lead to OnRipeChange, which updates the fruit node, the head and the
 * marker. TriggerCreateInfoHead keeps a marker only if the tree is selected, its model has loaded
 * and there is a record for it.
 */
namespace Client;

/// <summary>A fruit tree in the town. Its fruit is only visible while it is ripe.</summary>
public sealed class BuildingFruitTree : BuildingWithModel
{
    Node? m_fruitripeGo;
    FruitLeftTimeHead? m_lefttimeHead;
    bool m_islasttimeripe;

    public BuildingFruitTree(BuildingVo data) : base(data)
    {
        m_islasttimeripe = IsRipe;
        news.Add(Event.FRUITTREE_UPDATE, OnTreesUpdate);
        news.Add(Event.FRUITTREE_OTHER_UPDATE, msg =>
        {
            if (msg.roleid == BuildingInfoManager.Instance.GetVisitRoleId()) OnTreesUpdate(msg.fruit_trees);
        });
    }

    bool IsRipe => BuildingCityManager.Instance.GetFruitTreeIsRipe(m_data.p_id);

    public override void OnRipeRefresh()
    {
        // Reacts only to the step from unripe to ripe, so repeated calls do nothing while the tree
        // stays ripe. The way back to unripe comes through OnTreesUpdate.
        if (!m_islasttimeripe && IsRipe) OnRipeChange();
    }

    public override void SetIsChoosed(bool choosed)
    {
        base.SetIsChoosed(choosed);
        TriggerCreateInfoHead();
    }

    public override void ToDestroy()
    {
        disPoseLeftTimeHead();
        base.ToDestroy();
    }

    protected override void TriggerCreateEnd()
    {
        base.TriggerCreateEnd();
        if (!IsFinishedLoad) return;
        m_fruitripeGo = p_buildingModel!.p_HeroNode?.FindDescendant("fruit");
        m_fruitripeGo?.Active = IsRipe;
        // The player may have selected the tree while it was loading. In this case, its marker is still missing.
        TriggerCreateInfoHead();
    }

    void OnTreesUpdate(IEnumerable<fruit_tree> trees)
    {
        if (trees.Any(tree => tree.building_id == m_data.p_id)) OnRipeChange();
    }

    void OnRipeChange()
    {
        m_islasttimeripe = IsRipe;
        m_fruitripeGo?.Active = m_islasttimeripe;
        m_head?.OnFruitUpdate();
        // TriggerCreateInfoHead leaves an existing marker as it is, so the marker gets the current
        // record here. Otherwise it could go on counting with an old one.
        if (BuildingCityManager.Instance.GetFruitTree(m_data.p_id) is { } tree) m_lefttimeHead?.ReSetData(tree);
        TriggerCreateInfoHead();
    }

    void TriggerCreateInfoHead()
    {
        if (!m_ischoosed || !IsFinishedLoad || BuildingCityManager.Instance.GetFruitTree(m_data.p_id) is not { } tree) disPoseLeftTimeHead();
        else m_lefttimeHead ??= HeadManager.Instance.createFruitLeftTimeHead(p_buildingModel!, tree);
    }

    void disPoseLeftTimeHead() => HeadManager.Remove(ref m_lefttimeHead);
}
