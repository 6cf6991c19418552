using static Client.AttrKeyDefine;
using static Client.BuildingCityInterationManager;

namespace Client;

/// <summary>A hero who stands somewhere in the city, and may have something to say.</summary>
/// <param name="interactionId">What that is; 0 for nothing.</param>
/// <param name="pos">The building's id, or the number of the place.</param>
public sealed class BuildingInterationCreature(BaseData hero, int interactionId, HeroInteraType type, int pos)
{
    const int OwnPriority = -1;
    const string Idle = "idle";

    BuildingInteraCreatureHead? m_tipHead;
    BuildingInteraResultHead? m_resultHead;
    bool m_hadinteration, m_isdestroy;

    public BaseModel? p_Model { get; private set; }
    public long HeroId => hero.getValueInt64(ATTR_ID);

    public BaseData GetHeroData() => hero;
    public HeroInteraType GetInteraType() => type;
    public int GetInteraPos() => pos;

    /// <summary>Whether there is a bubble over the hero.</summary>
    public bool GetHadInteractive() => m_hadinteration;
    public bool GetIsNeedShowInteraction() => interactionId != 0 && BuildingCityManager.Instance.p_interationMgr.GetIsCanShowInteractive(HeroId);
    public bool GetIsSelfGo(Node go) => p_Model?.p_HeroNode == go;

    /// <param name="endcallfunc">The model is there, and wants a place.</param>
    public void CreateCreature(Action? endcallfunc)
    {
        var model = p_Model = ModelCacheManager.Instance.loadFromCacheOrCreate(hero.getValueInt32(ATTR_CLOTH_DISPLAYID), float.NaN, BaseModel.ModelType.CAMP, 0, 0);
        model.setData(hero, false);
        model.asyncCreateModel(() =>
        {
            // Who is destroyed meanwhile has given it back.
            if (m_isdestroy) return;
            // Whoever taps him means the building before which he stands.
            model.p_HeroNode?.Get<BoxCollider>()?.Enabled = false;
            endcallfunc?.Invoke();
            TriggerAndCreateHead();
        });
    }

    public void StandAt(Node place, string action)
    {
        SetAction(action);
        if (p_Model?.p_ModelNode is not { } node) return;
        node.PutInto(place);
        if (action == Idle) DoSomethingNowAndThen();
    }

    void DoSomethingNowAndThen()
    {
        if (p_Model?.p_HeroNode is not { } hero || hero.Get<AnimationRandomAction>() is not null) return;
        hero.Add(new AnimationRandomAction { All_Random_ACTIONS = ["look", "wave", "look"], All_Random_Times = [4.1f, 6.7f, 8.9f, 11.3f] });
        // Until then he stands and breathes.
        hero.Get<Animator>()?.Enabled = true;
    }

    public void SetAction(string actionname) => p_Model?.simplePlayAction(actionname, false);

    /// <summary>Shows the bubble, if the hero is allowed one.</summary>
    public void TriggerAndCreateHead()
    {
        if (p_Model is not { IsLoadingModel: false, p_ModelNode: not null } model || !GetIsNeedShowInteraction())
        {
            RemoveInteractive();
            return;
        }
        m_hadinteration = true;
        m_tipHead ??= HeadManager.Instance.createBuildingInteraCreatureHead(model, hero, interactionId);
    }

    /// <summary>Whether signs are wanted has changed.</summary>
    public void UpdateSigns()
    {
        m_tipHead?.updatePos();
        m_resultHead?.updatePos();
    }

    public void RemoveInteractive()
    {
        m_hadinteration = false;
        if (m_tipHead is not null) HeadManager.Instance.dispose(m_tipHead);
        m_tipHead = null;
    }

    public void OnCampInterSuc(int addfaver)
    {
        RemoveInteractive();
        if (p_Model is { p_ModelNode: not null }) m_resultHead ??= HeadManager.Instance.createBuildingInteraFaverHead(p_Model, hero, interactionId, addfaver);
    }

    public void OnFaverShowEnd()
    {
        if (m_resultHead is not null) HeadManager.Instance.dispose(m_resultHead);
        m_resultHead = null;
    }

    public void ToDestroy()
    {
        m_isdestroy = true;
        RemoveInteractive();
        OnFaverShowEnd();
        p_Model?.p_HeroNode?.Get<AnimationRandomAction>()?.Destroy();
        if (p_Model is not null) ModelCacheManager.Instance.release(p_Model, OwnPriority);
        p_Model = null;
    }
}
