namespace Client;

// Loads the scene at the tavern's door while the bell still rings.
public sealed partial class BarManager
{
    BaseScene? stage;

    /// <summary>Loads the scene in advance when new heroes are about to appear.</summary>
    public void PrepareStage()
    {
        stage ??= new BaseScene(GameValueDefine.BARSINGLE_DRAW_SCENE_ID);
        stage.preLoad(null, null, needDisable: true);
    }

    /// <summary>Returns the preloaded scene, or a new one. The caller must destroy it.</summary>
    public BaseScene TakeStage()
    {
        var taken = stage ?? new BaseScene(GameValueDefine.BARSINGLE_DRAW_SCENE_ID);
        stage = null;
        return taken;
    }

    /// <summary>Destroys the preloaded scene if it was not used.</summary>
    public void ForgetStage()
    {
        stage?.Destroy();
        stage = null;
    }
}
