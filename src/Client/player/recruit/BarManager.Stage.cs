namespace Client;

// The stage before the tavern's door is loaded while the bell still rings.
public sealed partial class BarManager
{
    BaseScene? stage;

    /// <summary>For guests who are about to come.</summary>
    public void PrepareStage()
    {
        stage ??= new BaseScene(GameValueDefine.BARSINGLE_DRAW_SCENE_ID);
        stage.preLoad(null, null, needDisable: true);
    }

    /// <summary>Whoever takes it sees to its end.</summary>
    public BaseScene TakeStage()
    {
        var taken = stage ?? new BaseScene(GameValueDefine.BARSINGLE_DRAW_SCENE_ID);
        stage = null;
        return taken;
    }

    /// <summary>Nobody has taken it.</summary>
    public void ForgetStage()
    {
        stage?.Destroy();
        stage = null;
    }
}
