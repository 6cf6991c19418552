namespace Client;

/// <summary>
/// An object in the scene that reacts to touches. While the object is touched, its model shows the material effect "click", if the model has this
/// effect.
/// </summary>
public class BaseTouchObject : WoxComponent
{
    const string TouchedEffect = "click";

    protected BaseModel? m_model;
    protected bool selected;

    /// <summary>Returns values for the shader that highlights the object while it is touched.</summary>
    [ForScripts] public virtual RenderArg[]? getRenderArg() => null;

    protected virtual void onResponseEvent() { }

    [ForScripts] public void initMatAfterSetTrans(BaseModel? baseModel) => m_model = baseModel;

    public void onClick() => selected = true;

    [ForScripts] public void onTouchUp()
    {
        Deselect();
        onResponseEvent();
    }

    [ForScripts] public void onTouchMoveUp() => Deselect();

    void Deselect()
    {
        selected = false;
        if (m_model is { IsLoadingModel: false }) m_model.UnSetMaterialEffect(TouchedEffect);
    }
}
