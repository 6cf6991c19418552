using static Client.BuildingCityInterationManager;

namespace Client;

/// <summary>One of the player's heroes in the town, who may want to talk.</summary>
/// <param name="interactionId">The ID of the text that the hero can say. 0 if there is none.</param>
/// <param name="pos">The ID of the building at which the hero is placed, or the number of a position in the streets.</param>
public sealed class BuildingInterationCreature(BaseData hero, int interactionId, HeroInteraType type, int pos)
{
    const string Idle = "idle";

    BuildingInteraCreatureHead? m_tipHead;
    BuildingInteraResultHead? m_resultHead;
    bool m_hadinteration, m_isdestroy;

    public BaseModel? p_Model { get; private set; }
    public long HeroId => hero.getValueInt64(ATTR_ID);

    public BaseData GetHeroData() => hero;
    public HeroInteraType GetInteraType() => type;
    public int GetInteraPos() => pos;

    /// <summary>Whether the hero has a speech bubble.</summary>
    public bool GetHadInteractive() => m_hadinteration;
    public bool GetIsNeedShowInteraction() => interactionId != 0 && BuildingCityManager.Instance.p_interationMgr.GetIsCanShowInteractive(HeroId);
    public bool GetIsSelfGo(Node go) => p_Model?.p_HeroNode == go;

    /// <param name="endcallfunc">Called when the model has loaded. Must place the hero.</param>
    public void CreateCreature(Action? endcallfunc)
    {
        var model = p_Model = ModelCacheManager.Instance.loadFromCacheOrCreate(hero.getValueInt32(ATTR_CLOTH_DISPLAYID), float.NaN, BaseModel.ModelType.CAMP, 0, 0);
        model.setData(hero, false);
        model.asyncCreateModel(() =>
        {
            // Stops if the hero was removed while the model was loading, since the model has already been released.
            if (m_isdestroy) return;
            // Disables the hero's collider, so that clicks go through the hero to the building behind.
            model.p_HeroNode?.Get<BoxCollider>()?.Enabled = false;
            endcallfunc?.Invoke();
            TriggerAndCreateHead();
        });
    }

    public void StandAt(Node point, string action)
    {
        SetAction(action);
        if (p_Model?.p_ModelNode is not { } node) return;
        node.PutInto(point);
        if (action == Idle) AddRandomActions();
    }

    void AddRandomActions()
    {
        if (p_Model?.p_HeroNode is not { } hero || hero.Get<AnimationRandomAction>() is not null) return;
        hero.Add(new AnimationRandomAction { All_Random_ACTIONS = ["look", "wave", "look"], All_Random_Times = [4.1f, 6.7f, 8.9f, 11.3f] });
        // Enables the animator, which plays the idle animation until the first random action.
        hero.Get<Animator>()?.Enabled = true;
    }

    public void SetAction(string actionname) => p_Model?.simplePlayAction(actionname, false);

    /// <summary>
    /// Shows the hero's speech bubble. Does nothing if the hero has nothing to say, or if the maximum number of speech bubbles is already visible.
    /// </summary>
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

    /// <summary>Updates the hero's markers when the town editor has opened or closed, since they are hidden in the editor.</summary>
    public void UpdateSigns()
    {
        m_tipHead?.updatePos();
        m_resultHead?.updatePos();
    }

    public void RemoveInteractive()
    {
        m_hadinteration = false;
        HeadManager.Remove(ref m_tipHead);
    }

    public void OnCampInterSuc(int addfaver)
    {
        RemoveInteractive();
        if (p_Model is { p_ModelNode: not null }) m_resultHead ??= HeadManager.Instance.createBuildingInteraFaverHead(p_Model, hero, interactionId, addfaver);
    }

    public void OnFaverShowEnd() => HeadManager.Remove(ref m_resultHead);

    public void ToDestroy()
    {
        m_isdestroy = true;
        RemoveInteractive();
        OnFaverShowEnd();
        p_Model?.p_HeroNode?.Get<AnimationRandomAction>()?.Destroy();
        ModelCacheManager.Instance.release(p_Model);
        p_Model = null;
    }
}
