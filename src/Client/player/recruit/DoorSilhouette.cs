/*
 * Loads a hero's model through the shared model cache and paints it in one dark colour. Load first
 * calls Release, which hands back the previous model and also forgets the parent, so PlaceIn must
 * be called after Load. It may come before or after the model is ready, because the loading
 * callback repeats it with the stored parent.
 */
namespace Client;

/// <summary>The hero behind the tavern's door, visible only as a dark silhouette.</summary>
public sealed class DoorSilhouette
{
    static readonly Vector4 silhouetteColour = new(0.02f, 0.01f, 0.04f, 1);

    BaseModel? m_model;
    Node? m_parent;

    public void Load(int resId)
    {
        Release();
        if (resId == 0) return;
        var model = m_model = ModelCacheManager.Instance.loadFromCacheOrCreate(resId, float.NaN, BaseModel.ModelType.NORMAL, 0, 0);
        model.asyncCreateModel(() =>
        {
            // Another Load or Release came in between, so this model no longer belongs to the
            // silhouette.
            if (model != m_model) return;
            Paint(silhouetteColour);
            model.FatchActionController().setAction(ActionNameDefine.ACTION_DISPLAY_IDLE, null);
            PlaceIn(m_parent);
        });
    }

    public void PlaceIn(Node? parent)
    {
        m_parent = parent;
        if (parent is null || m_model?.p_ModelNode is not { } node || !node.Exists()) return;
        node.PutInto(parent);
    }

    public void Release()
    {
        if (m_model is not null)
        {
            // Restores the model's colours before it returns to the cache, since it may be used elsewhere.
            Paint(Vector4.Zero);
            ModelCacheManager.Instance.release(m_model, -1);
        }
        (m_model, m_parent) = (null, null);
    }

    void Paint(Vector4 color)
    {
        foreach (var view in m_model?.p_ModelNode?.GetAll<SkinView>(includeInactive: true) ?? [])
        {
            view.Material?.Set("_TinyColor", color);
            // Vector4.Zero means reset: its W of 0 turns _Color white.
            view.Material?.Set("_Color", color.W > 0 ? color : Vector4.One);
        }
    }
}
