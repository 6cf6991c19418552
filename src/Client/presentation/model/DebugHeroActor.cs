/*
 * Takes a model from the cache when the component is created, and gives it back when the component
 * is destroyed. The action controller is only set once the load has finished, so clicks on the
 * button before then do nothing.
 */
namespace Client;

/// <summary>A developer tool that loads a model. The developer types the name of an action, and the model plays it.</summary>
public sealed class DebugHeroActor : WoxComponent
{
    [Authored] public int p_modelId;
    [Authored] public BaseModel.ModelType p_modeltype;

    UIInput? m_inputLb;
    ActionController? p_actionController;

    public BaseModel? p_rolemodel { get; private set; }

    protected override void onCreated()
    {
        m_inputLb = UtilsGame.GetChild(Node, "ChatInput")?.Get<UIInput>();
        UtilsGame.GetChild(Node, "playaction")?.OnClick(Play);
        p_rolemodel = ModelCacheManager.Instance.loadFromCacheOrCreate(p_modelId, float.NaN, p_modeltype, 0, 0);
        p_rolemodel.asyncCreateModel(() =>
        {
            p_actionController = p_rolemodel.FatchActionController();
            p_actionController.initEventProc(null, p_rolemodel);
            p_actionController.SetUpdateModel(AnimatorMode.Unscaled);
        });
    }

    protected override void onDestroyed() => ModelCacheManager.Instance.release(p_rolemodel, -1);

    void Play()
    {
        // Empty input is ignored. The text is passed on unchanged, so it must be the exact name of
        // an action.
        if (m_inputLb is { Value.Length: > 0 }) p_actionController?.setAction(m_inputLb.Value, null);
    }
}
