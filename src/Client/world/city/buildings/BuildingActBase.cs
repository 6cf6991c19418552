/*
 * Puts an event's object into the town and, for the tree, shows whether a gift can be claimed.
 * CreateBuilding places a node and loads the model asynchronously; the load callback attaches the
 * model and calls TriggerCreateEnd, which reports back to the caller. BuildingChrismas extends
 * that step and also listens to events, so its effect and bubble follow the gift's state.
 * ToDestroy ends both paths, even while the model is still loading.
 */
namespace Client;

/// <summary>An object that a temporary event adds to the town, such as a tree. The event's table contains the object's model and position.</summary>
public class BuildingActBase(int acttype) : BaseNeedShadowGo
{
    Node? m_buildingGo;
    Action? m_endcallfunc;
    bool m_isdestroy;
    bool m_isincamrea = true;

    protected BaseModel? p_buildingModel { get; private set; }
    protected static christmas_act_protoItem? ChristmasRow => christmas_act_proto.Instance.Find("1");

    /// <summary>
    /// Null for other event types and if the table has no such row. CreateBuilding then uses 0 for
    /// both tile and model, and does not position the node.
    /// </summary>
    christmas_act_protoItem? Row => acttype == (int)BuildingDefine.BuildingActType.Christmas ? ChristmasRow : null;

    public int GetActBuildingType() => acttype;
    public bool IsFinishedLoad => p_buildingModel is { IsLoadingModel: false, p_ModelNode: not null };
    public bool GetIsSelfGo(Node go) => p_buildingModel is { p_HeroNode: { } node } && node == go;
    public override bool GetIsNeedDraw() => m_isincamrea && m_meshrender is not null;

    public virtual void CreateBuilding(Action? endcall)
    {
        m_endcallfunc = endcall;
        var tile = Row?.pos ?? 0;
        m_buildingGo = new Node("BuildingAct", BuildingCityManager.Instance.GetBuildingParent());
        if (tile > 0) m_buildingGo.Position = BuildingCityManager.Instance.GetTilePosToWorldPos(tile);
        // The field is set before loading starts, because IsFinishedLoad and the subclass read it
        // when the callback runs. The callback itself uses the local variable, since ToDestroy
        // clears the field.
        var model = p_buildingModel = ModelCacheManager.Instance.loadFromCacheOrCreate(Row?.modelId ?? 0, float.NaN, BaseModel.ModelType.BUILDING, 0, 0);
        model.asyncCreateModel(() =>
        {
            // Loading can finish after ToDestroy, when the model has been released and the node is
            // gone.
            if (m_isdestroy) return;
            AttachModel(model, m_buildingGo, BuildingCityManager.Instance.GetTileWorldHeight(BuildingCityManager.GetTitleCoordinateToVectorPos(tile)), castsShadow: true);
            TriggerCreateEnd();
        });
    }

    public virtual void OnBeClick() { }

    public void SetShowInCamera(bool isshow)
    {
        if (m_isincamrea == isshow) return;
        m_isincamrea = isshow;
        m_buildingGo?.Active = isshow;
    }

    public virtual void ToDestroy()
    {
        // Set first, so that a load callback that is still to come does nothing. The model is
        // detached and released before its parent node is destroyed.
        m_isdestroy = true;
        DetachModel();
        ModelCacheManager.Instance.release(p_buildingModel);
        p_buildingModel = null;
        if (m_buildingGo.Exists()) m_buildingGo.Destroy();
        m_buildingGo = null;
    }

    protected virtual void TriggerCreateEnd() => CallOnce(ref m_endcallfunc);
}

/// <summary>The tree of the Lantern Days. While a gift is available, the tree sparkles and has a speech bubble above it.</summary>
public sealed class BuildingChrismas : BuildingActBase
{
    readonly Subscriptions eventSubscriptions = new();
    BaseEffect? m_cangerrewardEffect;
    TreeBubble? m_bubble;

    public BuildingChrismas(int actbuildingtype) : base(actbuildingtype)
    {
        eventSubscriptions.Add(TriggerRewardEffect, [Event.CHRISTMAS_REINIT, Event.CHRISTMAS_REWARD_STATE_UPDATE, Event.CHRISTMAS_ACT_STATE_UPDATE]);
    }

    public override void OnBeClick() => ChristmasActManager.Instance.ClaimGift();

    public override void ToDestroy()
    {
        // The effect and the bubble were created on the model, so they go before the base class
        // releases it.
        RemoveEffect();
        eventSubscriptions.End();
        base.ToDestroy();
    }

    protected override void TriggerCreateEnd()
    {
        base.TriggerCreateEnd();
        // Catches up with events that arrived during loading, which TriggerRewardEffect ignored.
        TriggerRewardEffect();
    }

    void TriggerRewardEffect()
    {
        if (!IsFinishedLoad) return;
        // The bubble also marks that the gift display exists: repeated events while a gift is
        // available create nothing new, and RemoveEffect clears it so that the next gift shows
        // again.
        if (!ChristmasActManager.Instance.GetIsCanGetReward()) RemoveEffect();
        else if (m_bubble is null)
        {
            m_bubble = HeadManager.Instance.createTreeBubble(p_buildingModel!);
            m_cangerrewardEffect = EffectManager.Instance.createEffectByModel(ChristmasRow?.rewardeffectId ?? 0, p_buildingModel!, false);
            m_cangerrewardEffect?.play();
        }
    }

    void RemoveEffect()
    {
        BaseEffect.End(ref m_cangerrewardEffect);
        HeadManager.Remove(ref m_bubble);
    }
}
