namespace Client;

/// <summary>The base class for small creatures in a crowd, whose animations are stored in a texture.</summary>
public abstract class AnimMapBaseCreature<T>(int modelId) where T : AnimMapActionController, new()
{
    Action? m_endcallfunc;
    protected T? m_actioncontroller;

    public int m_modelId { get; } = modelId;
    public BaseModel? p_Model { get; private set; }
    public bool m_isdestroy { get; private set; }

    /// <param name="endcall">Called when the model has loaded. Callers cannot rely on this if they remove the creature earlier.</param>
    public void CreateAnimCreature(Action? endcall)
    {
        m_endcallfunc = endcall;
        p_Model = ModelCacheManager.Instance.loadFromCacheOrCreate(m_modelId, float.NaN, BaseModel.ModelType.ANIM_CREATURE, 0, 0);
        p_Model.asyncCreateModel(OnModelCreateEnd);
    }

    public bool GetIsSelfGo(Node go) => p_Model is { p_HeroNode: { } node } && node == go;

    /// <summary>Plays an action. If the model has not loaded yet, runs the callback immediately and does nothing else.</summary>
    public void SetAction(string actionname, Action? onActionFin)
    {
        if (m_actioncontroller is not null) m_actioncontroller.SetAction(actionname, onActionFin);
        else onActionFin?.Invoke();
    }

    public bool IsAction(string actionname) => m_actioncontroller?.IsAction(actionname) ?? false;

    public virtual void ToDestroy()
    {
        m_isdestroy = true;
        if (p_Model is null) return;
        OnBeforeRelease(p_Model);
        ModelCacheManager.Instance.release(p_Model);
        (p_Model, m_actioncontroller) = (null, null);
    }

    protected virtual void OnLoaded(BaseModel model) { }
    protected virtual void OnBeforeRelease(BaseModel model) { }

    void OnModelCreateEnd()
    {
        if (m_isdestroy)
        {
            m_endcallfunc?.Invoke();
            ModelCacheManager.Instance.release(p_Model);
            p_Model = null;
            return;
        }
        m_actioncontroller = p_Model!.p_ModelNode!.Add<T>();
        m_actioncontroller.Init();
        OnLoaded(p_Model);
        p_Model.setShadowDisplay(true);
        m_endcallfunc?.Invoke();
    }
}
