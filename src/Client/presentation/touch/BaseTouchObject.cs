namespace Client;

/// <summary>Something in the scene that can be touched. While it is, its model may show the material effect "click".</summary>
public class BaseTouchObject : WoxComponent
{
    const string TouchedEffect = "click";

    protected BaseModel? m_model;
    protected bool selected;

    /// <summary>What the effect changes of the materials.</summary>
    [ForScripts] public virtual RenderArg[]? getRenderArg() => null;

    /// <summary>The finger has let go of it.</summary>
    protected virtual void onResponseEvent() { }

    [ForScripts] public void initMatAfterSetTrans(BaseModel? baseModel) => m_model = baseModel;

    public void onClick() => selected = true;

    [ForScripts] public void onTouchUp()
    {
        Deselect();
        onResponseEvent();
    }

    /// <summary>The finger has moved on.</summary>
    [ForScripts] public void onTouchMoveUp() => Deselect();

    void Deselect()
    {
        selected = false;
        if (m_model is { IsLoadingModel: false }) m_model.UnSetMaterialEffect(TouchedEffect);
    }
}
