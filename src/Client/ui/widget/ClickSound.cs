namespace Client;

/// <summary>Gives the usual sound to every click that has none of its own.</summary>
public static class ClickSound
{
    const string Usual = "click.mp3";

    public static void Start(World world)
    {
        world.Ui.Touch.AnyClick -= Answer;
        world.Ui.Touch.AnyClick += Answer;
    }

    static void Answer(Node? node)
    {
        // Between two sessions there is none to play it.
        if (Global.soundMgr is not { } sounds || (node?.Get<UIButton>() is null && node?.Get<TouchHandlers>()?.Click is null)) return;
        if (sounds.LastPlayed != World.Current.Clock.Frame) sounds.playUIEffectSound(Usual);
    }
}
