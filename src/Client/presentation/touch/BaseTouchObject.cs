namespace Client;

/// <summary>An object in the scene that can be touched. Its model may show the material effect "click" during the touch.</summary>
public class BaseTouchObject : WoxComponent
{
    const string TouchedEffect = "click";

    protected BaseModel? m_model;
    protected bool selected;

    /// <summary>Returns the shader values of the touch effect.</summary>
    [ForScripts] public virtual RenderArg[]? getRenderArg() => null;

    /// <summary>Called when the finger is released.</summary>
    protected virtual void onResponseEvent() { }

    [ForScripts] public void initMatAfterSetTrans(BaseModel? baseModel) => m_model = baseModel;

    public void onClick() => selected = true;

    [ForScripts] public void onTouchUp()
    {
        Deselect();
        onResponseEvent();
    }

    /// <summary>Deselects the object when the finger has moved away.</summary>
    [ForScripts] public void onTouchMoveUp() => Deselect();

    void Deselect()
    {
        selected = false;
        if (m_model is { IsLoadingModel: false }) m_model.UnSetMaterialEffect(TouchedEffect);
    }
}
