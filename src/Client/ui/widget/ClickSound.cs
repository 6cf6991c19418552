namespace Client;

/// <summary>Plays the default sound for clicks on widgets that have no sound of their own.</summary>
public static class ClickSound
{
    const string DefaultSound = "click.mp3";

    /// <returns>An action that turns the click sounds off.</returns>
    public static Action Start(World world)
    {
        var touch = world.Ui.Touch;
        touch.AnyClick += OnAnyClick;
        return () => touch.AnyClick -= OnAnyClick;
    }

    static void OnAnyClick(Node? node)
    {
        if (Global.soundMgr is not { } sounds || (node?.Get<UIButton>() is null && node?.Get<TouchHandlers>()?.Click is null)) return;
        if (sounds.LastUiSoundFrame != World.Current.Clock.Frame) sounds.playUIEffectSound(DefaultSound);
    }
}
